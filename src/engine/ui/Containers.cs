namespace Banners.Engine;

// Lists that a window or cell is filled with when it is loaded. Screens take their widgets from them by
// position. An entry may be null: the position exists and nothing stands there.

public sealed class UILabelContainer : Component
{
    public List<Label> labels = [];
}

public sealed class UISpriteContainer : Component
{
    public List<Sprite> sprites = [];
}

public sealed class SceneObjectContainer : Component
{
    public List<SceneObject> pars = [];
}

public sealed class UIButtonContainer : Component
{
    public List<Button> buttons = [];
}

public sealed class UIPanelContainer : Component
{
    public List<Panel> panels = [];
}

public sealed class UISliderContainer : Component
{
    public List<Slider> sliders = [];
}

public sealed class UITextureContainer : Component
{
    public List<Picture> textures = [];
}

public sealed class UIInputContainer : Component
{
    public List<TextInput> inputs = [];
}

public sealed class UIGridContainer : Component
{
    public List<Grid> grids = [];
}
