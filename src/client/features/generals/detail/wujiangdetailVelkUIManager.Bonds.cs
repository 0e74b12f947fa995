/*
 * Draws a general's ties and runs the steps that deepen them. VelkloadFavorability chooses between
 * the favour button and the sworn button and fills the favour bar. A click on the favour button
 * leads to the gift panel while the bar is short, and to the oath question once it is full. A
 * confirmed oath goes through Session.GoToSworn, whose reply redraws the buttons and, if the
 * general is now sworn, starts ShowAni. Destinies run beside this: a click opens the upgrade
 * panel, and RefreshDestinyList brings the result back into the list and the power display.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

// What ties the general to others: his destinies, his favour for the player, and the oath.
public sealed partial class wujiangdetailVelkUIManager
{
    public VelkDestinyList destinyList = null!;
    /// <summary>
    /// Null until DestinyUpGradePro.Show hands back its panel through the last callback; later
    /// clicks pass that same panel in again.
    /// </summary>
    public SceneObject? destinyUpOnj;

    public SceneObject destinies = null!,
        Favorability_Btn = null!,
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

    /// <summary>
    /// Zero is a man and any other value counts as a woman; the texts, the scene and the effect of
    /// the oath all hang on this.
    /// </summary>
    private bool IsWoman => General.favorInfo.sex != 0;

    /// <summary>
    /// The list component is added at run time, so this has to run before anything loads or
    /// refreshes destinies.
    /// </summary>
    private void InitDestinies()
    {
        destinyList = destinies.Add<VelkDestinyList>();
        destinyList.OnDetailVelkClick = OnDestinyDetailClick;
    }

    private void LoadDestinies() =>
        destinyList.UpdateList(VelkDestinyHelper.VelkGetDestinies(General.name, allCollected: false), 0, false);

    public void OnDestinyDetailClick(VelkDestiny destiny)
    {
        // A destiny at its top has nothing left to raise, so the click ends in a hint and no panel
        // is made.
        if (destiny.IsAtTop)
            Hint(Local("dentinyUpGrade_Max", destiny.Current.name));
        else
            DestinyUpGradePro.Show(
                windows,
                destinyUpOnj,
                General,
                destiny,
                RefreshDestinyList,
                VelkPropUpdate,
                panel => destinyUpOnj = panel
            );
    }

    public void RefreshDestinyList(VelkDestiny destiny)
    {
        destinyList.VelkUpdateValue(destiny);
        // Must come before VelkLoadDetail, which overwrites oldFightVal with the new power. The
        // other way round both numbers would be equal and no gain would be shown.
        VelkShowFightAdd();
        VelkLoadDetail(General);
    }

    public void VelkloadFavorability(VelkWuJiang wuJiang)
    {
        var favour = wuJiang.favorInfo;
        // Below the unlock limit both buttons stay hidden; above it isSworn picks exactly one of
        // them.
        bool isOpen = Session.Reached(Limits.unlockSwornLevel, Limits.unlockSwornLevelId);
        Favorability_Btn.ActiveSelf = isOpen && !favour.isSworn;
        Sworn_Btn.ActiveSelf = isOpen && favour.isSworn;
        Sworn.Name = favour.sex == 0 ? "ui_jc_jiuguan" : "ui_jc_fudi";
        // The name of the Sworn sprite is set before this return, so that it is right for a sworn
        // general too; the bar and the percentage matter only while favour can still grow.
        if (!Favorability_Btn.ActiveSelf)
            return;
        bool isFull = favour.curDegree >= favour.maxDegree;
        if (isFull)
            fx.Play();
        else
            fx.Stop();
        // A full bar skips the division, which also covers 0 of 0. With 45 of 200 the fill is
        // 0.225 and the text below reads 22%, since whole-number division rounds down: 199 of 200
        // still shows 99%. The 100L keeps the product from overflowing an int.
        degreeOfFavorability_Sprite.FillAmount = isFull ? 1 : (float)favour.curDegree / favour.maxDegree;
        percent.Object.ActiveSelf = !isFull;
        if (!isFull)
            percent.Text = $"{100L * favour.curDegree / favour.maxDegree}%";
    }

    public void OnFavorability_BtnVelkClick(SceneObject sender)
    {
        var favour = General.favorInfo;
        // The same test as in VelkloadFavorability, so a bar drawn as full leads to the oath
        // question and never to the gift panel.
        if (favour.curDegree >= favour.maxDegree)
        {
            Sworn_Panel.ActiveSelf = true;
            VelkAtlasHelper.VelkBindDropSprite(oathHead, General.name);
            oathQuestion.Text = Local(IsWoman ? "SwornDesp_Female" : "SwornDesp_Male", ActorTable.TitleOf(General.name));
            oathTitle.Text = Local(IsWoman ? "SwornTitle_Female" : "SwornTitle_Male");
            return;
        }
        Favorability_panel.ActiveSelf = true;
        giftsLeft.Text = Local("BeforeSwornGift_Count", favour.maxGiftCount - favour.curGiftCount, favour.maxGiftCount);
        favourGoal.Text = Local(IsWoman ? "BeforeMarried_Max" : "BeforeSworn_Max");
        // Copies the fill that VelkloadFavorability worked out last, so the panel agrees with the
        // button from which it was opened.
        Favorability_Slider.Value = degreeOfFavorability_Sprite.FillAmount;
    }

    public void OnCloseFavorability_BtnVelkClick(SceneObject sender) => Favorability_panel.ActiveSelf = false;

    public void OnGift_BtnVelkClick(SceneObject sender)
    {
        // With 3 of 3 gifts given the window does not open. Otherwise it gets VelkloadFavorability
        // as its callback, so that the button can be redrawn for the general it passes.
        if (General.favorInfo.curGiftCount >= General.favorInfo.maxGiftCount)
            Hint(Local("BeforeSwornGift_NoCount"));
        else
            VelkShowWindow(
                sender,
                GiftGivingVelkUIManager.With(General.name, VelkloadFavorability),
                true,
                () => Favorability_panel.ActiveSelf = false
            );
    }

    public void OnSworn_BtnVelkClick(SceneObject sender) =>
        VelkShowWindowWithOthersHide(sender, SwornVelkUIManager.With(General.name), true, null);

    public void OnCancelSworn_BtnVelkClick(SceneObject sender) => Sworn_Panel.ActiveSelf = false;

    public void OnSureSworn_BtnVelkClick(SceneObject sender)
    {
        // Closed before the request leaves, so the question is not left standing while the reply
        // is awaited.
        Sworn_Panel.ActiveSelf = false;
        Session.GoToSworn(General.name, Hear, null);

        // The buttons are redrawn from General whatever the reply; the reply itself only decides
        // on the animation, and a null or unsworn one plays none.
        void Hear(VelkWuJiang? general)
        {
            VelkloadFavorability(General);
            if (general is { favorInfo.isSworn: true })
                Start(ShowAni());
        }
    }

    /// <summary>The oath is taken; afterwards the player sees what it has brought.</summary>
    public IEnumerator ShowAni()
    {
        swornResult.ActiveSelf = true;
        oathTaker.Name = ActorTable.PortraitOf(General.name);
        oathScene.Name = IsWoman ? "ui_background_jh" : "ui_background_tyjy";
        anifx.Play(IsWoman ? "fx_ui_background_xjly" : "fx_ui_background_tyjy", null);
        string words = Local(IsWoman ? "Marry_Success" : "Sworn_Success", Player.nickName, ActorTable.TitleOf(General.name));
        // Waits until the last letter is written; the three seconds for reading start after that.
        yield return Start(ShowTitle(oathWords, words));
        yield return Wait.Seconds(3);
        swornResult.ActiveSelf = false;
        // Comes last, so the window is refreshed once the scene no longer covers it.
        VelkPropUpdate();
    }

    /// <summary>
    /// Starts from an empty label, so the words of an earlier oath are gone. Twenty characters
    /// outside ASCII take about two seconds.
    /// </summary>
    public static IEnumerator ShowTitle(Label label, string text)
    {
        label.Text = "";
        foreach (char letter in text)
        {
            label.Text += letter;
            // A word of letters takes about as long as one character.
            yield return char.IsAscii(letter) ? null : Wait.Seconds(0.1f);
        }
    }
}
