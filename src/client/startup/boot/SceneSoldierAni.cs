using Banners.Engine;

namespace Banners.Client;

/// <summary>In a scene: lets the soldiers that stand in it move.</summary>
public sealed class SceneSoldierAni : Component
{
    public List<SceneSoldierAniRec> ssList = [];

    protected override void OnEnable() => CoreDelegate.playSceneSoldierAni?.Invoke(Object, ssList);
}

/// <summary>A scripted fight on a map.</summary>
public sealed record SceneIndex(string mapName, int specId)
{
    public override string ToString() => $"[SceneIndex] : mapName {mapName} specId {specId}";
}
