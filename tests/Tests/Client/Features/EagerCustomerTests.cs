using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Gacha;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using GameData = Quorlane.Client.GameData;
using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Somebody who taps whatever can be tapped where things change hands and people meet: also twice, two at once, and back in the midst of it.</summary>
public sealed class EagerCustomerTests : GameTest
{
    const int Moves = 20, LongestHold = 5, Patience = 200, HalfDay = 12 * 60 * 60;
    const float TwiceShare = 0.3f, TwoFingersShare = 0.2f, BackShare = 0.1f, HasteShare = 0.2f, AgreeShare = 0.6f;

    static readonly string[] screens =
    [
        "menu/ShopList", "menu/ShopList?Mode=PointExchange", "menu/ShopList?Mode=Wanted", "menu/ShopList?Mode=Functional", "gacha/GachaTop", "gacha/GachaLottery2?gachaId=1",
        "gacha/GachaLottery2?gachaId=3", "gacha/GachaLottery2?gachaId=21", "menu/FriendTop", "menu/FriendList", "menu/FriendSearch", "menu/GuildTop", "menu/GuildList",
        "menu/PresentBoxBase", "menu/Bingo/BingoTop", "menu/MissionSelectSystem", "menu/MapMain?Mode=Dispatch", "menu/MapEventArea?Mode=Dispatch", "menu/PictureBookTop",
    ];

    Random random = new();

    static bool IsCalm => ScreenLocker.IsValid && !ScreenLocker.IsLockedOrModal && !UiaData.Instance.IsLocked && GroundMain.Instance?.GetTransitionInfo() == null
        // Whoever draws sees it to its end.
        && GroundMain.Instance?.CurrentFrame?.Get<GroundGachaLottery2>() is not { gachaBusy: true };

    /// <summary>There are two midnights on the way, and the first one begins a year.</summary>
    /// <param name="refused">One of so many requests is refused; 0 for none.</param>
    [Theory]
    [InlineData(1, 10_000, 0)]
    [InlineData(2, 60, 10)]
    public void Whatever_somebody_taps_the_game_goes_on(int seed, int wealth, int refused)
    {
        SetDay.Begin("2026-12-31");
        random = new(seed);
        Hand.Join();
        EnterHub();
        SkData.LetOthersCatchUp();
        Equip(wealth);
        int days = 0;
        var chance = new Random(seed);
        Requests.Running!.Clock = () => Fate.UtcNow.AddSeconds(days * HalfDay);
        Requests.Running.Passing = place =>
        {
            if (place == "within" && refused > 0 && chance.Next(refused) == 0) throw new RefusedException("NETWORK_ERROR");
        };
        foreach (var (at, screen) in screens.Index())
        {
            Visit(screen, midway: () =>
            {
                if (at % 5 != 0) return;
                days++;
                UiaData.Instance.BrennikTimeOffset += HalfDay;
            });
            if (refused == 0) Assert.Equal(Requests.Idle.Data.Find<int>("SELECT free FROM balances WHERE currency = 101"), GameData.Instance.GetMagicStone());
        }
        Requests.Running.Passing = null;
        string[] faults = [.. TakeErrors().Where(error => refused == 0 || !error.StartsWith("The game goes back to the title"))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    static void Equip(int wealth)
    {
        var jewels = Jewels.Have(wealth);
        FramesUntil(() => jewels.IsDone);
        var player = EntryPoints.Core.Player;
        player.Purse.Money[0] = wealth * 10;
        player.Purse.Money[19] = wealth;
        player.Purse.EventPoints["MARKET"] = wealth;
        player.Progress.RecordOf("D11001").Clears = 1;
        Riches.Receive(Math.Min(player.FreeRoomForItems, wealth));
        GameData.Instance.InitializeParameter();
    }

    void Visit(string screen, Action midway)
    {
        Rest();
        GroundMain.SetFrame(screen, new() { ClearHistory = true, NoDayChangeCheck = true });
        Frames(5);
        Rest();
        for (int move = 0; move < Moves; move++)
        {
            if (move == Moves / 2) midway();
            // Adventures are for others.
            if (BootstrapBase.Instance != null || GroundMain.Instance?.CurrentFrame?.Name is null or "MapFriendSelect" or "MapDungeon") break;
            Move();
        }
        Rest();
    }

    /// <summary>Puts away what is open. No lock may stay, and whoever was led to the title comes back.</summary>
    void Rest()
    {
        int frame = 0;
        FramesUntil(() =>
        {
            if (BootstrapBase.Instance != null || !ScreenLocker.IsValid) return Newcomer.GoesOn();
            if (++frame % 20 == 0 && ScreenLocker.IsModaled && !ScreenLocker.IsLocked)
            {
                // Balloons only go away by a touch.
                if (Scenes.FindComponent<TipsDialog>() is { } balloon) balloon.OnClick();
                else Hand.PressBack();
            }
            // A draw may have begun with the last tap, and its film waits for another one.
            if (GroundMain.Instance?.CurrentFrame?.Get<GroundGachaLottery2>() is { gachaBusy: true } machine) machine.OnAnyTap();
            return IsCalm;
        });
    }

    void Move()
    {
        // The way to other screens is known; here the player wants what there is.
        var hub = GroundMain.Instance!;
        var buttons = new[] { hub.frameRoot_, hub.frameTop_!, ScreenLocker.Instance.Object }.SelectMany(place => place.GetBelow<Button>()).Where(IsInReach).ToList();
        int fingers = random.NextSingle() < TwoFingersShare ? 2 : 1, times = random.NextSingle() < TwiceShare ? 2 : 1;
        SceneObject[] targets = buttons.Count == 0 ? [] : [.. Enumerable.Range(0, fingers).Select(_ => Choose(buttons).Object)];
        for (int time = 0; time < times; time++)
        {
            foreach (var (finger, target) in targets.Index())
                if (target.IsAlive) Hand.Press(Hand.MiddleOf(target), finger);
            Frames(random.Next(1, LongestHold));
            if (random.NextSingle() < BackShare) Hand.PressBack();
            for (int finger = 0; finger < fingers; finger++) Hand.Lift(finger);
            Frames(random.Next(1, LongestHold));
        }
        // Most often they wait until the game answers.
        for (int patience = random.NextSingle() < HasteShare ? 0 : Patience; patience > 0 && ScreenLocker.IsValid && (ScreenLocker.IsLocked || !Pointers.Enabled); patience--)
        {
            Frames();
            Thread.Sleep(1);    // the server takes part
        }
    }

    /// <summary>They want all of it, and agree to nearly everything.</summary>
    Button Choose(List<Button> buttons) =>
        random.NextSingle() < AgreeShare && buttons.Find(button => button.Object.Name == "YesButton") is { } yes ? yes : buttons[random.Next(buttons.Count)];

    static bool IsInReach(Button button)
    {
        if (!button.IsUsable || !button.Object.ActiveInTree) return false;
        var hit = Canvas.Hit(Hand.MiddleOf(button.Object));
        while (hit != null && hit != button.Object) hit = hit.Parent;
        return hit != null;
    }
}
