// Keeps the place of the real one: whoever builds it deletes this, and the empty template "horseTab".
using Banners.Engine;

namespace Banners.Client;

public sealed partial class wujiangdetailVelkUIManager
{
    public void OnHorseBtnVelkClick(SceneObject sender) => Hint(Local("featureNotOpenYet"));
}
