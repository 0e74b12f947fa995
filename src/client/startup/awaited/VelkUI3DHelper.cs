// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public sealed class VelkUI3DHelper : SingletonBehaviour<VelkUI3DHelper>
{
    public void LoadWeaponFx(SceneObject obj, string weaponName, string groupName, bool isPermanent) { }
    public void LoadWuJiangFx(SceneObject obj, string name, int star, string groupName) { }
}
