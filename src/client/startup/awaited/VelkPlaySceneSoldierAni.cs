// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

public static class VelkPlaySceneSoldierAni
{
    public static void VelkPlay(SceneObject scene, List<SceneSoldierAniRec> soldiers) { }
}
