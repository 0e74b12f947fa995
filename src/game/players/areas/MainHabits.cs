using Banners.Client;
using Banners.Messages;
using static Banners.Game.Players.PlayedGame;

namespace Banners.Game.Players;

internal sealed class MainHabits : Habits
{
    private const int UsedInBag = 0,
        UsedOneByOne = 6;

    private int feastedAt;

    public override IEnumerable<Sight> Sights =>
        [
            new(MainWindow),
            new("ui_win_main.leaving", _ => GenSDKHelper.instance.DoGameQuit("1")),
            new("ui_win_main.story", _ => VelkUIDialog.instance.Debate("FirstMainDialog", null, null, "wujiang_zhaoyun", true)),
            new("ui_win_main.chat", _ => FriendHabits.InChat("openChatBtn", "currentSendMessageTypeBtn")),
            new("ui_win_main.speaker", _ => PressSpeaker()),
            new("ui_win_package", "Package"),
            new("ui_win_package.use", _ => InBag("BatchUseBtn")),
            new("ui_win_package.gained", _ => UseFirst()),
            new("ui_win_package.sale", _ => InBag("SellBtn")),
            new("ui_win_mainplayerinfo", "nickname"),
            new("ui_win_changename", "nickname", "changeNameBtn"),
            new("ui_win_choosehead", "nickname", "ChangeHeadBtn"),
            new("ui_win_updatebug", "nickname", "BugBtn"),
            new(
                "ui_win_playerlevelupunlock",
                _ => Show(playerlevelupunlockVelkUIManager.With(new VelkLevelUpUnlock { unlockId = "training" }))
            )
            {
                Shortcut = true,
            },
        ];

    /// <summary>A screen's own button in the bar only tells where the player is.</summary>
    public override IEnumerable<string> Avoided => ["ui_win_package/Package"];

    /// <summary>He opens chests and eats what gives stamina, but keeps the last of each kind: his bag is there to be looked at.</summary>
    public override void Claim(SteadyPlayer player)
    {
        var usable = Session.GetPackageItems(item => item is { itemType: UsedInBag or UsedOneByOne, count: > 1 });
        foreach (var stack in usable)
        {
            string? choice = stack.rewardItems.MinBy(offer => Session.VelkGetPackageItemNum(offer.itemName))?.itemName;
            bool many = stack.itemType == UsedInBag;
            player.Do(() => Session.VelkuseItem(stack.itemId, many, null, null, many ? stack.count - 1 : 1, choice));
        }
        // Treasures are only there to be sold.
        foreach (var stack in Session.GetPackageItems(item => item.itemId.Contains("huanqian") && item.count > 1))
            player.Do(() => Session.VelksellItem(stack.itemId, stack.count - 1, null, null));
    }

    /// <summary>He looks at the feast of each new level, or the next one would tell of all that they brought.</summary>
    public override void Raise(SteadyPlayer player)
    {
        if (feastedAt == Session.VelkPlayerInfo.Level)
            return;
        feastedAt = Session.VelkPlayerInfo.Level;
        player.Do(() => Session.VelkgetPlayerLevelUp(new(), _ => { }, null));
    }

    private static void PressSpeaker()
    {
        FriendHabits.InChat("openChatBtn");
        FriendHabits.PressLine(line => line.chatType == ChatGroup.ChatGroup_Zone);
    }

    /// <summary>That may be an order that brings a general.</summary>
    private static void UseFirst()
    {
        InBag("UseBtn");
        RecruitHabits.WelcomeAll("ui_win_package");
    }

    /// <summary>Presses a button for the first stack that has it.</summary>
    private static void InBag(string button)
    {
        Sight.Follow("Package");
        var cells = Controls.InReach().Where(control => control.Object.GetAbove<VelkPackageContentProp>() != null);
        foreach (var cell in cells.TakeWhile(_ => !Shows(button)))
            Click(PlaceOf(cell.Object));
        Sight.Follow(button);
    }
}
