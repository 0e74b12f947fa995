// Keeps the place of the real one: whoever builds that deletes this file.
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>
/// Holds the values of player and server that the hooks of InitScene read at the moment of each
/// call, so a new VelkserverDbName counts at once.
/// </summary>
public sealed class VelkHttpWrapper : SingletonBehaviour<VelkHttpWrapper>
{
    /// <summary>
    /// Get-only: the object is made with the component, and others fill it in place.
    /// </summary>
    public VelkPlayerInfo VelkPlayerInfo { get; } = new();
    public string VelkserverDbName { get; set; } = "";
    public string VelkserverName { get; set; } = "";
    public string RegTime { get; set; } = "";
    public long VelkServerTime { get; set; }
    public bool useApplePay => false;
    public int VelkNextPassRewardLevelId { get; set; }
    public int VelkNextHardPassRewardLevelId { get; set; }
    public int VelkNextHellPassRewardLevelId { get; set; }

    public VelkWiseSkill VelkGetWiseSkill(string skillId) => new();

    public void VelkonPayBack(string result) { }
    public void VelkClear() { }
}
