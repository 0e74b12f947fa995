using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// A panel that lies in the file of the hall itself, on an element of its own. The hall tells it whom it shows. It answers for its
/// controls, and lets the hall know when it has changed him.
/// </summary>
public abstract class HallPanel : GeneralPanel
{
    protected static VelkSysInfo Limits => Session.VelkSysInfo;

    protected wujiangdetailVelkUIManager Hall => Object.GetAbove<wujiangdetailVelkUIManager>()!;

    protected override void Wake()
    {
        TakeFields();
        Hall.panels.Add(this);
    }

    public virtual void Open()
    {
        Object.ActiveSelf = true;
        Refresh();
    }
}
