/*
 * Lets the player study a general's books and break through when a book demands it. Open fills the
 * shelf and chooses a book, and OnBookVelkClick makes it the current one, on which nearly all
 * other methods work. Its isBreakUp decides whether the desk shows the study part, with currency
 * and count, or the materials for a breakthrough. Answers to requests lead back to
 * VelkUpdateBooktechDetail, which redraws both the desk and the shelf. Wake must have run before
 * Open, since it builds the lists of currencies, materials and gains.
 */
using System.Collections;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The general's books of war: a shelf, and the open one on the desk.</summary>
public sealed class BookPanel : HallPanel
{
    /// <summary>
    /// The bar takes this many frames however many levels were gained, so it runs faster for a
    /// bigger gain.
    /// </summary>
    private const int SweepFrames = 10;
    private const float BetweenGains = 0.2f;

    public VelkBookTech currentBookTech = new();

    /// <summary>The first book is chosen for the player: he is not asked whether to open it.</summary>
    public bool isFirstTimeOfBooktech;
    /// <summary>
    /// The type is both the place in reseachSelect and the currency sent with a study. The count is
    /// what the player asks for, held between zero and the slips of the current book.
    /// </summary>
    public int curBookReseachType,
        CurBookReseachCount;
    /// <summary>
    /// Kept from the first showing and handed back at the next, through the callback in
    /// OnBooktechRuleBtnVelkClick.
    /// </summary>
    public SceneObject? bookTechRuleObj;

    public VelkBookList bookList = null!;
    public List<VelkBookReserchItem> reseachSelect = [];
    public List<VelkUseBookMatItem> bookBreakUPmats = [];
    public List<VelkgetexpresultProp> expList = [];

    public SceneObject bookCurrencies = null!,
        bookGains = null!,
        bookFromObj = null!,
        bookToObj = null!,
        bookMaxLevelTips = null!,
        BooklevelupObj = null!,
        BookBreakupObj = null!,
        researchBtn = null!,
        booktechBreakBtn = null!,
        bookupSuccessPanel = null!;
    public Grid bookMaterials = null!;
    public Label bookTechName = null!,
        bookTechDesc = null!,
        bookSaying = null!,
        bookLevel = null!,
        bookFromLevel = null!,
        bookFromAddVal = null!,
        bookToLevel = null!,
        bookToAddVal = null!,
        bookExp = null!,
        bookCostSilver = null!,
        bookCostGold = null!,
        bookResearchTimes = null!,
        bookResearchVal = null!,
        booklastlevel = null!,
        booklastval = null!,
        bookcurrentlevel = null!,
        bookcurrentval = null!;
    public Sprite bookIcon = null!,
        bookFrame = null!,
        bookExpIcon = null!;
    public TextInput bookResearchInput = null!;
    public UI3DFX bookfx = null!;

    /// <summary>
    /// The place in expList that the next gain will use.
    /// </summary>
    private int nextGain;

    /// <summary>
    /// True for an empty list as well, which is why OnbookBreakupBtnVelkClick also checks that the
    /// book is due for a breakthrough.
    /// </summary>
    public bool VelkBookCanBreakUP => currentBookTech.breakUpMats.TrueForAll(static material => material.IsMet);

    protected override void Wake()
    {
        base.Wake();
        bookList.OnDetailVelkClick = OnBookVelkClick;
        reseachSelect = [.. bookCurrencies.Children.Select(static o => o.Add<VelkBookReserchItem>())];
        // The position becomes the type, so the children must stand in the order of
        // VelkBookTechResearchType; Open picks Silver by that index.
        for (int i = 0; i < reseachSelect.Count; i++)
            reseachSelect[i].type = i;
        bookBreakUPmats = [.. bookMaterials.Object.Children.Select(static o => o.Add<VelkUseBookMatItem>())];
        expList = [.. bookGains.Children.Select(static o => o.Add<VelkgetexpresultProp>())];
        // SetResearchCount writes to this same input. It does so only when the text differs, which
        // keeps the two from calling each other without end.
        bookResearchInput.Changed += _ => bookResearchInputVal();
    }

    /// <summary>Somebody else's books lie elsewhere.</summary>
    public override void Show(VelkWuJiang general)
    {
        base.Show(general);
        // An open panel is loaded afresh only while IsNews is set. In all other cases it closes,
        // so the desk does not keep a book of the general shown before.
        if (UIManager.IsNews && Object.ActiveSelf)
            LoadBook();
        else
            Hide();
    }

