/*
 * Leads the player from gifts to the oath with a general. VelkLoadValue shows either the favour
 * button or, once the oath is taken, the sworn button. The favour button opens the gift panel
 * until the favour is full, and from then on the question whether to swear. The gift window and
 * the answer to the oath both call Refresh, and a successful oath also plays ShowAni.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The general's favour for the player, and the oath to which it leads.</summary>
public sealed class BondPanel : HallPanel
{
    public SceneObject Favorability_Btn = null!,
        Sworn_Btn = null!,
        Favorability_panel = null!,
        Sworn_Panel = null!,
        swornResult = null!;
    public Sprite Sworn = null!,
        oathHead = null!,
        oathTaker = null!,
        degreeOfFavorability_Sprite = null!;
    public Label percent = null!,
        giftsLeft = null!,
        favourGoal = null!,
        oathTitle = null!,
        oathQuestion = null!,
        oathWords = null!;
    public Slider Favorability_Slider = null!;
    public Picture oathScene = null!;
    public UI3DFX fx = null!,
        anifx = null!;

    private bool IsWoman => wuJiang.favorInfo.sex != 0;

    protected override void VelkLoadValue()
    {
        var favour = wuJiang.favorInfo;
        bool isOpen = Features.Bonding.IsOpen;
        Favorability_Btn.ActiveSelf = isOpen && !favour.isSworn;
        Sworn_Btn.ActiveSelf = isOpen && favour.isSworn;
        Sworn.Name = favour.sex == 0 ? "ui_jc_jiuguan" : "ui_jc_fudi";
        // The bar, the percentage and the effect belong to the favour button, so they are left
        // alone while it is hidden.
        if (!Favorability_Btn.ActiveSelf)
            return;
        // Also keeps the divisions below from a goal of zero: 0 of 0 counts as full.
        bool isFull = favour.curDegree >= favour.maxDegree;
        if (isFull)
            fx.Play();
        else
            fx.Stop();
        degreeOfFavorability_Sprite.FillAmount = isFull ? 1 : (float)favour.curDegree / favour.maxDegree;
        percent.Object.ActiveSelf = !isFull;
        // The product is a long, so it cannot overflow an int, and the division cuts: 299 of 300
        // shows 99%, never 100% too early.
        if (!isFull)
            percent.Text = $"{100L * favour.curDegree / favour.maxDegree}%";
    }

    public void OnFavorability_BtnVelkClick(SceneObject sender)
    {
        var favour = wuJiang.favorInfo;
        // The same test as in VelkLoadValue: a full bar leads to the oath, any other to the gifts.
        if (favour.curDegree >= favour.maxDegree)
        {
            Sworn_Panel.ActiveSelf = true;
            VelkAtlasHelper.VelkBindDropSprite(oathHead, wuJiang.name);
            oathQuestion.Text = Local(IsWoman ? "SwornDesp_Female" : "SwornDesp_Male", ActorTable.TitleOf(wuJiang.name));
            oathTitle.Text = Local(IsWoman ? "SwornTitle_Female" : "SwornTitle_Male");
            return;
        }
        Favorability_panel.ActiveSelf = true;
        giftsLeft.Text = Local("BeforeSwornGift_Count", favour.maxGiftCount - favour.curGiftCount, favour.maxGiftCount);
        favourGoal.Text = Local(IsWoman ? "BeforeMarried_Max" : "BeforeSworn_Max");
        // Takes over the fill that VelkLoadValue has set on the button, so that both bars agree.
        Favorability_Slider.Value = degreeOfFavorability_Sprite.FillAmount;
    }

    public void OnCloseFavorability_BtnVelkClick(SceneObject sender) => Favorability_panel.ActiveSelf = false;

    public void OnGift_BtnVelkClick(SceneObject sender)
    {
        // With no gifts left, a hint appears and the gift window stays shut.
        if (wuJiang.favorInfo.curGiftCount >= wuJiang.favorInfo.maxGiftCount)
            Hint(Local("BeforeSwornGift_NoCount"));
        else
            Hall.VelkShowWindow(
                sender,
                GiftGivingVelkUIManager.With(wuJiang.name, _ => Refresh()),
                true,
                () => Favorability_panel.ActiveSelf = false
            );
    }

    public void OnSworn_BtnVelkClick(SceneObject sender) =>
        Hall.VelkShowWindowWithOthersHide(sender, SwornVelkUIManager.With(wuJiang.name), true, null);

    public void OnCancelSworn_BtnVelkClick(SceneObject sender) => Sworn_Panel.ActiveSelf = false;

    public void OnSureSworn_BtnVelkClick(SceneObject sender)
    {
        Sworn_Panel.ActiveSelf = false;
        // Nothing is celebrated yet: Hear waits for the answer, refreshes the panel in any case,
        // and starts the scene only if the general comes back as sworn. A null does not match and
        // ends there.
        Session.GoToSworn(wuJiang.name, Hear, null);

        void Hear(VelkWuJiang? general)
        {
            Refresh();
            if (general is { favorInfo.isSworn: true })
                Start(ShowAni());
        }
    }

    /// <summary>The oath is taken; afterwards the player sees what it has brought.</summary>
    public IEnumerator ShowAni()
    {
        swornResult.ActiveSelf = true;
        oathTaker.Name = ActorTable.PortraitOf(wuJiang.name);
        oathScene.Name = IsWoman ? "ui_background_jh" : "ui_background_tyjy";
        anifx.Play(IsWoman ? "fx_ui_background_xjly" : "fx_ui_background_tyjy", null);
        string words = Local(IsWoman ? "Marry_Success" : "Sworn_Success", Player.nickName, ActorTable.TitleOf(wuJiang.name));
        // Waits until the title has finished, and only then do the three seconds of reading time
        // begin.
        yield return Start(Flourishes.ShowTitle(oathWords, words));
        yield return Wait.Seconds(3);
        swornResult.ActiveSelf = false;
        // Comes last, so that the gain in attributes is not shown behind the oath scene.
        Hall.VelkPropUpdate();
    }
}
