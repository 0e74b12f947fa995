using System.IO.Compression;
using Banners.Messages;
using Microsoft.AspNetCore.Http;

namespace Banners.Server;

/// <summary>The update service: packs of newer resources, each a zip file that is named by its version and holds everything since the installed game.</summary>
public sealed class ResourcePacks(Realm realm) : IFeature
{
    private const int UpToDate = 0,
        Download = 2,
        UseFetched = 3;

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
        if (Newest() is not var (version, file) || version <= local)
            return new()
            {
                updateType = UpToDate,
                mainVersion = local.Major,
                subVersion = local.Minor,
                macroVersion = local.Build,
            };
        return new()
        {
            updateType = fetched == version ? UseFetched : Download,
            size = (int)new FileInfo(file).Length,
            url = Url(file),
            mainVersion = version.Major,
            subVersion = version.Minor,
            macroVersion = version.Build,
        };
    }

    /// <summary>The client asks again at once after an error, so this finds nothing rather than failing.</summary>
    private CheckDownloadBackResp CheckAhead(Session session, CheckDownloadBackReq request)
    {
        if (
            Newest() is not var (version, file)
            || version <= Version(request.majorVersion, request.subVersion, request.macroVersion)
        )
            return new();
        return new()
        {
            update = true,
            size = (int)new FileInfo(file).Length,
            url = Url(file),
            majorVersion = version.Major,
            subVersion = version.Minor,
            macroVersion = version.Build,
        };
    }

    /// <summary>The newest pack holds all that the others do, so the list is never longer than one.</summary>
    private CheckResourceResp ListFiles(Session session, CheckDownloadReq request)
    {
        if (
            Newest() is not var (version, file)
            || version <= Version(request.majorVersion, request.subVersion, request.macroVersion)
        )
            return new();
        int size = (int)new FileInfo(file).Length;
        return new()
        {
            majorVersion = version.Major,
            subVersion = version.Minor,
            macroVersion = version.Build,
            size = size,
            fileSize = size,
            count = 1,
            files = [new() { url = Url(file), fileName = Path.GetFileName(file) }],
        };
    }

    public async Task Send(HttpContext context)
    {
        string name = context.Request.Path.Value![1..];
        if (Packs().Select(p => p.File).FirstOrDefault(file => Path.GetFileName(file) == name) is { } pack)
            await context.Response.SendFileAsync(pack);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    }

    private string Url(string file) => realm.Url + Path.GetFileName(file);

    private static Version Version(int major, int minor, int build) =>
        new(Math.Max(0, major), Math.Max(0, minor), Math.Max(0, build));

    private (Version, string)? Newest() =>
        Packs().OrderByDescending(p => p.Version).Select(p => ((Version, string)?)(p.Version, p.File)).FirstOrDefault();

    private IEnumerable<(Version Version, string File)> Packs()
    {
        if (realm.Options.Packs is not { } folder || !Directory.Exists(folder))
            yield break;
        foreach (string file in Directory.EnumerateFiles(folder, "*.zip"))
            if (
                System.Version.TryParse(Path.GetFileNameWithoutExtension(file), out var version)
                && version.Build >= 0
                && !HoldsCode(file)
            )
                yield return (version, file);
    }

    /// <summary>The game runs no downloaded code, and would only ask for a restart.</summary>
    private static bool HoldsCode(string file)
    {
        try
        {
            using var zip = ZipFile.OpenRead(file);
            return zip.Entries.Any(entry => entry.FullName.EndsWith("code.txt", StringComparison.OrdinalIgnoreCase));
        }
        catch (Exception e) when (e is InvalidDataException or IOException)
        {
            return true;
        }
    }
}
