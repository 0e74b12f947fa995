/*
 * Fills the detail panel for one good, either when the player clicks it or when StoreScreen binds
 * it again after the page was reloaded. VelkBindValue draws picture, text, held count, skills and
 * prices in one pass, and since the panel is reused, each part must also undo what the last good
 * left. Only the held count of horse souls comes later, by a reply.
 */
using Banners.Messages;

namespace Banners.Client;

/// <summary>A good with its description and price; beside a general's souls stand his skills.</summary>
public sealed class VelkStoreDetailProp : StoreDetail
{
    private const string Soul = "soul_",
        General = "wujiang_";
    private const int FirstSkill = 4,
        SkillSize = 77;

    private GoodFace face = null!;
    private VelkSummonSkillProp[] skills = [];

    protected override void Wake()
    {
        face = new(Objects[0], Objects[7]);
        skills = CellsAt<VelkSummonSkillProp>(FirstSkill, 3);
    }

    public override void VelkBindValue(StoreItem good)
    {
        string itemId = good.itemId;
        face.Show(itemId, Labels[0]);
        face.PlayFx(good);
        Labels[2].Text = Description(itemId);
        ShowHeld(VelkDropHelper.Owned(itemId));
        if (itemId.StartsWith(HorseSoul, StringComparison.Ordinal))
        {
            // The count is known only after the reply, so the label stays blank until then.
            Labels[1].Text = "";
            CountHorseSouls(itemId, count => ShowHeld(count));
        }
        ShowSkills(itemId);
        // Price is for one piece: 5 pieces at 20 show 100 here, then 5 and 20 below.
        Labels[3].Text = (good.price * good.count).ToString();
        Labels[4].Text = good.count.ToString();
        Labels[5].Text = good.price.ToString();
        string money = storeVelkUIManager.VelkGetPriceSpirteName(good.typeId);
        StoreScreen.ShowMoney(Sprites[0], money);
        StoreScreen.ShowMoney(Sprites[1], money);
    }

    private static string Description(string itemId)
    {
        // Fight souls get their text from their own table, by type and star.
        if (!VelkFightSoulHelper.TryRead(itemId, out int type, out int star))
            return VelkDropHelper.VelkDropDescription(itemId);
        string Value(string column) =>
            ResTableFullNameWrapper.GetItem(VelkFightSoulTbl.tbl, VelkFightSoulTbl.GetKey(type, star), column);
        return Local(
            "storefightsouldesp",
            Local($"fightSoulVal_{type}", Value(VelkFightSoulTbl.addVal)),
            Local($"fightSoulValTitle_{type}"),
            Value(VelkFightSoulTbl.eatAddVal)
        );
    }

    private void ShowHeld(long count) => Labels[1].Text = Local("storehavecount", count);

    private void ShowSkills(string itemId)
    {
        bool isSoul = itemId.StartsWith(Soul, StringComparison.Ordinal);
        Objects[2].ActiveSelf = isSoul;
        // The blocks move aside to make room for the skills, and back for other goods.
        MoveTo(Objects[1], isSoul ? -50 : 30);
        MoveTo(Objects[3], isSoul ? 330 : 145);
        if (!isSoul)
            return;
        // The prefix is cut off and the index added: "soul_wujiang_x" asks for the skills "x0",
        // "x1" and so on.
        for (int i = 0; i < skills.Length; i++)
            skills[i].VelkBindValue($"{itemId[(Soul + General).Length..]}{i}", SkillSize);
    }
}
