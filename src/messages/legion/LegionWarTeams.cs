/*
 * Carries the teams for a legion war between client and server as protobuf-net messages. A change
 * request lists the player's teams by position, and the reply brings a status, the teams of the
 * player and the members, and the legion's detail. The number in each ProtoMember identifies the
 * field in the data, so renaming a field changes nothing there, while renumbering it breaks the
 * exchange with the other end.
 */
using ProtoBuf;

namespace Banners.Messages;

/// <summary>A team of the player; position 0 is none.</summary>
[ProtoContract]
public class VelkLegionWarFormation
{
    [ProtoMember(1, IsRequired = true)] public int pos;
    [ProtoMember(2, IsRequired = true)] public VelkFormation formation = new();

    /// <summary>Both share the formation from then on.</summary>
    public void CopyFrom(VelkLegionWarFormation source)
    {
        // A null source throws here, before either field has changed.
        pos = source.pos;
        // Copies the reference: a later change inside source.formation shows here too, while
        // giving source a new formation object leaves this one with the old.
        formation = source.formation;
    }
}

[ProtoContract]
public class VelkLegionWarWuJiangBase
{
    [ProtoMember(1, IsRequired = true)] public string name = "";
    [ProtoMember(2, IsRequired = true)] public int star;
    [ProtoMember(3, IsRequired = true)] public int breakLevel;
    [ProtoMember(4, IsRequired = true)] public int level;
    [ProtoMember(5, IsRequired = true)] public int fight;
}

[ProtoContract]
public class VelkLegionWarMemberFormation
{
    [ProtoMember(1, IsRequired = true)] public string nickName = "";
    [ProtoMember(2, IsRequired = true)] public int pos;
    [ProtoMember(3, IsRequired = true)] public List<VelkLegionWarWuJiangBase> wuJiangs = [];
    [ProtoMember(4, IsRequired = true)] public List<VelkWiseSkillData> wiseskillDatas = [];
}

[ProtoContract]
public class VelkLegionWarAllFormation
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionWarFormation> myformations = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkLegionWarMemberFormation> allMemberFormations = [];
}

[ProtoContract]
public class VelkLegionWarAllTeam
{
    [ProtoMember(1, IsRequired = true)] public List<VelkLegionWarTeam> myTeams = [];
    [ProtoMember(2, IsRequired = true)] public List<VelkLegionWarTeam> enemyTeams = [];
}

/// <summary>Always carries every team of the player.</summary>
[ProtoContract]
public class VelkLegionWarChangeFormationReq
{
    [ProtoMember(1, IsRequired = true)] public int legionId;
    [ProtoMember(2, IsRequired = true)] public List<VelkLegionWarFormation> formations = [];
}

[ProtoContract]
public class VelkLegionWarChangeFormationResp
{
    /// <summary>
    /// Null when the reply holds no teams, since protobuf-net leaves a null member out even with
    /// IsRequired. myLegionDetail starts as an object instead.
    /// </summary>
    [ProtoMember(1, IsRequired = true)] public VelkLegionWarAllFormation? allFormation;
    [ProtoMember(2, IsRequired = true)] public VelkLegionWarLegionDetail myLegionDetail = new();
    [ProtoMember(3, IsRequired = true)] public int status;
}

public static class VelkLegionWarChangeFormationStatus
{
    public const int Success = 0;
    public const int WrongDate = 1;
}
