using Banners.Engine;

namespace Banners.Client;

/// <summary>The layers of the game, and those of the two camps: 0 is the player's, any other the enemy's.</summary>
public static class LayerManager
{
    public static readonly int Body = Layers.Number("Body");
    public static readonly int Body1 = Layers.Number("Body1");
    public static readonly int Weapon = Layers.Number("Weapon");
    public static readonly int Weapon1 = Layers.Number("Weapon1");

    /// <summary>What weapons strike.</summary>
    public static readonly int SBody = Layers.Number("SBody");
    public static readonly int SBody1 = Layers.Number("SBody1");
    public static readonly int Default = Layers.Number("Default");

    /// <summary>Windows behind the models that they show.</summary>
    public static readonly int After3DUILayer = Layers.Number("UILayer");

    /// <summary>Windows in front of 3D content.</summary>
    public static readonly int Before3DUILayer = Layers.Number("BeforeUILayer");
    public static readonly int Dialog3DLayer = Layers.Number("Dialog3D");

    /// <summary>No camera sees it.</summary>
    public static readonly int NoShow = Layers.Number("NoShow");
    public static readonly int UI3DFxLayer = Layers.Number("UI3DFX");
    public static readonly int MainScene = Layers.Number("MainScene");
    public static readonly int occlusion = Layers.Number("Occlusion");
    public static readonly int VideoLayer = Layers.Number("Video");
    public static readonly int mainBackground = Layers.Number("mainBackground");
    public static readonly int WuJiangLayer = Layers.Number("WuJiang");

    public static int GetBodyLayer(int camp) => camp == 0 ? Body : Body1;

    public static int GetWeaponLayer(int camp) => camp == 0 ? Weapon : Weapon1;

    public static int GetSBodyLayer(int camp) => camp == 0 ? SBody : SBody1;

    public static int GetWeaponLayerBy(int bodyLayer) => bodyLayer == Body ? Weapon : Weapon1;

    /// <summary>A weapon strikes the other camp only.</summary>
    public static bool WeaponHitBody(int weaponLayer, int bodyLayer) =>
        weaponLayer == Weapon && bodyLayer == SBody1 || weaponLayer == Weapon1 && bodyLayer == SBody;

    public static bool FriendCollideFriend(int body1Layer, int body2Layer) =>
        body1Layer == body2Layer && (body1Layer == Body || body1Layer == Body1);

    public static int GetLayerMask(int layer) => 1 << layer;

    /// <summary>All layers when none is given.</summary>
    public static int GetAllLayerMask(params int[] layers) =>
        layers.Length == 0 ? -1 : layers.Aggregate(0, (mask, layer) => mask | GetLayerMask(layer));
}
