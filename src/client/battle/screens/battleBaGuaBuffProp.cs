/*
 * Fills a buff's name, title, text and picture from its table row, and passes presses on to
 * HeldDetail unless isNull is set.
 */
using System.Globalization;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>A trigram's blessing at the edge of a fight; it tells what it does while it is pressed.</summary>
public sealed class battleBaGuaBuffProp : HeldDetail
{
    private const string Table = "yybagua";

    private Label name = null!,
        attributeName = null!,
        attributeDes = null!;
    private Sprite sprite = null!;

    public bool isNull;

    protected override void Wake()
    {
        name = Labels[0];
        attributeName = Labels[1];
        attributeDes = Labels[2];
        sprite = Sprites[0];
        detailPanel = Panels[0];
        detailPanel.Object.ActiveSelf = false;
    }

    public void VelkBindValue(RandomAttribute buff)
    {
        // The row is found by the buff's id, written the same way in every culture.
        string Cell(string column) =>
            ResTableFullNameWrapper.GetItem(Table, buff.id.ToString(CultureInfo.InvariantCulture), column);
        name.Text = Cell("name");
        // The content cell is a format string whose {0} becomes the buff's attribute: "Attack
        // +{0}" with 5 reads "Attack +5".
        attributeDes.Text = string.Format(Cell("content"), buff.attribute);
        attributeName.Text = Cell("title");
        sprite.Name = Cell("sprite");
    }

    public override void OnPress(bool isDown)
    {
        if (!isNull)
            base.OnPress(isDown);
    }
}
