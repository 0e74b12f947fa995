using System.IO.Compression;
using Banners.Messages;
using Microsoft.AspNetCore.Http;

namespace Banners.Server;

/// <summary>
/// The update service. A pack is a zip file that is named by its version and holds everything since the installed game; one that is named
/// by two, such as 1.0.2-1.0.3, holds what is new since the first. Those in the folder "next" are only fetched ahead.
/// </summary>
public sealed class ResourcePacks(Realm realm) : IFeature
{
    private const int UpToDate = 0,
        Store = 1,
        Download = 2,
        UseFetched = 3,
        UseFetchedAndDownload = 4;

    /// <param name="Since">Null when it holds everything.</param>
    /// <param name="Build">The game that it was made from; null when it is of no use to any.</param>
    private sealed record Pack(string File, Version? Since, Version To, string? Build)
    {
        public int Size => (int)new FileInfo(File).Length;
    }

    /// <summary>Each is told of once.</summary>
    private readonly HashSet<string> _inspected = [];

    public void Map(Router router)
    {
        router.MapOpen<CheckDownloadReq, CheckDownloadResp>("update/checkDownload", Check);
        router.MapOpen<CheckDownloadBackReq, CheckDownloadBackResp>("update/checkDownloadBack", CheckAhead);
        router.MapOpen<CheckDownloadReq, CheckResourceResp>("update/checkResource", ListFiles);
    }

    private CheckDownloadResp Check(Session session, CheckDownloadReq request)
    {
        var local = Version(request.majorVersion, request.subVersion, request.macroVersion);
        var fetched = Version(request.backMajorVersion, request.backSubVersion, request.backMacroVersion);
        bool hasOurGame = Fits(request.build);
        var packs = hasOurGame ? InForce().ToList() : [];
        bool usesFetched = fetched > local && packs.Exists(p => p.To == fetched);
        var before = usesFetched ? fetched : local;
        var pack = Best(packs, before);
        var after = pack?.To ?? before;
        var reply = new CheckDownloadResp
        {
            mainVersion = after.Major,
            subVersion = after.Minor,
            macroVersion = after.Build,
        };
        // Our own game is as new as can be, whatever its version is called.
        if (!hasOurGame && after < realm.Options.LeastVersion)
            (reply.updateType, reply.url) = (Store, realm.Options.Store);
        else if (pack == null)
            reply.updateType = usesFetched ? UseFetched : UpToDate;
        else
        {
            reply.updateType = usesFetched && pack.Since != null ? UseFetchedAndDownload : Download;
            (reply.size, reply.url) = (pack.Size, Url(pack));
        }
        return reply;
    }

    /// <summary>The client asks again at once after an error, so this finds nothing rather than failing.</summary>
    private CheckDownloadBackResp CheckAhead(Session session, CheckDownloadBackReq request)
    {
        var version = Version(request.majorVersion, request.subVersion, request.macroVersion);
        if (!Fits(request.build) || Best(All(), version) is not { } pack)
            return new();
        return new()
        {
            update = true,
            size = pack.Size,
            url = Url(pack),
            majorVersion = pack.To.Major,
            subVersion = pack.To.Minor,
            macroVersion = pack.To.Build,
        };
    }

    /// <summary>One pack brings all that there is, so the list is never longer.</summary>
    private CheckResourceResp ListFiles(Session session, CheckDownloadReq request)
    {
        var version = Version(request.majorVersion, request.subVersion, request.macroVersion);
        if (!Fits(request.build) || Best(InForce(), version) is not { } pack)
            return new();
        return new()
        {
            majorVersion = pack.To.Major,
            subVersion = pack.To.Minor,
            macroVersion = pack.To.Build,
            size = pack.Size,
            fileSize = pack.Size,
            count = 1,
            files = [new() { url = Url(pack), fileName = Path.GetFileName(pack.File) }],
        };
    }

