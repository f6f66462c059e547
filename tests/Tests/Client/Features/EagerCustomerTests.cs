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

/// <summary>
/// Taps random buttons in shops and lotteries and on other screens of the hub: also twice, with two fingers, and with the back key in between.
/// </summary>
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

    static bool IsCalm
    {
        get
        {
            if (!ScreenLocker.IsValid || ScreenLocker.IsLockedOrModal) return false;
            if (UiaData.Instance.IsLocked || GroundMain.Instance?.GetTransitionInfo() != null) return false;
            bool isDrawing = GroundMain.Instance?.CurrentFrame?.Get<GroundGachaLottery2>()?.gachaBusy == true;
            return !isDrawing;
        }
    }

    static bool TakesNoTouches
    {
        get
        {
            if (!ScreenLocker.IsValid) return false;
            return ScreenLocker.IsLocked || !Pointers.Enabled;
        }
    }

    /// <summary>During this test, midnight passes twice, and the first time a new year begins.</summary>
    /// <param name="refused">On average, the service refuses one of this many requests; 0 for none.</param>
    [Theory]
    [InlineData(1, 10_000, 0)]
    [InlineData(2, 60, 10)]
    public void Whatever_somebody_taps_the_game_goes_on(int seed, int wealth, int refused)
    {
        SetDay.Begin("2026-12-31");
        random = new(seed);
        Hand.TakeOverInput();
        EnterHub();
        SkData.LetOthersCatchUp();
        MakeRich(wealth);
        int days = 0;
        var chance = new Random(seed);
        Requests.Running!.Clock = () => Fate.UtcNow.AddSeconds(days * HalfDay);
        Requests.Running.TestHook = place =>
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
        Requests.Running.TestHook = null;
        string[] faults = [.. TakeErrors().Where(error => refused == 0 || !error.StartsWith("The game goes back to the title"))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    static void MakeRich(int wealth)
    {
        var jewels = Jewels.SetCount(wealth);
        FramesUntil(() => jewels.IsDone);
        var player = EntryPoints.Core.Player;
        player.Purse.Money[0] = wealth * 10;
        player.Purse.Money[19] = wealth;
        player.Purse.EventPoints["MARKET"] = wealth;
        player.Progress.RecordOf("D11001").Clears = 1;
        Riches.GiveItems(Math.Min(player.FreeRoomForItems, wealth));
        GameData.Instance.InitializeParameter();
    }

    void Visit(string screen, Action midway)
    {
        CloseEverything();
        GroundMain.SetFrame(screen, new() { ClearHistory = true, NoDayChangeCheck = true });
        Frames(5);
        CloseEverything();
        for (int move = 0; move < Moves; move++)
        {
            if (move == Moves / 2) midway();
            // Stop if the game is at the title or on the way into a dungeon. Other tests cover these.
            if (BootstrapBase.Instance != null || GroundMain.Instance?.CurrentFrame?.Name is null or "MapFriendSelect" or "MapDungeon") break;
            TapAtRandom();
        }
        CloseEverything();
    }

    /// <summary>Closes everything that is open. No lock may stay, and if the game has gone to the title, it must come back.</summary>
    void CloseEverything()
    {
        int frame = 0;
        FramesUntil(() =>
        {
            if (BootstrapBase.Instance != null || !ScreenLocker.IsValid) return Newcomer.TryEnterGame();
            frame++;
            if (frame % 20 == 0 && ScreenLocker.IsModaled && !ScreenLocker.IsLocked)
            {
                // A balloon closes only after a touch, and not with the back key.
                if (Scenes.FindComponent<TipsDialog>() is { } balloon) balloon.OnClick();
                else Hand.PressBack();
            }
            // The last tap may have started a draw, and its film waits for a touch.
            if (GroundMain.Instance?.CurrentFrame?.Get<GroundGachaLottery2>() is { gachaBusy: true } machine) machine.OnAnyTap();
            return IsCalm;
        });
    }

    void TapAtRandom()
    {
        // Choose only buttons of the open screen and of dialogs. Leave out those of the hub itself, which lead to other screens.
        var hub = GroundMain.Instance!;
        var buttons = new[] { hub.frameRoot_, hub.frameTop_!, ScreenLocker.Instance.Object }.SelectMany(place => place.GetBelow<Button>()).Where(IsInReach).ToList();
        int fingers = random.NextSingle() < TwoFingersShare ? 2 : 1, times = random.NextSingle() < TwiceShare ? 2 : 1;
        SceneObject[] targets = buttons.Count == 0 ? [] : [.. Enumerable.Range(0, fingers).Select(_ => ChooseButton(buttons).Object)];
        for (int time = 0; time < times; time++)
        {
            foreach (var (finger, target) in targets.Index())
                if (target.IsAlive) Hand.Press(Hand.MiddleOf(target), finger);
            Frames(random.Next(1, LongestHold));
            if (random.NextSingle() < BackShare) Hand.PressBack();
            for (int finger = 0; finger < fingers; finger++) Hand.Lift(finger);
            Frames(random.Next(1, LongestHold));
        }
        // Usually wait until the game has answered.
        bool isInHurry = random.NextSingle() < HasteShare;
        for (int framesLeft = isInHurry ? 0 : Patience; framesLeft > 0 && TakesNoTouches; framesLeft--)
        {
            Frames();
            Thread.Sleep(1);    // leave time for the server
        }
    }

    /// <summary>Returns a random button. Often chooses "yes" if there is such a button.</summary>
    Button ChooseButton(List<Button> buttons) =>
        random.NextSingle() < AgreeShare && buttons.Find(button => button.Object.Name == "YesButton") is { } yes ? yes : buttons[random.Next(buttons.Count)];

    static bool IsInReach(Button button)
    {
        if (!button.IsUsable || !button.Object.ActiveInTree) return false;
        var hit = Canvas.Hit(Hand.MiddleOf(button.Object));
        while (hit != null && hit != button.Object) hit = hit.Parent;
        return hit != null;
    }
}
