/*
 * Shows one text of the carnival: Show stores the record and opens the page, and LoadValue writes
 * its description into the label found in Wake.
 */
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>The page that only tells something.</summary>
public sealed class BulletinBoardUIManager : JiaNianHuaUIBase<BulletinBoardUIManager>
{
    /// <summary>
    /// Static, so that Show can set it before Open, ahead of any LoadValue.
    /// </summary>
    private static SixthActivity contentData = new();

    private Label content = null!;

    public static void Show(
        SceneObject parent,
        SceneObject? obj,
        Action? update,
        Action<SceneObject> cacheObj,
        SixthActivity data
    )
    {
        contentData = data;
        Open(parent, obj, update, cacheObj, "ui_win_BulletinBoard");
    }

    protected override void Wake()
    {
        base.Wake();
        content = Labels[0];
    }

    public override void LoadValue()
    {
        base.LoadValue();
        content.Text = contentData.activityDescption;
    }
}