    public override void Open()
    {
        base.Open();
        LoadBook();
        // Follows LoadBook because the choice of a currency also sets the count and the cost, and
        // both depend on the current book.
        OnbookResearchTypeVelkSelect(reseachSelect[VelkBookTechResearchType.Silver]);
    }

    public override void Hide()
    {
        // Stopping the routine alone would leave the gains that are already out on the screen, so
        // they are hidden too.
        StopFloatExp();
        bookupSuccessPanel.ActiveSelf = false;
        base.Hide();
    }

    public void LoadBook()
    {
        var first = BookStudy.FirstOf(wuJiang, currentBookTech)!;
        bookList.UpdateList(wuJiang.bookTechs, 0, false);
        // Must be set before the book is checked on the next line, since OnBookVelkClick reads the
        // flag and clears it.
        isFirstTimeOfBooktech = !first.isActive;
        bookList.VelkCheckedValue = first;
    }

    public void OnCloseBookBtnVelkClick(SceneObject sender) => Hide();

    public void OnbookStrenchVelkClick(SceneObject sender) => Hide();

    public void OnBooktechRuleBtnVelkClick(SceneObject sender) =>
        VelkRuleView.ShowRuleView(Hall.Object, bookTechRuleObj, VelkERuleType.bookTech, rules => bookTechRuleObj = rules);

    public void OnBookVelkClick(VelkBookTech book)
    {
        // The sweep reads currentBookTech in its course, so one still running would move the bar
        // of the newly chosen book.
        Stop(nameof(ExpMovingOfBooktech));
        currentBookTech = book;
        VelkBindValueOfBookTechDetail();
        BindBookStatus();
        if (!isFirstTimeOfBooktech && !book.isActive)
            BookStudy.OfferToOpen(wuJiang, book, AfterBookChange);
        // The flag holds for one choice only; from the next click on, a closed book brings up the
        // offer.
        isFirstTimeOfBooktech = false;
    }

