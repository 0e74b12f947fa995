/*
 * Asks whether a client needs an update and answers with what to fetch. There are two questions,
 * each with its own reply: one sends two version triples, the other a single one. A further reply
 * lists separate files to download. Comparing versions and choosing the pack is left to the code
 * that uses these messages.
 */
using ProtoBuf;

namespace Banners.Messages;

[ProtoContract]
public class CheckDownloadReq
{
    /// <summary>
    /// Two triples travel together, the plain one in tags 1 to 3 and the back one in 4 to 6; keep
    /// them apart when comparing.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int majorVersion;
    [ProtoMember(2, IsRequired = true)] public int subVersion;
    [ProtoMember(3, IsRequired = true)] public int macroVersion;
    [ProtoMember(4, IsRequired = true)] public int backMajorVersion;
    [ProtoMember(5, IsRequired = true)] public int backSubVersion;
    [ProtoMember(6, IsRequired = true)] public int backMacroVersion;

    /// <summary>Of the client, as <see cref="BuildMark"/> has it; the first games don't tell it.</summary>
    [ProtoMember(7, IsRequired = true)] public string build = "";
}

[ProtoContract]
public class CheckDownloadResp
{
    /// <summary>
    /// A number here, where CheckDownloadBackResp has a yes or no under the same tag; tags 2 to 6
    /// carry the same kinds of value in both replies.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public int updateType;
    [ProtoMember(2, IsRequired = true)] public int size;
    [ProtoMember(3, IsRequired = true)] public int mainVersion;
    [ProtoMember(4, IsRequired = true)] public int subVersion;
    [ProtoMember(5, IsRequired = true)] public int macroVersion;
    [ProtoMember(6, IsRequired = true)] public string url = "";
}

[ProtoContract]
public class CheckDownloadBackReq
{
    [ProtoMember(1, IsRequired = true)] public int majorVersion;
    [ProtoMember(2, IsRequired = true)] public int subVersion;
    [ProtoMember(3, IsRequired = true)] public int macroVersion;
    /// <summary>
    /// Stays empty when a client does not send it, which is also what BuildMark.In returns for a
    /// folder without a mark.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public string build = "";
}

[ProtoContract]
public class CheckDownloadBackResp
{
    [ProtoMember(1, IsRequired = true)] public bool update;
    /// <summary>
    /// An int, so it cannot go beyond 2,147,483,647.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public int size;
    [ProtoMember(3, IsRequired = true)] public int majorVersion;
    [ProtoMember(4, IsRequired = true)] public int subVersion;
    [ProtoMember(5, IsRequired = true)] public int macroVersion;
    [ProtoMember(6, IsRequired = true)] public string url = "";
}

[ProtoContract]
public class CheckResourceResp
{
    [ProtoMember(1, IsRequired = true)] public int majorVersion;
    [ProtoMember(2, IsRequired = true)] public int subVersion;
    [ProtoMember(3, IsRequired = true)] public int macroVersion;
    [ProtoMember(4, IsRequired = true)] public int size;
    [ProtoMember(5, IsRequired = true)] public int fileSize;
    /// <summary>
    /// Sent beside the list and not derived from it: whoever fills files must set this too.
    /// </summary>
    [ProtoMember(6, IsRequired = true)] public int count;
    [ProtoMember(7, IsRequired = true)] public List<DownloadFileItem> files = [];
}

[ProtoContract]
public class DownloadFileItem
{
    /// <summary>
    /// Address and name are separate fields, so neither has to be worked out from the other.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string url = "";
    [ProtoMember(2, IsRequired = true)] public string fileName = "";
}
