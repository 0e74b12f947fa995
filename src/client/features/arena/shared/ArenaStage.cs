using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Where a general stands on the arena's stage, how he is turned, and where his row lies below him.</summary>
internal readonly record struct StagePlace(float X, float Z, float Turn, float RowX, float Scale = 1, float Tilt = 0);

/// <summary>Another player's team on the stage of the arena, each general above a row that tells who he is.</summary>
internal static class ArenaStage
{
    public const float Top = 2.75f;

    private const int StandAni = 1;

    private static readonly Vector3 wings = new(-100, 0, 0);

    private static VelkUI3DHelper Stage => VelkUI3DHelper.instance;

    /// <summary>Rows beyond the layout are hidden.</summary>
    public static void ShowRows(List<VelkPVPOpponentWuJiangItem> rows, StagePlace[] layout, List<VelkPlayerWuJiangInfo> generals)
    {
        foreach (var (i, row) in rows.Index())
        {
            row.Object.ActiveSelf = i < layout.Length;
            if (i >= layout.Length)
                continue;
            row.Object.LocalPosition = new(layout[i].RowX, 0, 0);
            row.Object.Jump();
            row.VelkBindValue(generals[i]);
        }
    }

    /// <param name="isWanted">Asked when he has been loaded: another team may have been called meanwhile.</param>
    /// <param name="onArrived">He is in his place, and these are his actions.</param>
    public static void Call(
        VelkPlayerWuJiangInfo general,
        StagePlace place,
        Func<bool> isWanted,
        Action<SceneObject, string[]> onArrived
    )
    {
        string[] actions = [ResTableFullNameWrapper.GetItem("mainAni", general.wuJiangName, "stand")];
        Stage.DoLoad3DModel(
            general.wuJiangName,
            general.weaponHandType,
            general.weaponModelName,
            general.weaponAssistName,
            wings,
            new(place.Tilt, place.Turn, 0),
            new(place.Scale),
            ispermanent: false,
            actions,
            Stage.ActionAniAsset,
            Arrive,
            showShadow: true
        );

        void Arrive(SceneObject? model)
        {
            if (model == null || !isWanted())
            {
                Utils.Free(model);
                return;
            }
            Stage.LoadWuJiangFx(model, general.wuJiangName, general.star, "");
            Stage.SetPosition(model, new(place.X, Top, place.Z));
            onArrived(model, actions);
        }
    }

    /// <summary>Lets him stand about with the first of his actions.</summary>
    public static void Stand(SceneObject model, string[] actions) =>
        ModelWrapper.BindAni(model, StandAni, actions[0], FigureStage.Fade).Play(StandAni, randomStart: false, fade: false);
}
