/*
 * Plays short Lua lessons in the hub and checks that the screen is released afterwards, whatever
 * the lesson or the player does. The constructor makes the lesson about the shop due,
 * `ReplaceShopLesson` puts a test's own code in its place, and `ComeHome` triggers it. From then
 * on the tests advance frame by frame until the mask asks for a tap or `IsHeld` becomes false. The
 * scripts are shared by the whole process, so `Dispose` puts the former ones back.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Quorlane.Records;
using Quorlane.TestScenes;
using static Quorlane.Client.Shell.GameOption;

using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests the lessons at school. They lock the screen, but never for longer than they last.</summary>
public sealed class LessonTests : GameTest
{
    /// <summary>
    /// The hints are counted under the CRC-32 of their code, so this is the key of the shop lesson
    /// in `Hints.Values`.
    /// </summary>
    static readonly int shop = (int)Crc32.Of("OPEN_SHOP");

    /// <summary>
    /// A field initializer runs before the constructors, so this keeps the scripts as they were
    /// before a test replaced the lesson.
    /// </summary>
    readonly Scripts before = Scripts.Shared;

    public LessonTests()
    {
        EnterHub();
        // Several screens can follow each other after the arrival, so each round closes the next
        // one until there is neither a transition nor a modal screen.
        FramesUntil(() =>
        {
            Homecomer.CloseNextScreen();
            return GroundMain.Instance!.GetTransitionInfo() == null && !ScreenLocker.IsModaled;
        });
        // These three steps belong together: the dungeon is cleared, the lesson has no count yet,
        // and the shop is locked. So the next HOME_START begins the lesson.
        EntryPoints.Core.Player.Progress.RecordOf("D11051").Clears = 1;
        EntryPoints.Core.Player.Hints.Values.Remove(shop);
        GameOption.Instance.SetUiUnlock(UiUnlock.Shop, false);
    }

    public override void Dispose()
    {
        Scripts.Shared = before;
        base.Dispose();
    }

    /// <summary>
    /// One of the four locks is enough to hold the player. `ScreenLocker.IsLocked` is not among
    /// them, which is why several tests ask for it as well.
    /// </summary>
    static bool IsHeld =>
        GameData.Instance.IsTutorial || ScreenLocker.Instance.BackKeyDisabled || UiaData.Instance.DoNotSavePlayerData || ScreenLocker.Instance.lockCountTutorial_ != 0;

    /// <summary>
    /// The tests don't wait for this promise, because a lesson goes on only after taps that they
    /// must make themselves. They watch the state of the game instead.
    /// </summary>
    static Promise ComeHome() => GroundMain.Instance!.Run(HintManager.Instance.CheckAndExecuteDialogFromTrigger("HOME_START")).AsPromise();

    /// <summary>Replaces the lesson about the shop.</summary>
    /// <param name="lesson">The Lua code that this lesson runs from now on.</param>
    void ReplaceShopLesson(string lesson)
    {
        // The new "guides" script takes the place of the whole old one, so `guide_shop_start` is
        // the only lesson that it defines. An empty `lesson` gives a function that ends at once.
        Scripts.Shared =
            new([.. before.All.Where(script => script.Name != "guides"), Script.Read("guides", $"local window = ScriptBind_Window()\nfunction guide_shop_start() {lesson} end")]);
        // This must come after the scripts are exchanged, so that the manager starts again with
        // the new ones.
        Client.Script.ScenarioScriptManager.Instance.Initialize();
        Frames(3);
    }

    /// <summary>
    /// `nothing` is not defined, so Lua reports an error that names the script. The other rows list
    /// no mistakes, and for them no error may appear at all.
    /// </summary>
    [Theory]
    [InlineData("nothing()", "guides:")]
    [InlineData("Wait(window:WaitMask_('Nowhere'))")]
    [InlineData("Wait(window:UnlockUi_('Nowhere'))")]
    [InlineData("window:SetFrameLast_('MapMain')")]
    [InlineData("Wait(window:SetFrame_('menu/MapMain'))")]
    public void However_a_lesson_ends_the_player_can_go_on(string lesson, params string[] mistakes)
    {
        ReplaceShopLesson(lesson);
        ComeHome();
        // The lesson is counted even if it fails, so the player does not meet the same broken
        // lesson at each return.
        FramesUntil(() => EntryPoints.Core.Player.Hints.Values.GetValueOrDefault(shop) == 1 && !IsHeld && !ScreenLocker.IsLocked);
        Assert.True(GameOption.Instance.GetUiUnlock(UiUnlock.Shop));
        string[] errors = TakeErrors();
        // `Zip` stops at the shorter list and would overlook additional errors, so the numbers are
        // compared first.
        Assert.Equal(mistakes.Length, errors.Length);
        foreach (var (mistake, error) in mistakes.Zip(errors)) Assert.Contains(mistake, error);
    }

    /// <summary>The button may stand beside its caption, and this lesson may be the one that unlocks the button.</summary>
    [Theory]
    [InlineData("Bingo", "BingoTop")]
    [InlineData("Guild", "Guild")]
    public void A_lesson_leads_to_the_screen_it_speaks_of(string part, string screen)
    {
        // The part is locked beforehand, so the button can only become usable through the lesson
        // itself.
        GameOption.Instance.SetUiUnlock(Enum.Parse<UiUnlock>(part), false);
        ReplaceShopLesson($"window:UnlockUiNow_('{part}') Wait(window:WaitMask_('{part}'))");
        ComeHome();
        var mask = GroundMain.Instance!.MaskController;
        FramesUntil(() => mask.IsTouchRequired && !ScreenLocker.IsLocked);
        mask.OnMaskTap();
        FramesUntil(() => !IsHeld && GroundMain.Instance.CurrentFrame!.Name.StartsWith(screen));
    }

    /// <summary>
    /// While characters are in hospital, the game shows one way to become stronger when the player comes home. The player can follow the advice or do
    /// something else.
    /// </summary>
    [Theory]
    [InlineData("ADVICE_LIMITS", "Char")]
    [InlineData("ADVICE_CLASS", "ClassSkillTree")]
    [InlineData("ADVICE_WORKSHOP", "CraftCreate")]
    [InlineData("ADVICE_SHOP", "ShopList")]
    [InlineData("ADVICE_CLASS", "PresentBox", "SchoolTop/Ui/InfoTab/News/PresentButton/Button")]
    public void Who_falls_again_is_shown_what_would_help(string advice, string screen, string? other = null)
    {
        var player = EntryPoints.Core.Player;
        var told = Hint.All.Single(hint => hint.Code == advice);
        // All hints count as shown as often as they may be. Removing the count of one hint then
        // makes it the only advice that can still come.
        foreach (var hint in Hint.All) player.Hints.Values[(int)hint.Symbol] = hint.Times;
        player.Hints.Values.Remove((int)told.Symbol);
        // The hint named by `Unless` would suppress the advice, so its count has to go too. The
        // dungeon named by `After` must be cleared for the advice to be due.
        player.Hints.Values.Remove((int)Crc32.Of(told.Unless));
        player.Progress.RecordOf(told.After).Clears = 1;
        UiUnlock[] parts = [UiUnlock.WorldMap, UiUnlock.Strengthing, UiUnlock.MemberList, UiUnlock.MemberStrength, UiUnlock.MemberClass, UiUnlock.CraftOther, UiUnlock.Shop];
        foreach (var part in parts) GameOption.Instance.SetUiUnlock(part, true);
        Hand.TakeOverInput();
        var hub = GroundMain.Instance!;
        var mask = GroundMain.Instance!.MaskController;
        hub.Run(HintManager.Instance.CheckAndExecuteDialogFromTrigger("HOME_IN_HOSPITAL"));
        // The advice counts once it has been shown and no longer holds the player. Whether the
        // player follows it is decided only in the loop below.
        FramesUntil(() => !IsHeld && player.Hints.Count(told.Symbol) == 1);
        FramesUntil(() =>
        {
            // Without `other`, the player taps whatever the mask points at. Otherwise the path is
            // first looked up below the hub and then among all objects by its ending. The target
            // is read again in each round, because every screen on the way offers a new one.
            var next = other == null ? mask.CheckFrame : hub.Object.FindPath(other) ?? Scenes.AllObjects().First(at => at.Path.EndsWith(other));
            if (!ScreenLocker.IsLocked && next.ActiveInTree) Hand.Tap(next);
            Frames(10);
            return hub.CurrentFrame!.Name.StartsWith(screen);
        });
        // Nothing of the advice may stay on the screen, no matter whether the player has followed
        // it or gone elsewhere.
        Assert.False(mask.IsShowing || mask.Overlay.ActiveInTree || mask.Object.GetBelow<GuideForm>(includeInactive: false).Any());
    }

    /// <summary>The player must not have to read several notices in a row. The lesson that unlocks the shop comes before all notices.</summary>
    [Fact]
    public void Notices_wait_for_a_lesson_and_for_each_other()
    {
        const float Minute = 60;
        // Without their counts these notices are due again, so only the lesson and the waiting
        // time can hold them back.
        foreach (string notice in (string[])["HOME", "DEPARTURE", "DEPARTURE_LIGHT"]) EntryPoints.Core.Player.Hints.Values.Remove((int)Crc32.Of(notice));
        ReplaceShopLesson("");
        ComeHome();
        FramesUntil(() => !IsHeld && !ScreenLocker.IsLocked && EntryPoints.Core.Player.Hints.Values.GetValueOrDefault(shop) == 1);
        Assert.False(ShowsNotice("HOME_START"));
        // A single frame that lasts a minute is enough to end the pause between two notices.
        Frames(1, Minute);
        Assert.True(ShowsNotice("WORLD_MAP_DUNGEON_ENTER_START"));
        // The second trigger is tried only if the first shows nothing, so a passing check has
        // tried both.
        Assert.False(ShowsNotice("WORLD_MAP_DUNGEON_ENTER_START") || ShowsNotice("HOME_START"));
        Frames(1, Minute);
        Assert.True(ShowsNotice("WORLD_MAP_DUNGEON_ENTER_START"));

        static bool ShowsNotice(string trigger)
        {
            // The dialog must be open as soon as the trigger returns, otherwise the notice counts
            // as not shown. An open one is answered and awaited, so that it can't disturb the next
            // call.
            var notices = HintManager.Instance.CheckAndExecuteDialogFromTrigger(trigger).AsPromise();
            if (!Dialogs.Any()) return false;
            Answer(0);
            FramesUntil(() => notices.IsSettled);
            return true;
        }
    }

    /// <summary>A lesson counts only when it is finished. If the player closes the game during the lesson, the lesson comes again.</summary>
    [Fact]
    public void A_lesson_counts_when_it_is_over_and_no_link_leads_around_it()
    {
        ReplaceShopLesson("window:UnlockUiNow_('Shop') Wait(window:GuideDialog_('...')) Wait(window:WaitMask_('Shop'))");
        ComeHome();
        FramesUntil(() => Scenes.FindComponent<GuideDialog>() != null);
        // The lesson is running and holds the player, but its count is still 0. If the game ended
        // now, the lesson would be due again.
        Assert.Equal((true, 0), (IsHeld, EntryPoints.Core.Player.Hints.Values.GetValueOrDefault(shop)));
        // The link arrives in the middle of the lesson. The 60 frames further down give it time to
        // act, and the player must still be at "SchoolTop" after them.
        UrlSchemeReceiver.SetUrlScheme("qel:///menu/MapRescueList");
        Scenes.FindComponent<GuideDialog>()!.Close(0);
        var mask = GroundMain.Instance!.MaskController;
        FramesUntil(() => mask.IsTouchRequired && !ScreenLocker.IsLocked);
        Frames(60);
        Assert.Equal("SchoolTop", GroundMain.Instance.CurrentFrame!.Name);
        mask.OnMaskTap();
        // A second tap in the same frame must not count as another lesson, so the count at the end
        // is exactly 1.
        mask.OnMaskTap();
        FramesUntil(() => !IsHeld && GroundMain.Instance.CurrentFrame!.Name != "SchoolTop");
        Assert.Equal(1, EntryPoints.Core.Player.Hints.Values[shop]);
    }

    /// <summary>If a lesson is interrupted, the player loses what it has given so far. The next attempt gives it again.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_lesson_that_is_cut_off_leaves_nothing_behind(bool endsGame)
    {
        ReplaceShopLesson("Wait(window:AddTutorialItem_(3))\nWait(window:GuideDialog_('...'))");
        // Work on the player's data that is still going on must end first, so that the amount
        // noted below is the settled one.
        FramesUntil(() => !UiaData.Instance.IsLocked);
        int Gifts() => EntryPoints.Core.Player.Purse.Materials.Values.Sum();
        int before = Gifts();
        ComeHome();
        FramesUntil(() => Scenes.FindComponent<GuideDialog>() != null);
        // This makes sure that the gift has arrived before the interruption. Otherwise the equal
        // amounts at the end would prove nothing.
        Assert.True(Gifts() > before);
        // The first way starts with a fresh loop and core, as after the end of the process. The
        // second way restarts within the running game and waits until it boots.
        if (endsGame)
        {
            GameLoop.Reset();
            EntryPoints.Core = new();
        }
        else
        {
            GameSceneManager.Instance.RestartApplication(false);
            FramesUntil(() => Client.Boot.BootstrapBase.Instance != null);
        }
        Assert.Empty(TakeErrors());
        EnterHub();
        // The gifts are back to the number before the lesson, and no lock has survived the
        // interruption.
        Assert.Equal((before, false), (Gifts(), IsHeld));
    }

    /// <summary>Each button appears only after a press on the previous one. It may still be growing when the lesson points at it.</summary>
    [Fact]
    public void Nothing_but_what_a_lesson_points_at_can_be_touched()
    {
        foreach (var part in (UiUnlock[])[UiUnlock.WorldMap, UiUnlock.MemberList, UiUnlock.MemberStrength]) GameOption.Instance.SetUiUnlock(part, true);
        ReplaceShopLesson("for _, button in ipairs({ 'MainMenu', 'Members', 'MemberStrength' }) do Wait(window:WaitMask_(button)) end");
        ComeHome();
        var mask = GroundMain.Instance!.MaskController;
        for (int i = 0; i < 3; i++)
        {
            FramesUntil(() => mask.IsTouchRequired && !ScreenLocker.IsLocked);
            // All three filters must be active for each button, even if it has only just appeared.
            Assert.True(mask.filterCenter_.ActiveInTree && mask.filterTop_.Object.ActiveInTree && mask.filterFrame_.ActiveInTree);
            mask.OnMaskTap();
        }
        FramesUntil(() => !IsHeld && GroundMain.Instance.CurrentFrame!.Name != "SchoolTop");
    }
}
