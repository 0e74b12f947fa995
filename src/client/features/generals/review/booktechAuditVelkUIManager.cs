using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Opens and studies books of war, without moments of insight and without ceremony.</summary>
public sealed class booktechAuditVelkUIManager : VelkWuJiangDetailAuditUIBase<booktechAuditVelkUIManager>
{
    private const string Desk = "window_panel/left/";

    public VelkBookAuditList bookList = null!;
    public VelkBookTech currentBookTech = new();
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
    ) =>
        VelkShow(
            parent,
            kept,
            "ui_win_booktechAudit",
            page =>
            {
                page.curBookReseachType = currency;
                page.VelkShow(wuJiang, onUpdate, -1);
                keep(page.Object);
            }
        );

    protected override void Wake()
    {
        base.Wake();
        bookList = Child<SceneObject>("window_panel/book_ScrollView/ScrollRect").GetOrAdd<VelkBookAuditList>();
        bookList.OnDetailVelkClick = OnBookVelkClick;
        OnTap("btnBtn", StartResearch);
        OnTap("yinbiBtn", () => ChooseCurrency(VelkBookTechResearchType.Silver));
        OnTap("yuanbaoBtn", () => ChooseCurrency(VelkBookTechResearchType.Glod));
        OnTap("yanjiu/reduceBtn", () => SetCount(Math.Max(1, CurBookReseachCount - 1)));
        OnTap("yanjiu/addBtn", () => SetCount(CurBookReseachCount + 1));

        void OnTap(string path, Action action) => Child<OnClickWrapper>(Desk + path).onClick = _ => action();
    }

    protected override void VelkLoadValue()
    {
        bookList.UpdateList(wuJiang.bookTechs, 0, false);
        if (BookStudy.FirstOf(wuJiang) is not { } first)
            return;
        isFirstTimeOfBooktech = !first.isActive;
        bookList.VelkCheckedValue = first;
        ChooseCurrency(curBookReseachType);
    }

    public void OnBookVelkClick(VelkBookTech book)
    {
        currentBookTech = book;
        VelkBindValueOfBookTechDetail();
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
        Child<SceneObject>(Desk + "shuxing").ActiveSelf = !book.IsMastered;
        Write("shuxing/text1_lbl", string.Format(Local("equipupgrade_level"), book.level));
        Write("shuxing/text2_lbl", string.Format(Local("equipupgrade_level"), book.level + 1));
        Write("shuxing/text3_lbl", book.ValueText(book.addVal, 0));
        Write("shuxing/text4_lbl", book.ValueText(book.nextAddVal, 0));
        Write("yinbiBtn/count_lbl", $"X{book.researchSilver}");
        Write("yuanbaoBtn/count_lbl", $"X{book.researchGold}");
    }

    private void ChooseCurrency(int currency)
    {
        curBookReseachType = currency;
        Child<SceneObject>(Desk + "yinbiBtn/chosen").ActiveSelf = currency == VelkBookTechResearchType.Silver;
        Child<SceneObject>(Desk + "yuanbaoBtn/chosen").ActiveSelf = currency == VelkBookTechResearchType.Glod;
        Write("btnBtn/text_lbl", BookStudy.ButtonCaption(currency));
        SetCount(1);
    }

    private void SetCount(int count)
    {
        CurBookReseachCount = count;
        Write("yanjiu/number_lbl", $"{count}");
    }

    public void StartResearch() =>
        BookStudy.Research(
            wuJiang,
            currentBookTech,
            curBookReseachType,
            CurBookReseachCount,
            countsSlips: false,
            _ => AfterChange()
        );

    private void AfterChange()
    {
        VelkBindValueOfBookTechDetail();
        bookList.VelkUpdateValue(currentBookTech);
        onPropUpdate?.Invoke();
    }

    private void Write(string path, string text) => Child<Label>(Desk + path).Text = text;
}
