/*
 * Fills the card of one drawn reward. Setting VelkRespWuJiang stores the result and passes it to
 * VelkBindValue, which sorts it into general, souls or other goods and picks label, frame, ground
 * and glow by that.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The card of one thing that was drawn. What is worth much glows.</summary>
public sealed class VelkTitleScript : CachedBehaviour
{
    private const int GeneralFrame = 0,
        SoulFrame = 8,
        GlowingSouls = 30;

    public Label wuJiangName = null!,
        count = null!;
    public Sprite icon = null!,
        frame = null!,
        talent = null!,
        ground = null!;
    public SceneObject soul = null!,
        starParent = null!;
    public UI3DFX fx = null!;
    private VelkLookForRespItem wuJiang = new();

    /// <summary>
    /// Assigning a result redraws the card at once.
    /// </summary>
    public VelkLookForRespItem VelkRespWuJiang
    {
        get => wuJiang;
        set => VelkBindValue(wuJiang = value);
    }

    protected override void Wake() => TakeFields();

    public void VelkBindValue(VelkLookForRespItem result)
    {
        string name = result.name;
        bool isGeneral = Recruiting.IsGeneral(name),
            isSouls = Recruiting.IsSouls(name);
        // Counts for other goods only, in their frame and their glow.
        int color = VelkDropHelper.VelkDropColor(name);
        wuJiangName.Text = VelkDropHelper.VelkDropTitle(name);
        VelkAtlasHelper.VelkBindDropSprite(icon, name);
        // A general shows his talent and stars instead of a number.
        count.Text = isGeneral ? "" : $"{result.count}";
        talent.Name = isGeneral ? VelkAssetHelper.VelkTalentIcon(name) : "";
        VelkStarHelper.VelkShowStar(
            starParent,
            isGeneral ? result.star : 0,
            wuJiangName.Depth,
            default,
            new(18, 0, 0),
            22,
            true,
            true
        );
        if (isGeneral || isSouls)
            VelkStarHelper.VelkBindHeadFrame(frame, isGeneral ? GeneralFrame : SoulFrame, false);
        else
            VelkStarHelper.VelkBindItemFrame(frame, color, false);
        soul.ActiveSelf = false;
        WiseSkillVelkUIManager.LoadWiseskillChip(soul, name, frame, false);

        // A general glows in any case, souls from 30 on (29 do not), and other goods with color 4
        // or 5.
        bool glows = isGeneral || (isSouls ? result.count >= GlowingSouls : color is 4 or 5);
        // Souls keep their purple even without a glow, so gold is left for goods that glow.
        ground.Name =
            isGeneral ? "draw_card_red"
            : isSouls ? "draw_card_purple"
            : glows ? "draw_card_gold"
            : "draw_card_brown";
        // A card is bound again for later draws, so an old glow has to be stopped.
        if (glows)
            fx.Play();
        else
            fx.Stop();
    }
}