    public async Task Send(HttpContext context)
    {
        string name = context.Request.Path.Value![1..];
        if (All().FirstOrDefault(pack => Path.GetFileName(pack.File) == name) is { } pack)
        {
            // Without it nobody could show how much has come.
            context.Response.ContentLength = pack.Size;
            await context.Response.SendFileAsync(pack.File);
        }
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    private string Url(Pack pack) => realm.Url + Path.GetFileName(pack.File);

    private static Version Version(int major, int minor, int build) =>
        new(Math.Max(0, major), Math.Max(0, minor), Math.Max(0, build));

    /// <summary>Brings a client of that version furthest, with the least to download; null when nothing is new for it.</summary>
    private static Pack? Best(IEnumerable<Pack> packs, Version version) =>
        packs
            .Where(p => p.To > version && (p.Since == null || p.Since == version))
            .OrderByDescending(p => p.To)
            .ThenBy(p => p.Size)
            .FirstOrDefault();

    /// <summary>Says so when the newest pack has to be made anew.</summary>
    public void Inspect() => _ = InForce();

    private IEnumerable<Pack> InForce()
    {
        var packs = In(realm.Options.Packs);
        if (packs.MaxBy(pack => pack.To) is { Build: not null } newest)
            Inspect(newest);
        return packs.Where(pack => Fits(pack.Build));
    }

    private IEnumerable<Pack> All() =>
        realm.Options.Packs is { } folder
            ? InForce().Concat(In(Path.Combine(folder, "next")).Where(pack => Fits(pack.Build)))
            : [];

    /// <summary>With one for another game, players would miss texts that theirs asks for.</summary>
    private bool Fits(string? build) => build == realm.Rules.Data.Build;

    private static List<Pack> In(string? folder)
    {
        if (!Directory.Exists(folder))
            return [];
        var packs = new List<Pack>();
        foreach (string file in Directory.EnumerateFiles(folder, "*.zip"))
        {
            string[] names = Path.GetFileNameWithoutExtension(file).Split('-');
            var versions = names
                .Select(name => System.Version.TryParse(name, out var v) && v is { Build: >= 0, Revision: < 0 } ? v : null)
                .ToList();
            if (versions.Count <= 2 && !versions.Contains(null))
                packs.Add(new(file, versions.Count == 2 ? versions[0] : null, versions[^1]!, BuildOf(file)));
        }
        return packs;
    }

    /// <summary>Null for one that is still being written, or that holds code: the game runs none, and would only ask for a restart.</summary>
    private static string? BuildOf(string file)
    {
        try
        {
            using var zip = ZipFile.OpenRead(file);
            bool hasCode = zip.Entries.Any(entry => entry.FullName.EndsWith("code.txt", StringComparison.OrdinalIgnoreCase));
            return hasCode ? null : BuildMark.In(zip);
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            return null;
        }
    }

    private void Inspect(Pack pack)
    {
        lock (_inspected)
            if (!_inspected.Add(pack.File))
                return;
        var options = realm.Options;
        if (!Fits(pack.Build))
            options.Log(
                options.Say(
                    $"更新包 {pack.File} 不是用本版本的游戏制作的，因此不会发放。请重新制作，并使用更高的版本号。",
                    $"The pack {pack.File} was not made from this version of the game, so nobody gets it. "
                        + "Make it anew, with a higher number."
                )
            );
        else if (options.Data == null && !IsOf(Path.Combine(options.Content, GameContent.ForClients), pack.File))
            options.Log(
                options.Say(
                    $"更新包 {pack.File} 中没有最新的文字和数据表。请重新制作，并使用更高的版本号，朋友们才能得到。",
                    $"The pack {pack.File} does not hold the latest texts and tables. "
                        + "Make it anew, with a higher number, so that your friends get them."
                )
            );
    }

    /// <summary>All that the pack holds can be read, and is as it lies in the folder.</summary>
    private static bool IsOf(string folder, string pack)
    {
        try
        {
            using var zip = ZipFile.OpenRead(pack);
            foreach (var entry in zip.Entries.Where(entry => entry.Name != ""))
            {
                using var packed = new MemoryStream();
                using (var content = entry.Open())
                    content.CopyTo(packed);
                if (!packed.ToArray().AsSpan().SequenceEqual(File.ReadAllBytes(Path.Combine(folder, entry.FullName))))
                    return false;
            }
            return true;
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            return false;
        }
    }
}
