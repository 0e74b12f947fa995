using Banners.Engine;

namespace Banners.Client;

// Further lists that a window or cell is filled with when it is loaded, beside those of the kit.

public sealed class OnClickContainer : Component
{
    public List<OnClickWrapper> onClickWrappers = [];
}

public sealed class UIPageTableContainer : Component
{
    public List<UIPageTable> pageTables = [];
}

public sealed class UIPageItemContainer : Component
{
    public List<UIPageItem> pageItems = [];
}

public sealed class ButtonListContainer : Component
{
    public List<ButtonList> buttonLists = [];
}
