using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>How the war's windows and cells put things.</summary>
internal static class WarWords
{
    public static string Legion(string zone, string name) => Local("legionwar_enemyLegionNameFormat", zone, name);

    public static string Round(int round) => Local("legionwar_currentRound", round);

    public static string Seal(bool won) => won ? "ui_jt_shengli" : "ui_jt_shibai";

    /// <summary>Name and flag of the enemy, or question marks while there is none.</summary>
    public static void ShowEnemy(Label name, Sprite flag, VelkLegionWarLegionDetail? enemy)
    {
        name.Text = enemy == null ? VelkLegionWarTeamItem.Unknown : Legion(enemy.zone, enemy.legionName);
        if (enemy == null)
            VelkAtlasHelper.VelkBindSprite(flag, "atlas_legion", "ui_jt_touxiangkuang3");
        else
            VelkLegionFlag.Bind(flag, enemy.icon);
    }
}