    /// <summary>
    /// Follows both the opening of a book and a breakthrough. Either can change the general's
    /// attributes and the player's goods, so the hall and all listeners are told as well.
    /// </summary>
    private void AfterBookChange()
    {
        VelkUpdateBooktechDetail();
        BindBookStatus();
        Hall.VelkPropUpdate();
        MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged);
    }

    public void VelkUpdateBooktechDetail()
    {
        VelkBindValueOfBookTechDetail();
        bookList.VelkUpdateValue(currentBookTech);
    }

    public void VelkBindValueOfBookTechDetail()
    {
        var book = currentBookTech;
        bookTechName.Text = book.Title;
        bookTechDesc.Text = book.Description;
        bookSaying.Text = VelkBookTechTbl.GetDropDesc(book.techType);
        VelkStarHelper.VelkBindItemFrame(bookFrame, VelkBookTechTbl.GetFrame(book.techType), false);
        VelkBookTechTbl.BindIcon(bookIcon, book.techType, big: false);
        bookLevel.Text = $"{book.level}";
        bookFromLevel.Text = Local("equipupgrade_level", book.level);
        bookToLevel.Text = Local("equipupgrade_level", book.level + 1);
        bookFromAddVal.Text = book.ValueText(book.addVal, 0);
        bookToAddVal.Text = book.ValueText(book.nextAddVal, 0);
        // A mastered book has no next level. The texts for level + 1 are still filled in above,
        // but hidden here together with the old ones.
        bookFromObj.ActiveSelf = bookToObj.ActiveSelf = !book.IsMastered;
        bookMaxLevelTips.ActiveSelf = book.IsMastered;
        bookExp.Text = book.IsMastered ? "" : $"{book.exp}/{book.needExp}";
        bookExpIcon.FillAmount = book.IsMastered ? 1 : book.Progress;
        BooklevelupObj.ActiveSelf = !book.isBreakUp;
        BookBreakupObj.ActiveSelf = book.isBreakUp;
        if (book.isBreakUp)
            LoadInsight(book.breakUpMats);
        else
            LoadStudy(book);
    }

    private void LoadStudy(VelkBookTech book)
    {
        // A study has taken slips: no more can be asked for than are left.
        if (CurBookReseachCount > book.SlipsHeld)
            SetResearchCount(book.SlipsHeld);
        // Needed even if the count stays the same, because another book may have other prices.
        ShowCost();
        bookResearchTimes.Text = $"{book.SlipsHeld}";
        bookResearchVal.Text = BookStudy.ButtonCaption(curBookReseachType);
        // Anything that Obstacle names for the chosen currency disables the button.
        VelkButtonHelper.VelkSetButtonEnabledOrange(researchBtn, book.Obstacle(curBookReseachType) == null, true);
    }

    private void LoadInsight(List<VelkUseMaterial> materials)
    {
        for (int i = 0; i < bookBreakUPmats.Count; i++)
        {
            // The rows are fixed, the materials are not. With four rows and two materials, rows 0
            // and 1 are filled and rows 2 and 3 hidden; the grid then closes the gaps.
            bookBreakUPmats[i].Object.ActiveSelf = i < materials.Count;
            if (i < materials.Count)
                bookBreakUPmats[i].VelkBindValue(materials[i], VelkaddBookTechMat);
        }
        bookMaterials.Reposition();
        VelkButtonHelper.VelkSetButtonEnabledOrange(booktechBreakBtn, VelkBookCanBreakUP, false);
    }

    /// <summary>
    /// The guide gets the redraw as its callback, so that materials found meanwhile show up in the
    /// rows and on the button.
    /// </summary>
    public void VelkaddBookTechMat(VelkUseMaterial material) =>
        Hall.ShowDropGuide(material.name, material.needCount, VelkBindValueOfBookTechDetail);

    public void BindBookStatus()
    {
        LoadStudy(currentBookTech);
        // Every new book or currency starts again at one study, or at none if no slips are held.
        SetResearchCount(Math.Min(1, currentBookTech.SlipsHeld));
    }

    public void OnbookResearchTypeVelkSelect(VelkBookReserchItem chosen)
    {
        curBookReseachType = chosen.type;
        // All currencies are bound again, not just the chosen one, so that the former choice loses
        // its mark.
        foreach (var currency in reseachSelect)
            currency.VelkBindValue(currency == chosen, OnbookResearchTypeVelkSelect);
        BindBookStatus();
    }

    /// <summary>Of all the studies that are asked for.</summary>
    private void ShowCost()
    {
        // A count of zero still shows the price of one study. The products below are long, since a
        // large count times the price could overflow an int.
        int count = Math.Max(1, CurBookReseachCount);
        bookCostSilver.Text = $"X{(long)count * currentBookTech.researchSilver}";
        bookCostGold.Text = $"X{(long)count * currentBookTech.researchGold}";
    }

    private void SetResearchCount(int count)
    {
        CurBookReseachCount = count;
        ShowCost();
        // Setting the text raises Changed, which leads back here with the same number; the
        // comparison ends that round.
        if (bookResearchInput.Text != $"{count}")
            bookResearchInput.Text = $"{count}";
    }

    public void OnAddResearchBtnVelkClick(SceneObject sender) =>
        SetResearchCount(Math.Min(CurBookReseachCount + 1, currentBookTech.SlipsHeld));

    public void OnReduceResearchBtnVelkClick(SceneObject sender) => SetResearchCount(Math.Max(CurBookReseachCount - 1, 0));

    public void bookResearchInputVal()
    {
        // An empty field is left empty, so that the player can type a new number. SetResearchCount
        // would put a 0 into it at once.
        if (bookResearchInput.Text == "")
            CurBookReseachCount = 0;
        else
        {
            // Drops everything but digits, and a number too large for an int gives 0. With 5 slips
            // held, "1a2" is read as 12 and set to 5.
            _ = int.TryParse([.. bookResearchInput.Text.Where(char.IsAsciiDigit)], out int count);
            SetResearchCount(Math.Min(count, currentBookTech.SlipsHeld));
        }
    }

    public void OnResearchBtnVelkClick(SceneObject sender)
    {
        // What stands in the way says more than a count that could not be set.
        if (CurBookReseachCount > 0 || currentBookTech.Obstacle(curBookReseachType) != null)
            DoResearchBook(curBookReseachType, CurBookReseachCount);
        else
            Hint(Local("booktech_notsetCount"));
    }

    public void OnsilverResearchBooktechVelkClick(SceneObject sender) => DoResearchBook(VelkBookTechResearchType.Silver, 1);

    public void OngoldResearchBooktechVelkClick(SceneObject sender) => DoResearchBook(VelkBookTechResearchType.Glod, 1);

    public void DoResearchBook(int currency, int count)
    {
        var book = currentBookTech;
        // Level, fill and value are noted before the request, because the book itself already
        // holds the new ones when the answer is handled.
        int oldLevel = book.level;
        float oldFill = book.Progress;
        string oldValue = book.ValueText(book.addVal, 1);
        BookStudy.ResearchBook(
            wuJiang,
            book,
            currency,
            count,
            countsSlips: true,
            studied =>
            {
                Hall.VelkPropUpdate();
                // Each routine runs under its own name, so a second study replaces the sweep of
                // the first instead of running beside it.
                StartAnew(ExpMovingOfBooktech(oldLevel, oldFill, VelkUpdateBooktechDetail), nameof(ExpMovingOfBooktech));
                StartAnew(floatExp(studied), nameof(floatExp));
                if (book.level > oldLevel)
                    StartAnew(ShowBookupPanel(oldLevel, oldValue), nameof(ShowBookupPanel));
            }
        );
    }

    /// <summary>The bar runs through every level that was gained.</summary>
    public IEnumerator ExpMovingOfBooktech(int oldLevel, float oldFill, Action onFinish)
    {
        // Measured in whole bars. From level 3 at 0.8 to level 5 at 0.3 it is 2 + 0.3 - 0.8 = 1.5.
        // Step 5 stands at 1.55 and shows 0.55, step 10 at 2.3 and shows 0.3.
        float added = currentBookTech.level - oldLevel + currentBookTech.Progress - oldFill;
        for (int step = 1; step <= SweepFrames; step++)
        {
            bookExpIcon.FillAmount = (oldFill + added * step / SweepFrames) % 1;
            yield return null;
        }
        // Only now do the level and the texts change. This also sets the bar right where the
        // remainder above gives 0 for a full one.
        onFinish();
    }

    public IEnumerator floatExp(List<VelkBookTechResearchResult> results)
    {
        foreach (var result in results)
        {
            floatExpOne(result);
            // Waits by the real clock, frame by frame, so the gains do not all appear on top of
            // each other.
            for (float start = Clock.Real; Clock.Real - start < BetweenGains; )
                yield return null;
        }
    }

    public void floatExpOne(VelkBookTechResearchResult result)
    {
        var gain = expList[nextGain];
        // Goes round the list: with three labels the order is 0, 1, 2, 0. A long run of results
        // takes the oldest label again.
        nextGain = (nextGain + 1) % expList.Count;
        gain.Object.ActiveSelf = true;
        gain.VelkBindValue(result.addExp, result.multiple);
    }

    public void StopFloatExp()
    {
        Stop(nameof(floatExp));
        foreach (var gain in expList)
            gain.Object.ActiveSelf = false;
    }

    /// <summary>
    /// The old level and value come from the caller, as the book only knows the current ones.
    /// </summary>
    public IEnumerator ShowBookupPanel(int oldLevel, string oldValue)
    {
        bookupSuccessPanel.ActiveSelf = true;
        bookfx.Play();
        AudioManager.instance.PlayUI("music_succeed");
        booklastlevel.Text = Local("equipupgrade_level", oldLevel);
        booklastval.Text = oldValue;
        bookcurrentlevel.Text = Local("equipupgrade_level", currentBookTech.level);
        bookcurrentval.Text = currentBookTech.ValueText(currentBookTech.addVal, 1);
        yield return Wait.Seconds(2);
        bookupSuccessPanel.ActiveSelf = false;
    }

    public void OnbookBreakupBtnVelkClick(SceneObject sender)
    {
        // Missing materials are reported first, then a book that is closed or not due for a
        // breakthrough. Only after both checks is the server asked.
        if (!VelkBookCanBreakUP)
            Hint(Local("booktech_breakup_1"));
        else if (!currentBookTech.isActive || !currentBookTech.isBreakUp)
            Hint(Local("booktech_breakup_2"));
        else
            Session.VelkBookBreakUp(wuJiang.name, currentBookTech.techType, currentBookTech.level, Hear);

        void Hear(VelkBookTechIntensifyResp reply)
        {
            if (reply.status)
                Hint(Local("booktech_breakup_0"));
            // Runs after a refusal too, so that the desk shows the book as it now stands.
            AfterBookChange();
        }
    }
}
