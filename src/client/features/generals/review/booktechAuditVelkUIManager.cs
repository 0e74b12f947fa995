/*
 * Lists a general's books of war, shows the chosen one and studies it for silver or gold. Loading
 * checks a first book and sets the currency with a count of 1. OnBookVelkClick makes a book the
 * current one, draws its details and offers to open it if it is still closed. StartResearch sends
 * the current book, currency and count to BookStudy, and both opening and studying end in
 * AfterChange, which redraws the book and tells the window.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Opens and studies books of war, without moments of insight and without ceremony.</summary>
public sealed class booktechAuditVelkUIManager : VelkWuJiangDetailAuditUIBase<booktechAuditVelkUIManager>
{
    private const string Desk = "window_panel/left/";

    public VelkBookAuditList bookList = null!;
    public Label condNum = null!;
    public OnClickWrapper silverTypeBtn = null!,
        goldTypeBtn = null!;
    public VelkBookTech currentBookTech = new();
    /// <summary>
    /// True while the page itself checks a closed book, so that nobody is asked to open a book he
    /// hasn't tapped.
    /// </summary>
    public bool isFirstTimeOfBooktech;
    public int curBookReseachType,
        CurBookReseachCount;

    public static void Show(
        SceneObject parent,
        SceneObject? kept,
        VelkWuJiang wuJiang,
        int currency,
        Action onUpdate,
        Action<SceneObject> keep
    ) => VelkShow(parent, kept, "ui_win_booktechAudit", wuJiang, onUpdate, keep, opened => opened.curBookReseachType = currency);

    protected override void Wake()
    {
        base.Wake();
        bookList = Child<SceneObject>("window_panel/book_ScrollView/ScrollRect").GetOrAdd<VelkBookAuditList>();
        bookList.OnDetailVelkClick = OnBookVelkClick;
        condNum = Child<Label>(Desk + "yanjiu/number_lbl");
        Control("btnBtn").onClick = OnResearchBtnVelkClick;
        silverTypeBtn = Control("yinbiBtn");
        silverTypeBtn.onClick = OnyinbiBtnVelkClick;
        goldTypeBtn = Control("yuanbaoBtn");
        goldTypeBtn.onClick = OnyuanbaoBtnVelkClick;
        Control("yanjiu/reduceBtn").onClick = OnreduceBtnVelkClick;
        Control("yanjiu/addBtn").onClick = OnaddBtnVelkClick;

        OnClickWrapper Control(string path) => Child<OnClickWrapper>(Desk + path);
    }

    protected override void VelkLoadValue()
    {
        LoadBook();
        // Keeps the currency chosen last, but puts the count back to 1.
        ChooseCurrency(curBookReseachType);
    }

    public void LoadBook()
    {
        bookList.UpdateList(wuJiang.bookTechs, 0, false);
        // Without a book to start with, the list is filled but nothing is checked, and
        // currentBookTech stays as it was.
        if (BookStudy.FirstOf(wuJiang, currentBookTech) is not { } first)
            return;
        // Set before the book is checked, because OnBookVelkClick reads and clears it.
        isFirstTimeOfBooktech = !first.isActive;
        bookList.VelkCheckedValue = first;
    }

    public void OnResearchBtnVelkClick(SceneObject sender) => StartResearch();

    public void OnyinbiBtnVelkClick(SceneObject sender) => ChooseCurrency(VelkBookTechResearchType.Silver);

    public void OnyuanbaoBtnVelkClick(SceneObject sender) => ChooseCurrency(VelkBookTechResearchType.Glod);

    /// <summary>
    /// Stops at 1: from 3 it goes to 2, from 1 it stays at 1.
    /// </summary>
    public void OnreduceBtnVelkClick(SceneObject sender) => SetCount(Math.Max(1, CurBookReseachCount - 1));

    public void OnaddBtnVelkClick(SceneObject sender) => SetCount(CurBookReseachCount + 1);

    public void OnBookVelkClick(VelkBookTech book)
    {
        // Set first, since the details are drawn from currentBookTech and not from the parameter.
        currentBookTech = book;
        VelkBindValueOfBookTechDetail();
        // If the page opens on a closed book, the flag is true and no offer is made. The line
        // below clears it, so the next tap on a closed book does make one.
        if (!isFirstTimeOfBooktech && !book.isActive)
            BookStudy.OfferToOpen(wuJiang, book, AfterChange);
        isFirstTimeOfBooktech = false;
    }

    public void VelkBindValueOfBookTechDetail()
    {
        var book = currentBookTech;
        Write("head/name_lbl", book.Title);
        Write("head/desp_lbl", book.Description);
        Write("head/lv_lbl", $"{book.level}");
        VelkBookTechTbl.BindIcon(Child<Sprite>(Desk + "head/head_sp"), book.techType, big: false);
        VelkStarHelper.VelkBindItemFrame(
            Child<Sprite>(Desk + "head/touxiang_sp"),
            VelkBookTechTbl.GetFrame(book.techType),
            false
        );
        // A mastered book has no next level to compare with, so the block is hidden, although its
        // labels are still written.
        Child<SceneObject>(Desk + "shuxing").ActiveSelf = !book.IsMastered;
        Write("shuxing/text1_lbl", Local("equipupgrade_level", book.level));
        // A book at level 4 shows 4 beside 5, and below them the value now and the value after the
        // next level.
        Write("shuxing/text2_lbl", Local("equipupgrade_level", book.level + 1));
        Write("shuxing/text3_lbl", book.ValueText(book.addVal, 0));
        Write("shuxing/text4_lbl", book.ValueText(book.nextAddVal, 0));
        Write("yinbiBtn/count_lbl", $"X{book.researchSilver}");
        Write("yuanbaoBtn/count_lbl", $"X{book.researchGold}");
    }

    private void ChooseCurrency(int currency)
    {
        curBookReseachType = currency;
        silverTypeBtn.Object.Find("chosen")!.ActiveSelf = currency == VelkBookTechResearchType.Silver;
        goldTypeBtn.Object.Find("chosen")!.ActiveSelf = currency == VelkBookTechResearchType.Glod;
        Write("btnBtn/text_lbl", BookStudy.ButtonCaption(currency));
        // A new currency starts over: five studies set for silver become one for gold.
        SetCount(1);
    }

    private void SetCount(int count)
    {
        CurBookReseachCount = count;
        condNum.Text = $"{count}";
    }

    public void StartResearch() =>
        BookStudy.ResearchBook(
            wuJiang,
            currentBookTech,
            curBookReseachType,
            CurBookReseachCount,
            countsSlips: false,
            _ => AfterChange()
        );

    private void AfterChange()
    {
        // Drawn from currentBookTech as it is when the reply comes. The list isn't reloaded, so
        // the chosen book, currency and count stay as they are.
        VelkBindValueOfBookTechDetail();
        bookList.VelkUpdateValue(currentBookTech);
        onPropUpdate?.Invoke();
    }

    private void Write(string path, string text) => Child<Label>(Desk + path).Text = text;
}
