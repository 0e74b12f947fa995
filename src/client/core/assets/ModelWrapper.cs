using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Puts together what the tables say about a unit: its model, materials, weapons and clips.</summary>
public static partial class ModelWrapper
{
    /// <summary>A unit's model on the layer of its camp. Its assets must be loaded: else a plain soldier takes its place.</summary>
    public static SceneObject CreateModel3D(string characterName, int camp)
    {
        string mod = ResTableFullNameWrapper.GetModFullName(characterName);
        var model = ObjectCache.instance.CreateObject(mod, true) ?? Models.StandIn();
        foreach (var (part, material) in Materials(mod))
        {
            var target = Utils.Find(model, name => name.Contains(part));
            if (target == null && part != "_all")
            {
                Log.Error($"model {mod} has no part {part}");
                continue;
            }
            target ??= model;
            target.Layer = LayerManager.GetBodyLayer(camp);
            MatBinder.Decorate(target, material, true);
        }
        return model;
    }

    /// <summary>Puts a weapon into a hand, to be looked at.</summary>
    public static WeaponBinder? EquipWeapon(SceneObject o, string wepFullName, bool isRightHand) =>
        Hand(o, isRightHand) is { } hand ? WeaponBinder.Decorate(hand, wepFullName, 0) : null;

    /// <summary>Puts a unit's weapon into a hand, in its size and with its effect.</summary>
    public static WeaponBinder? EquipWeapon(SceneObject o, WeaponData wepData, bool isRightHand, int camp, bool withColldier)
    {
        if (Hand(o, isRightHand) is not { } hand || WeaponBinder.Decorate(hand, wepData, camp, withColldier) is not { } binder)
            return null;
        FitWeapon(binder, wepData.weaponName);
        return binder;
    }

    /// <summary>Gives a weapon its size and starts its effect.</summary>
    public static void FitWeapon(WeaponBinder binder, string weaponName)
    {
        string Cell(string column) => ResTableFullNameWrapper.GetItem("equip_mod", weaponName, column);
        binder.Object.LocalScale = new(
            Utils.TryParse(Cell("scaleX"), 1f),
            Utils.TryParse(Cell("scaleY"), 1f),
            Utils.TryParse(Cell("scaleZ"), 1f)
        );
        if (QualityManager.WeaponFx && Cell("fxName") is not "" and var fx)
            FXManager.instance.PlayLocal(fx, binder.Object, () => !QualityManager.WeaponFx, null);
    }

    /// <summary>Gives a clip a number under which the model plays it.</summary>
    public static AnimationBehaviour BindAni(SceneObject o, int id, string actionName, float fadeLength) =>
        Bind(o, id, ResTableFullNameWrapper.AjustActionFullName(actionName), fadeLength, "");

    /// <summary>The same for what the unit's job does in a state, with its effect.</summary>
    public static AnimationBehaviour BindState(SceneObject o, int id, string characterName, string stateName, float fadeLength)
    {
        string job = JobOf(characterName);
        return Bind(
            o,
            id,
            ResTableFullNameWrapper.GetResFullNameFromStateTbl(job, stateName, ResType.Action),
            fadeLength,
            ResTableFullNameWrapper.GetResFullNameFromStateTbl(job, stateName, ResType.Fx)
        );
    }

    private static AnimationBehaviour Bind(SceneObject o, int id, string clip, float fadeLength, string fx)
    {
        var player = AnimationBehaviour.Decorate(o);
        player.BindAniAndFx(id, clip, fadeLength, fx, "");
        return player;
    }

    private static SceneObject? Hand(SceneObject o, bool isRightHand)
    {
        string name = isRightHand ? "PropR" : "PropL";
        var hand = Utils.Find(o, name);
        if (hand == null)
            Log.Error($"{o.Name} has no {name} to hold a weapon");
        return hand;
    }
}
