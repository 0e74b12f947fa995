/*
 * Carries the bonuses that titles give, as protobuf messages. An entry names a city and a country
 * and holds two titles, the present and the next; one reply lists such entries, and the reply to a
 * rise in title returns one entry with two lists of generals. The classes only hold data, so sums
 * and checks lie with the code that fills them. Both ends find a field by its tag, not its name:
 * renaming one leaves the bytes alone, renumbering one breaks the exchange.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A title and what it gives to all generals of the player.</summary>
[ProtoContract]
public class VelkWuJiangTeamAttribute
{
    [ProtoMember(1, IsRequired = true)] public int id;
    [ProtoMember(2, IsRequired = true)] public string name = "";
    [ProtoMember(3, IsRequired = true)] public int titleSid;
    /// <summary>
    /// From here to defBao the fields return in VelkZlzyAttribute, so a new bonus needs a field
    /// with the same unused tag in both classes. Titles with teamHp 50 and 30 make teamHp 80 there.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int teamPhyAtk;
    [ProtoMember(5, IsRequired = true)] public int teamMogAtk;
    [ProtoMember(6, IsRequired = true)] public int teamHp;
    [ProtoMember(7, IsRequired = true)] public int teamHit;
    [ProtoMember(8, IsRequired = true)] public int teamDodge;
    [ProtoMember(9, IsRequired = true)] public int teamCrit;
    [ProtoMember(10, IsRequired = true)] public int teamPhyAtkPercent;
    [ProtoMember(11, IsRequired = true)] public int teamMogAtkPercent;
    [ProtoMember(12, IsRequired = true)] public int teamHpPercent;
    /// <summary>
    /// Four pairs follow, atk on the odd tag and def on the even one after it; defBao at 21 has no
    /// partner, so code that walks in pairs must stop at defQun.
    /// </summary>
    [ProtoMember(13, IsRequired = true)] public int atkShu;
    [ProtoMember(14, IsRequired = true)] public int defShu;
    [ProtoMember(15, IsRequired = true)] public int atkWei;
    [ProtoMember(16, IsRequired = true)] public int defWei;
    [ProtoMember(17, IsRequired = true)] public int atkWu;
    [ProtoMember(18, IsRequired = true)] public int defWu;
    [ProtoMember(19, IsRequired = true)] public int atkQun;
    [ProtoMember(20, IsRequired = true)] public int defQun;
    [ProtoMember(21, IsRequired = true)] public int defBao;
}

[ProtoContract]
public class VelkWujiangTeamInfo
{
    [ProtoMember(1, IsRequired = true)] public int citySid;
    [ProtoMember(2, IsRequired = true)] public int countryId;
    /// <summary>
    /// Has no initial value, like the next title below, so test both for null before reading a
    /// bonus.
    /// </summary>
    [ProtoMember(3, IsRequired = true)] public VelkWuJiangTeamAttribute? wuJiangTeamAttribute;
    [ProtoMember(4, IsRequired = true)] public int currentJiangLing;
    [ProtoMember(5, IsRequired = true)] public int neddJiangLing;
    [ProtoMember(6, IsRequired = true)] public VelkWuJiangTeamAttribute? nextWuJiangTeamAttribute;
}

[ProtoContract]
public class VelkWujiangTeamInfoResp
{
    /// <summary>
    /// An empty list writes nothing, and the reader then keeps this initial one: no entries means
    /// an empty list, not null.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public List<VelkWujiangTeamInfo> WujiangTeamInfos = [];
}

/// <summary>The sum of all titles; the tags are those of a single title.</summary>
[ProtoContract]
public class VelkZlzyAttribute
{
    /// <summary>
    /// Tags 1 to 3 are left out because id, name and titleSid belong to one title and cannot be
    /// summed.
    /// </summary>
    [ProtoMember(4, IsRequired = true)] public int teamPhyAtk;
    [ProtoMember(5, IsRequired = true)] public int teamMogAtk;
    [ProtoMember(6, IsRequired = true)] public int teamHp;
    [ProtoMember(7, IsRequired = true)] public int teamHit;
    [ProtoMember(8, IsRequired = true)] public int teamDodge;
    [ProtoMember(9, IsRequired = true)] public int teamCrit;
    [ProtoMember(10, IsRequired = true)] public int teamPhyAtkPercent;
    [ProtoMember(11, IsRequired = true)] public int teamMogAtkPercent;
    [ProtoMember(12, IsRequired = true)] public int teamHpPercent;
    [ProtoMember(13, IsRequired = true)] public int atkShu;
    [ProtoMember(14, IsRequired = true)] public int defShu;
    [ProtoMember(15, IsRequired = true)] public int atkWei;
    [ProtoMember(16, IsRequired = true)] public int defWei;
    [ProtoMember(17, IsRequired = true)] public int atkWu;
    [ProtoMember(18, IsRequired = true)] public int defWu;
    [ProtoMember(19, IsRequired = true)] public int atkQun;
    [ProtoMember(20, IsRequired = true)] public int defQun;
    [ProtoMember(21, IsRequired = true)] public int defBao;
}

[ProtoContract]
public class VelkReqWujiangUpTitle
{
    /// <summary>
    /// The request carries nothing else, so the receiver has to work out the present title and the
    /// next from its own state.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public string wujiangName = "";
}

[ProtoContract]
public class VelkRespWujiangUpTitle
{
    [ProtoMember(1, IsRequired = true)] public bool success;
    /// <summary>
    /// Nothing here ties this to success, so test it for null by itself.
    /// </summary>
    [ProtoMember(2, IsRequired = true)] public VelkWujiangTeamInfo? wujiangTeamInfo;
    [ProtoMember(3, IsRequired = true)] public List<WuJiangBase> wujiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkWuJiang> wujiangdetial = [];
}
