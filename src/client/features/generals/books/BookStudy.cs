using System.Globalization;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Opening and studying books of war, as both windows of a general do it.</summary>
public static class BookStudy
{
    extension(VelkBookTech book)
    {
        public string Title => VelkBookTechTbl.GetTechName(book.techType);
        public string Description => string.Format(VelkBookTechTbl.GetDesc(book.techType), book.ValueText(book.addVal, 1));
        public int CopiesHeld => Session.VelkGetPackageItemNum(VelkBookTechTbl.GetBookName(book.techType));
        public int SlipsHeld => Session.VelkGetPackageItemNum(book.researchMat);
        public bool IsMastered => book.isActive && book.level >= book.maxLevel;
        public float Progress => (float)book.exp / book.needExp;

        /// <param name="decimals">Of an amount; a percentage always has one.</param>
        public string ValueText(double value, int decimals)
        {
            string unit = VelkBookTechTbl.GetFormat(book.techType);
            return (unit == "%" ? Math.Round(value * 100, 1) : Math.Round(value, decimals)).ToString(CultureInfo.InvariantCulture)
                + unit;
        }

        /// <summary>Why it cannot be studied now, as the server would say it; null when it can.</summary>
        public int? Obstacle(int currency, bool countsSlips = true) =>
            !book.isActive ? VelkBookTechResearchStatus.NotActive
            : book.level >= book.maxLevel ? VelkBookTechResearchStatus.MaxTechLevel
            : countsSlips && book.SlipsHeld == 0 ? VelkBookTechResearchStatus.NoCount
            : !book.IsAffordable(currency) ? VelkBookTechResearchStatus.MoneyNotEnough
            : null;

        private bool IsAffordable(int currency) =>
            currency == VelkBookTechResearchType.Silver ? Player.silver >= book.researchSilver : Player.gold >= book.researchGold;
    }

    /// <summary>The one to begin with: the first that is open. When news bring the general's record anew, the one that lay on the desk.</summary>
    public static VelkBookTech? FirstOf(VelkWuJiang general, VelkBookTech before) =>
        (UIManager.IsNews ? general.bookTechs.Find(book => book.techType == before.techType) : null)
        ?? general.bookTechs.Find(static book => book.isActive)
        ?? general.bookTechs.FirstOrDefault();

    public static string ButtonCaption(int currency) =>
        Local(currency == VelkBookTechResearchType.Silver ? "bookTech_silver" : "bookTech_gold");

    /// <summary>Asks whether to use a copy from the bag, or tells that there is none.</summary>
    public static void OfferToOpen(VelkWuJiang general, VelkBookTech book, Action onOpened)
    {
        if (book.CopiesHeld == 0)
        {
            Tell(VelkBookTechActiveStatus.HaveNoBook);
            return;
        }
        string question = Local("isactivebookTech", book.Title, book.CopiesHeld);
        UIController.instance.uiManager!.Confirm(question, Open);

        void Open() => Session.VelkBookTechActive(general.name, book.techType, Hear);

        void Hear(int status)
        {
            if (status == VelkBookTechActiveStatus.Success)
                onOpened();
            Tell(status);
        }

        void Tell(int status) => Hint(Local($"booktech_activestatus_{status}", book.Title));
    }

    /// <summary>The callback gets the researches that succeeded, and comes only when there are any; the first refusal is told.</summary>
    public static void ResearchBook(
        VelkWuJiang general,
        VelkBookTech book,
        int currency,
        int count,
        bool countsSlips,
        Action<List<VelkBookTechResearchResult>> onStudied
    )
    {
        if (book.Obstacle(currency, countsSlips) is { } obstacle)
        {
            Tell(obstacle);
            return;
        }
        if (currency == VelkBookTechResearchType.Glod)
            PublisherReports.SpendsGold(book.researchGold, "BookTechResearch");
        Session.VelkBookTechResearchTen(general.name, book.techType, currency, count, Hear);

        void Hear(List<VelkBookTechResearchResult> results)
        {
            var studied = results
                .TakeWhile(static result =>
                    result.status is VelkBookTechResearchStatus.AddExp or VelkBookTechResearchStatus.LevelUp
                )
                .ToList();
            if (studied.Count > 0)
            {
                onStudied(studied);
                MsgCenter.instance.Broadcast(MsgDef.Notify_PlayerInfoChanged);
            }
            if (studied.Count < results.Count)
                Tell(results[studied.Count].status);
        }

        void Tell(int status) =>
            Hint(Local($"booktech_researchFailTip_{status}", Local($"booktech_researchMoneyType_{currency}")));
    }
}
