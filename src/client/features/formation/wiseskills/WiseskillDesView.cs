/*
 * Shows one shared tip about a wise skill for as long as its picture is pressed.
 * WiseskillItemPressHelper sits on the picture, keeps the skill and offset given to BindValue,
 * passes them to WiseskillDesView on press and releases the view afterwards. BindValue has to come
 * before the first press, since the helper starts without a skill.
 */
using System.Numerics;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Client;

/// <summary>Tells about a wise skill while a finger lies on its picture. All screens share it.</summary>
public sealed class WiseskillDesView : SingletonBehaviour<WiseskillDesView>
{
    private const int AboveWindow = 5;

    private VelkWiseSkillDescriptionPanel text = null!;

    protected override void Wake()
    {
        base.Wake();
        text = Object.Add<VelkWiseSkillDescriptionPanel>();
        Object.ActiveSelf = false;
    }

    public void Show(VelkWiseSkillData skill, SceneObject icon, Vector3 offset)
    {
        // Worked out at each showing, because the one tip serves windows of different depth.
        Get<Panel>()?.Depth = UIController.instance.CalcDepthOffset() + AboveWindow;
        text.VelkDoBindValue(skill);
        Object.Position = icon.Position;
        // Added after the icon's position is taken over; set before, it would be overwritten.
        Object.LocalPosition += offset;
        Object.Jump();
        Peek.Show(Object, true);
    }

    public void Release() => Peek.Show(Object, false);
}

/// <summary>Stands on the picture of a wise skill and shows its tip while it is pressed.</summary>
public sealed class WiseskillItemPressHelper : Component, IPressed
{
    private VelkWiseSkillData _wiseskillData = null!;
    private Vector3 _offset;

    protected override void Wake()
    {
        // The press area takes the picture's size as it is at this moment; an object without a
        // sprite gets none from here.
        if (Get<Sprite>() is { } picture)
            Object.GetOrAdd<HitArea>().Size = new(picture.Width, picture.Height);
    }

    public void BindValue(VelkWiseSkillData skill, Vector3 offset)
    {
        _wiseskillData = skill;
        _offset = offset;
    }

    public void OnPress(bool pressed)
    {
        if (pressed)
            WiseskillDesView.instance.Show(_wiseskillData, Object, _offset);
        else
            WiseskillDesView.instance.Release();
    }
}

/// <summary>Where each screen has room for the tip, seen from the skill's picture.</summary>
public static class VelkWiseskillDesPanelOffset
{
    /// <summary>
    /// Must stand before the offsets below: static fields are initialised in the order of the text,
    /// and offsets placed above these would copy zero vectors.
    /// </summary>
    private static readonly Vector3 above = new(0, 100, 0),
        below = new(0, -100, 0),
        left = new(-120, 50, 0);

    public static readonly Vector3 DontShow = Vector3.Zero,
        Friend = below,
        Hengsao = above,
        HubaoItem = above,
        HubaoSearch = above,
        LegionWar = below,
        Liezhuan = above,
        Pvp = below,
        Qunxiong = above,
        Tongtian = above,
        Xianren = above,
        PveXiaoguan = above,
        CrossPvpFormation = below,
        CrossPvpOpp = below,
        WangzheOpp = below,
        WangzheUI = below,
        MeleePvp = left,
        PlayerDetail = left,
        PvpDetail = left,
        LegionWarSetTeamItem = new(-70, 100, 0),
        LegionWarAssignTeamItem = new(0, -80, 0),
        BaZhenTu = above;
}
