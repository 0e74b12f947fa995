/*
 * Sends the requests of the stable, each through Fetch with a route, a small request object and
 * the caller's callback. None of these methods writes to a cache, so a window has to bring its own
 * view up to date from the reply. All but HorseConcise pass null as the error handler, so their
 * callers have no handler of their own for a failure.
 */
using Banners.Messages;

namespace Banners.Client;

// The stable is kept by whichever window shows it, so these replies go to their caller as they are.
public sealed partial class VelkHttpWrapper
{
    /// <summary>
    /// Sends the player's id along, while CheckHorse and CheckHorseSoul send an empty request.
    /// </summary>
    public void InitHorse(Action<VelkInitHorseResp> then) =>
        Fetch("initHorse", new ServerAccept { accStr = VelkPlayerInfo.playerId }, then, null);

    public void CheckHorse(Action<VelkCheckHorseResp> then) => Fetch("checkHorse", new ServerAccept(), then, null);

    public void CheckHorseSoul(Action<VelkCheckHorseSoulResp> then) => Fetch("checkHorseSoul", new ServerAccept(), then, null);

    public void HorseDetail(int horseId, Action<VelkHorseDetailPB> then) =>
        Fetch("horseDetail", new VelkHorseDetailReq { horseId = horseId }, then, null);

    /// <summary>
    /// Takes the name of a kind, not the id of a horse as HorseDetail and the decomposing methods
    /// do.
    /// </summary>
    public void CompoundHorse(string kind, Action<VelkHorseCompoundResp> then) =>
        Fetch("horseCompound", new VelkHorseCompoundReq { horseName = kind }, then, null);

    /// <summary>
    /// Shares request and reply types with DecomposeHorse, so only the route separates looking at
    /// the yield from giving the horse up. The compiler does not notice if the two are mixed up.
    /// </summary>
    public void PreviewDecomposeHorse(int horseId, Action<VelkHorseDecomposeResp> then) =>
        Fetch("horseDecomposeReward", new VelkHorseDecomposeReq { horseId = horseId }, then, null);

    public void DecomposeHorse(int horseId, Action<VelkHorseDecomposeResp> then) =>
        Fetch("horseDecompose", new VelkHorseDecomposeReq { horseId = horseId }, then, null);

    /// <summary>
    /// Horses are picked by colour and not by id, so the window cannot spare a single one through
    /// this call.
    /// </summary>
    public void DecomposeHorses(List<int> colours, Action<VelkBatchHorseDecomposeResp> then) =>
        Fetch("horseDecomposeBatch", new VelkBatchHorseDecomposeReq { horseType = colours }, then, null);

    public void EquipHorse(string general, int horseId, Action<VelkEquipHorseResp> then) =>
        Fetch("equipHorse", new VelkEquipHorseReq { wuJiang = general, horseId = horseId }, then, null);

    /// <summary>
    /// Sends the same request as EquipHorse but has a route and a reply type of its own, so the two
    /// cannot share a callback.
    /// </summary>
    public void ChangeHorse(string general, int horseId, Action<VelkChangeHorseResp> then) =>
        Fetch("changeHorse", new VelkEquipHorseReq { wuJiang = general, horseId = horseId }, then, null);

    /// <summary>
    /// Names only the general; the server has to find the horse by its rider.
    /// </summary>
    public void UnloadHorse(string general, Action<VelkUnloadHorseResp> then) =>
        Fetch("unloadHorse", new VelkUnloadHorseReq { wuJiang = general }, then, null);

    public void EatFodder(string general, string fodder, Action<VelkEatFodderResp> then) =>
        Fetch("eatFodder", new VelkEatFodderReq { wuJiang = general, fodderName = fodder }, then, null);

    /// <summary>
    /// No fodder is named, unlike in EatFodder. toCap travels as isLevelUpMax.
    /// </summary>
    public void AutoEatFodder(string general, bool toCap, Action<VelkAutoEatFodderResp> then) =>
        Fetch("autoEatFodder", new VelkAutoEatFodderReq { wuJiang = general, isLevelUpMax = toCap }, then, null);

    public void HorseBreakup(string general, Action<VelkHorseBreakupResp> then) =>
        Fetch("horseBreakup", new VelkHorseBreakupReq { wuJiang = general }, then, null);

    /// <summary>
    /// The only request here with an error handler, so its caller can react when no reply comes.
    /// </summary>
    public void HorseConcise(string general, Action<VelkHorseConciseResp> then, Action? onError) =>
        Fetch("horseConcise", new VelkHorseConciseReq { wuJiang = general }, then, onError);

    /// <summary>
    /// Sends none of the values to be kept, only the general, so the server must already know what
    /// HorseConcise produced.
    /// </summary>
    public void SaveConcise(string general, Action<SaveConciseResp> then) =>
        Fetch("saveConcise", new SaveConciseReq { wuJiang = general }, then, null);
}
