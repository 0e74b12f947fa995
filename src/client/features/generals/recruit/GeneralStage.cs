using Banners.Engine;

namespace Banners.Client;

/// <summary>A screen that presents one general in person, through a camera of its own.</summary>
public abstract class GeneralStage : UIManager
{
    public SceneObject? cfwCam => Figure.Camera;

    public SceneObject? obj => Figure.Model;

    protected FigureStage Figure => field ??= new(this);

    protected static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    protected override void Wake()
    {
        TakeFields();
        base.Wake();
    }

    public override void VelkDeActive() => Figure.Close();

    /// <summary>Lets the player turn him round.</summary>
    protected void LetSpin(SceneObject model)
    {
        cfwCam?.GetOrAdd<EventCamera>().Mask = cfwCam.Get<Camera>()!.Mask;
        VelkSpinWithMouse.Let(model);
    }
}
