using Banners.Client.LocalUtils;
using Banners.Engine;
using static Banners.Client.VelkHudInfoTbl;

namespace Banners.Client;

public enum FightHUDTrackType
{
    Up,
    Parabola,
}

public enum FlyType
{
    flyUp,
    flyDownLeft,
    flyDownRight,
}

/// <summary>The table that says, for each camp and kind of text, how it flies and looks.</summary>
public static class VelkHudInfoTbl
{
    public const string TblName = "hudInfo",
        id = "id",
        campType = "campType",
        infoType = "InfoType",
        trackType = "trackType",
        textTemp = "textTemp",
        zoomEffect = "zoomEffect",
        fontName = "fontName",
        fontSize = "fontSize",
        effect = "effect",
        bottomColorR = "bottomColorR",
        bottomColorG = "bottomColorG",
        bottomColorB = "bottomColorB",
        bottomColorA = "bottomColorA",
        topColorR = "topColorR",
        topColorG = "topColorG",
        topColorB = "topColorB",
        topColorA = "topColorA",
        shadowColorR = "shadowColorR",
        shadowColorG = "shadowColorG",
        shadowColorB = "shadowColorB",
        shadowColorA = "shadowColorA";
}

/// <summary>Turns what happens to a unit into a text that floats over it.</summary>
public sealed class FightHUDInfo : SingletonBehaviour<FightHUDInfo>
{
    /// <summary>The style of one kind of text. Its flight and colours are used; the letters are those of the text's cell.</summary>
    public sealed record VelkInfoRec(
        FightHUDInfoType type,
        FightHUDTrackType track,
        string textTemp,
        bool zoomEffect,
        string fontName,
        int fontSize,
        int effect,
        Color bottomColor,
        Color topColor,
        Color shadowColor
    )
    {
        public override string ToString() =>
            $"type {type}\ntrack {track}\ntextTemp {textTemp}\nzoom {zoomEffect}\nfontName {fontName}\neffect {effect}\n"
            + $"bottomColor {bottomColor}\ntopColor {topColor}\nshadowColor {shadowColor}\n";
    }

    // A whole side gets a buff within so short a time.
    private const float AtOnceSec = 0.5f;

    private readonly Dictionary<FightHUDInfoType, VelkInfoRec> redInfo = [],
        blackInfo = [];

    /// <summary>When the word for a buff was last said over somebody of that side.</summary>
    private readonly Dictionary<(Soldier.CampType Side, int Buff), float> said = [];

    public void VelkInitHudInfo()
    {
        redInfo.Clear();
        blackInfo.Clear();
        foreach (string row in ResTableContainer.GetTable(TblName)?.GetCol(id) ?? [])
        {
            var style = Read(row);
            var side = ResTableFullNameWrapper.GetItem(TblName, row, campType) == "1" ? blackInfo : redInfo;
            side[style.type] = style;
        }
    }

    private static VelkInfoRec Read(string row)
    {
        string Text(string column) => ResTableFullNameWrapper.GetItem(TblName, row, column);
        int Number(string column) => Utils.TryParse(Text(column), 0);
        Color Shade(string r, string g, string b, string a) =>
            new(Number(r) / 255f, Number(g) / 255f, Number(b) / 255f, Number(a) / 255f);
        return new(
            (FightHUDInfoType)Number(infoType),
            (FightHUDTrackType)Number(trackType),
            Text(textTemp),
            Text(zoomEffect) == "1",
            Text(fontName),
            Number(fontSize),
            Number(effect),
            Shade(bottomColorR, bottomColorG, bottomColorB, bottomColorA),
            Shade(topColorR, topColorG, topColorB, topColorA),
            Shade(shadowColorR, shadowColorG, shadowColorB, shadowColorA)
        );
    }

    /// <param name="target">The unit.</param>
    /// <param name="fromLeftToRight">Its camp advances to the right; numbers fly the way that it is pushed.</param>
    /// <param name="type">What has happened.</param>
    /// <param name="val">An amount, or the number of a buff.</param>
    public void VelkShowText(Component target, bool fromLeftToRight, FightHUDInfoType type, int val)
    {
        var unit = (Soldier)target;
        if (!HUDTextManager.instance.HudTextDict.TryGetValue(unit.Object, out var texts) || !IsWorthTelling(unit, type))
            return;
        var side = unit.Camp == Soldier.CampType.Red ? redInfo : blackInfo;
        if (!side.TryGetValue(type, out var style) || IsBuff(type) && !IsShowcase && !(texts.IsInPicture && IsNews(unit, val)))
            return;
        // A gate that is defended stands at the picture's right edge.
        bool fliesLeft = fromLeftToRight || unit is { IsDoor: true, Camp: Soldier.CampType.Red };
        var thrown = fliesLeft ? FlyType.flyDownLeft : FlyType.flyDownRight;
        var text = new BattleText(style, style.track == FightHUDTrackType.Up ? FlyType.flyUp : thrown, val, fromLeftToRight);
        texts.VelkAddText<VelkHudDecreaseBloodText>([text]);
    }

    private static bool IsWorthTelling(Soldier unit, FightHUDInfoType type)
    {
        if (unit.IsBoss || IsShowcase)
            return true;
        return !IsBuff(type) && QualityManager.HudText;
    }

    /// <summary>Where skills are shown, everything is said over everybody.</summary>
    private static bool IsShowcase => LevelBehaviour.instance.GameMode == LevelBehaviour.Mode.PVE_SHOWSKILL;

    private static bool IsBuff(FightHUDInfoType type) => type is FightHUDInfoType.Enbuff or FightHUDInfoType.Debuff;

    /// <summary>What all of a side get at once is said over the first who is seen: the same word five times would hide the fight.</summary>
    private bool IsNews(Soldier unit, int buff)
    {
        var word = (unit.Camp, buff);
        float past = Clock.Game - said.GetValueOrDefault(word, float.NegativeInfinity);
        if (past is >= 0 and < AtOnceSec)
            return false;
        said[word] = Clock.Game;
        return true;
    }
}
