using Banners.Messages;

namespace Banners.Server;

/// <summary>The player's tasks ride along with replies, so that no handler has to think of them.</summary>
internal static class Envelope
{
    /// <summary>The list replaces the client's own. It comes with the whole state, and whenever it differs from the last one sent.</summary>
    public static VelkObjPackage<T> Around<T>(Call c, T reply)
    {
        if (!c.HasPlayer)
            return new() { obj = reply };
        List<VelkTaskContent> tasks = [.. c.Realm.Features.SelectMany(feature => feature.Tasks(c))];
        byte[] encoded = Wire.Encode(new DailyTaskInfo { tasks = tasks });
        if (reply is not VelkMainPBRespExt && encoded.AsSpan().SequenceEqual(c.Session.TasksSent))
            return new() { obj = reply };
        c.AfterCommit(() => c.Session.TasksSent = encoded);
        return new()
        {
            obj = reply,
            taskContents = tasks,
            finishTask = true,
        };
    }
}
