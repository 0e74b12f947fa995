/*
 * Exercises the helpers that turn names from the resource tables into icons, models, weapons,
 * effects and shadows, along with the settings sent by the server and the layer rules. The
 * constructor opens the asset source and adds the components that the helpers reach through static
 * instances, such as ObjectCache.instance. Tests that need models or effects first collect
 * resource names, then load them with CacheAssets and only then create objects. Dispose clears the
 * assets and the game data, so each test loads what it needs.
 */
using Banners.Client;
using Banners.Client.LocalUtils;
using Banners.Engine;
using Banners.Messages;

namespace Banners.Tests.Core;

public sealed class GameArtTests : IDisposable
{
    private readonly GameData data = new();

    public GameArtTests()
    {
        AssetSource.Open();
        // The components must exist before a test runs, because the code under test finds them
        // through their static instance and is not handed them.
        new SceneObject("start").Add<ObjectCache>();
        new SceneObject("icons").Add<AtlasManager>();
        var game = new SceneObject("game");
        game.Add<MsgCenter>();
        game.Add<HttpBehaviour>();
        game.Add<VelkHttpWrapper>();
    }

    public void Dispose()
    {
        Assets.Clear();
        data.Dispose();
    }

    /// <summary>
    /// The prefixes soul_, jiangling_ and chip_ are not part of the table key: soul_wujiang_zhaoyun
    /// and jiangling_wujiang_zhaoyun both lead to the row wujiang_zhaoyun. The table also decides
    /// which column holds the icon.
    /// </summary>
    [Theory]
    [InlineData("soul_wujiang_zhaoyun", "actor", "wujiang_zhaoyun", "headFullName")]
    [InlineData("jiangling_wujiang_zhaoyun", "actor", "wujiang_zhaoyun", "headFullName")]
    [InlineData("chip_horse_chitu", "horse", "horse_chitu", "icon")]
    [InlineData("horse_chitu", "horse", "horse_chitu", "icon")]
    [InlineData("money_gold", "item", "money_gold", "logo")]
    public void A_thing_shows_the_icon_that_its_name_leads_to(string thing, string table, string key, string column)
    {
        var sprite = new SceneObject("icon").Add<Sprite>();
        VelkAtlasHelper.VelkBindDropSprite(sprite, thing, true);
        // Without this check, a lookup that fails on both sides would compare two empty names and
        // pass.
        Assert.NotEqual("", sprite.Name);
        Assert.Equal(ResTableFullNameWrapper.GetItem(table, key, column), sprite.Name);
        // The sprite still shows the icon from above, so this also proves that an unknown thing
        // clears it and leaves no stale picture.
        VelkAtlasHelper.VelkBindDropSprite(sprite, "item_that_nobody_knows");
        Assert.Equal(("", ""), (sprite.Atlas, sprite.Name));
    }

    [Fact]
    public void Everything_that_a_general_needs_is_listed_once()
    {
        // The list is shared by both passes; the second finds all its names there already and must
        // add none.
        var list = new List<string>();
        for (int i = 0; i < 2; i++)
            ModelWrapper.PrepareResOfModel("wujiang_zhaoyun", list, true);
        Assert.Equal(list.Distinct(), list);
        Assert.Equal(["mod_job80_zhaoyun", "mat_job80_zhaoyun_all"], list[..2]);
        Assert.Contains(ResTableFullNameWrapper.GetResFullNameFromStateTbl("job80", "stand", ResType.Action), list);
        var machine = new List<string>();
        // The actor is looked up by its job, so the test does not depend on the name of a
        // particular row.
        string battering =
            ResTableContainer
                .GetTable("actor")!
                .GetCol("name")!
                .FirstOrDefault(a => ResTableFullNameWrapper.GetItem("actor", a, "job") == "job60")
            ?? "";
        ModelWrapper.PrepareResOfModel(battering, machine, true);
        Assert.Contains("fx_scene_zc_new_shashi_hit", machine);
    }

    [Fact]
    public void Special_effects_are_made_ahead_and_end_when_their_particles_have_died()
    {
        var names = new List<string>();
        SpecialFX.AddToList(names);
        // Loading comes before Warmup, since pooled objects can only be made from assets that the
        // cache already holds.
        ObjectCache.instance.CacheAssets(false, "battle", null, null, names);
        SpecialFX.Warmup();
        Assert.Equal(20, World.Roots.Count(o => o.Name == SpecialFX.sf_name[SpecialFX.sf_deadSoul]));
        var manager = new SceneObject("effects").Add<FXManager>();
        bool ended = false;
        var fx = manager.PlayWorld(SpecialFX.sf_name[SpecialFX.sf_teleport], default, null, () => ended = true)!;
        // An effect without particles would last until somebody ended it, so the check at the end
        // only means something if there are some.
        Assert.NotEmpty(fx.GetBelow<Particles>());
        World.Frame();
        Assert.False(ended);
        // The limit of 300 frames turns an effect that never ends into a failed test instead of an
        // endless loop.
        for (int i = 0; i < 300 && !ended; i++)
            World.Frame();
        Assert.True(ended);
    }

    [Fact]
    public void A_general_stands_there_in_his_clothes_with_his_weapon_in_hand()
    {
        var names = new List<string>();
        string weapon = ResTableContainer.GetTable("equip_mod")!.GetCol("weapon")![0];
        ModelWrapper.PrepareResOfModel("wujiang_zhaoyun", names, true);
        ModelWrapper.PrepareResOfEquip(weapon, names);
        // If the model were not loaded here, CreateModel3D would quietly build the plain soldier
        // and the checks on the skin would fail.
        ObjectCache.instance.CacheAssets(false, "a", null, null, names);
        var model = ModelWrapper.CreateModel3D("wujiang_zhaoyun", 1);
        var skin = Utils.Find(model, name => name.Contains("_all"))!;
        // Camp 1, the second argument of CreateModel3D, puts the skin on layer Body1.
        Assert.Equal(LayerManager.Body1, skin.Layer);
        Assert.Equal("mat_job80_zhaoyun_all", skin.Get<Renderer>()!.Shared!.Name);
        var held = ModelWrapper.EquipWeapon(model, weapon, isRightHand: true)!;
        Assert.Equal("PropR", held.Object.Parent!.Name);
        var player = ModelWrapper.BindState(model, 4, "wujiang_zhaoyun", "stand", 0.2f);
        player.Play(4, false, false);
        // The weapon hangs below the hand, so a change of its position shows that the animation
        // really moves the skeleton.
        var hand = held.Object.Position;
        for (int i = 0; i < 10; i++)
            World.Frame();
        Assert.NotEqual(hand, held.Object.Position);
        ObjectCache.instance.Recycle(model);
        // Recycling the model must take the weapon away with it, or the next user of the pooled
        // model would find it in the hand.
        Assert.False(held.Object.Exists);
    }

    [Fact]
    public void A_plain_soldier_takes_the_place_of_a_model_that_is_missing()
    {
        // Nothing has been loaded into the cache, which is what makes CreateModel3D fall back on
        // the soldier.
        var model = ModelWrapper.CreateModel3D("wujiang_zhaoyun", 1);
        // The substitute needs the same part names as a real model, because weapons are hung on
        // parts that are looked up by name.
        Assert.All((string[])["PropL", "PropR", "Bip Spine1", "Bip Head"], part => Assert.NotNull(Utils.Find(model, part)));
        Assert.Equal(LayerManager.Body1, Utils.Find(model, name => name.Contains("_all"))!.Layer);
        ObjectCache.instance.Recycle(model);
        // The substitute is destroyed and not kept in a pool for later.
        Assert.False(model.Exists);
    }

    [Fact]
    public void The_servers_settings_are_read_for_the_player()
    {
        var info = new VelkSysInfo
        {
            passRewards = [new() { levelId = 10 }, new() { levelId = 20 }],
            buyCountList = [new() { vip = 2, silverCount = 7 }],
        };
        var session = VelkHttpWrapper.instance;
        // The settings are worked out from the session at each access. The same info object
        // therefore gives new answers below, once the session has changed.
        session.VelkNextPassRewardLevelId = 20;
        session.VelkPlayerInfo.VipLevel = 2;
        Assert.Equal(20, info.NextPassReward!.levelId);
        Assert.Equal(7, info.CurrentVIPBuyCount!.silverCount);
        // No reward has level 30, which is read as all of them received. Likewise no row exists
        // for VIP level 3, so the buy count is null.
        session.VelkNextPassRewardLevelId = 30;
        session.VelkPlayerInfo.VipLevel = 3;
        Assert.True(info.PassRewardAllReceived);
        Assert.Null(info.CurrentVIPBuyCount);
    }

    [Fact]
    public void A_shadow_follows_the_chest_over_the_ground()
    {
        ObjectCache.instance.CacheAssets(false, "a", null, null, "mod_job80_zhaoyun");
        var model = ObjectCache.instance.CreateObject("mod_job80_zhaoyun", true)!;
        var shadow = PlaneShadow.Decorate(model, 0.5f);
        // A second call returns the existing shadow and ignores the new height; the plane is still
        // at 0.5 below, not at 9.
        Assert.Same(shadow, PlaneShadow.Decorate(model, 9));
        // The model moves after it was decorated, so the plane can only be right if it is placed
        // again during the frame.
        model.Position = new(3, 0, 4);
        World.Frame();
        var plane = model.Children.Single(c => c.Name == "ShadowPlane");
        Assert.Equal(0.5f, plane.Position.Y, 1e-4);
        Assert.Equal(3, plane.Position.X, 0.3);
        ObjectCache.instance.Recycle(model);
        Assert.False(plane.Exists);
    }

    [Fact]
    public void Camps_strike_each_other_and_never_themselves()
    {
        Assert.True(LayerManager.WeaponHitBody(LayerManager.GetWeaponLayer(0), LayerManager.GetSBodyLayer(1)));
        Assert.False(LayerManager.WeaponHitBody(LayerManager.GetWeaponLayer(0), LayerManager.GetSBodyLayer(0)));
        Assert.True(LayerManager.FriendCollideFriend(LayerManager.Body1, LayerManager.Body1));
        Assert.False(LayerManager.FriendCollideFriend(LayerManager.Body, LayerManager.Body1));
        // No arguments give a mask with all bits set, which is -1. Layers 8 and 9 give 256 + 512 =
        // 768.
        Assert.Equal((-1, 768), (LayerManager.GetAllLayerMask(), LayerManager.GetAllLayerMask(8, 9)));
    }
}
