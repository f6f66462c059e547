/*
 * Drives the hub through addresses, buttons and links, and checks which screen is shown in the end
 * and which steps the screens went through. Before each test, the constructor enters the hub,
 * registers three recording screens named A, B and C, and opens A. The recorders write to one
 * static list, which the constructor clears once A is open, so a test sees only what it causes
 * itself. Changes of screen run over several frames: a test starts one, lets frames pass with
 * Settle or FramesUntil, and only then looks at Newest or Steps.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Player = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests how the screens of the hub open, change and close.</summary>
public sealed class HubScreenTests : GameTest
{
    /// <summary>
    /// Shared by the recorders of the three screens, so that the order of steps between two screens
    /// can be seen, such as "A finish" before "B before".
    /// </summary>
    static readonly List<string> steps = [];

    /// <summary>
    /// Read anew at each use, because a change of the main scene replaces the instance. Tests that
    /// cause such a change keep the old one in a variable and wait for another.
    /// </summary>
    static GroundMain Hub => GroundMain.Instance!;

    /// <summary>A screen that records each step of its life cycle.</summary>
    class Recorder : FrameBase
    {
        /// <summary>
        /// C alone refuses links. Tests open it with a plain address, but a link to it must leave
        /// the player where they were.
        /// </summary>
        protected override bool TakesLinks => Object.Name != "C";
        public override void BeforeInitializeFrame(FrameOption opt) => Note("before");
        public override void OnInitializeFrame(FrameOption opt) => Note("initialize");
        public override void OnStartFrame(FrameOption opt) => Note("start");
        public override void OnChangeState(FrameOption opt) => Note($"state {opt.GetStringParam("tab", "-")}");
        public override void OnActivateFrame() => Note("activate");
        public override void OnNews() => Note("news");
        public override void OnSaveState(FrameOption opt) => Note("save");

        public override Routine? OnFinishFrame()
        {
            Note("finish");
            return null;
        }

        /// <summary>
        /// Refuses the way back once if Stays is set, and clears the flag at the same time. So the
        /// next attempt goes through without any help from the test.
        /// </summary>
        public override Routine? OnBackKeyPushed(FrameOption opt)
        {
            Note("back?");
            opt.CancelBack = Stays;
            Stays = false;
            return null;
        }

        /// <summary>
        /// Goes on running long after the screen has opened, as a greeting or an animation might.
        /// "arrived" is noted only if nothing ends the wait before its 60 seconds are over. TrimEnd
        /// removes the space that remains when the screen before has handed back no result.
        /// </summary>
        public override async Routine AfterActivate(FrameOption opt)
        {
            Note($"arrive {opt.BackResult}".TrimEnd());
            await Wait.Seconds(60);
            Note("arrived");
        }

        /// <summary>
        /// Static, so a test can set it without finding the screen. Whichever recorder is asked
        /// next uses it up.
        /// </summary>
        public static bool Stays { get; set; }

        void Note(string step) => steps.Add($"{Object.Name} {step}");
    }

    public HubScreenTests()
    {
        EnterHub();
        foreach (string name in (string[])["A", "B", "C"])
        {
            // The name serves twice: it is the last part of the address, as in "menu/A", and the
            // recorder puts it before each step. Since the templates are preloaded into the "menu"
            // bundle, no asset files are needed for them.
            var template = new SceneObject(name) { Active = false };
            template.Add<Recorder>();
            ResourceCache.Instance.PreloadAsset("menu", template);
        }
        Go("menu/A");
        steps.Clear();
    }

    /// <summary>
    /// On the way forward, A finishes and saves its state before B is set up. On the way back, B
    /// finishes without saving, and A starts again without "initialize", because it was kept. The
    /// state "-" shows that A's own address had no tab, and "found" is the result that B handed
    /// back.
    /// </summary>
    [Fact]
    public void A_screen_is_set_up_once_and_kept()
    {
        Go("menu/B?tab=2");
        Assert.Equal(["A finish", "A save", "B before", "B initialize", "B start", "B state 2", "B activate", "B arrive"], Steps());
        GroundMain.Back("found");
        Settle();
        Assert.Equal(["B back?", "B finish", "A before", "A start", "A state -", "A activate", "A arrive found"], Steps());
    }

    /// <summary>
    /// Neither "finish" nor "start" may appear, because A stays open throughout. Going back asks
    /// the screen first and then gives it its earlier options, which have no tab, hence "state -".
    /// </summary>
    [Fact]
    public void A_new_state_keeps_the_screen_and_can_be_taken_back()
    {
        GroundMain.PushState("menu/A?tab=1");
        Settle();
        GroundMain.Back();
        Settle();
        Assert.Equal(["A save", "A state 1", "A arrive", "A back?", "A state -", "A arrive"], Steps());
    }

    [Fact]
    public void A_screen_hears_who_has_got_well_as_soon_as_nothing_lies_over_it()
    {
        // The character is well in 30 seconds, and the clock is then moved on by 60. The lock
        // stands for something that lies over the screen: the news must be held back during it,
        // but not be lost.
        EntryPoints.Core.Player.Characters.First().HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddSeconds(30).ToUnixTimeSeconds();
        GameData.Instance.UpdatePartyWarehouse(true);
        ScreenLocker.Lock();
        UiaData.Instance.BrennikTimeOffset += 60;
        Settle();
        Assert.Empty(steps);
        ScreenLocker.Unlock();
        Settle();
        Assert.Equal(["A news"], Steps());
    }

    [Fact]
    public void A_screen_can_keep_the_player()
    {
        Go("menu/B");
        Recorder.Stays = true;
        GroundMain.Back();
        Settle();
        Assert.Equal("/menu/B", Newest);
        GroundMain.Back();
        Settle();
        Assert.Equal("/menu/A", Newest);
    }

    /// <summary>
    /// The history is A, B, C, and no frame passes between the two clicks. If both counted, the
    /// player would end at A instead of B.
    /// </summary>
    [Fact]
    public void Two_quick_touches_lead_back_once()
    {
        Go("menu/B");
        Go("menu/C");
        Hub.OnBackButtonClick();
        Hub.OnBackButtonClick();
        Settle();
        Assert.Equal("/menu/B", Newest);
    }

    /// <summary>Each change of the screen must wait for the one before, and none may be lost.</summary>
    [Fact]
    public void Changes_that_come_at_once_follow_each_other()
    {
        // All three calls come before a single frame has passed. C must really open, or its
        // promise would not be fulfilled, and then Back must lead from C to B.
        bool isThere = false;
        GroundMain.SetFrame("menu/B");
        GroundMain.SetFrameAndWait("menu/C").Done(() => isThere = true);
        GroundMain.Back();
        Settle();
        Assert.True(isThere);
        Assert.Equal("/menu/B", Newest);
        Assert.Equal("B", Hub.CurrentFrame!.Name);
        Assert.False(ScreenLocker.IsLocked);
        // The step back must not wait until C's AfterActivate has ended. If it did, the player
        // would be held on C for the whole 60 seconds.
        Assert.DoesNotContain("C arrived", steps);
    }

    /// <summary>The home screen locks touches when it opens, and another screen covers it at once. No lock may remain.</summary>
    [Fact]
    public void Whoever_is_sent_on_at_once_leaves_no_lock_behind()
    {
        GroundMain.SetFrame("menu/SchoolTop?stateType=ITEM");
        FramesUntil(() => Newest == "/menu/SchoolLeftWindow");
        Settle();
        // The counter itself is checked, since each lock needs its own release, and one too many
        // would keep touches locked for good.
        Assert.Equal(0, ScreenLocker.Instance.lockCount_);
    }

    /// <summary>The home screen locks touches until its data is up to date. If the server fails, the player must still be able to answer the message.</summary>
    [Theory]
    [InlineData(nameof(BrennikErrorId.UNSUPPORTED_API_CALLED))]
    [InlineData(nameof(BrennikErrorId.INTERNAL_SERVER_ERROR))]
    public void A_server_that_fails_keeps_nobody_from_the_home(string error)
    {
        // Makes the home screen ask the server again. Otherwise its data might still count as
        // fresh, and the refusal below would never be met.
        UiaData.Instance.ResetLastDataUpdateForHome();
        Requests.Running!.TestHook = _ => throw new RefusedException(error);
        GroundMain.SetFrame("menu/SchoolTop?time=1");
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog && Pointers.Enabled);
        // From here on, requests are answered again, so that the home screen can finish once the
        // message is closed.
        Requests.Running!.TestHook = null;
        Frames(30);
        var told = Scenes.FindComponent<CommonDialog>()!;
        Player.TakeOverInput();
        // Tap again and again, because another notice may cover this message for a while.
        int frame = 0;
        FramesUntil(() =>
        {
            // Tries again every 60 frames, and only while the message still exists, since its
            // button goes with it.
            if (frame % 60 == 0 && told.IsAlive) Player.Tap(told.m_objectOkButton!);
            frame++;
            return !told.IsAlive;
        });
        Settle();
        Assert.Equal((0, true), (ScreenLocker.Instance.lockCount_, Pointers.Enabled));
    }

    /// <summary>
    /// The history A, B, C, A is cut back to A, B. Going to C makes it A, B, C, and two steps back
    /// from there lead to A.
    /// </summary>
    [Fact]
    public void The_way_back_can_be_cut()
    {
        Go("menu/B");
        Go("menu/C");
        Go("menu/A?x=2");
        GroundMain.BackToFrame("menu/B");
        Settle();
        Assert.Equal("/menu/B", Newest);
        Go("menu/C");
        Hub.BackMulti(2);
        Settle();
        Assert.Equal("/menu/A", Newest);
    }

    /// <summary>
    /// The player goes through a list of items, and each item is another state of the same screen. The back key must return to the screen before the
    /// list.
    /// </summary>
    [Fact]
    public void A_screen_can_take_the_place_of_the_one_before()
    {
        Go("menu/B");
        Go("menu/C?tab=1");
        GroundMain.PushState("menu/C?tab=2");
        Settle();
        // The history is now A, B, C with tab 1 and C with tab 2. The new state is asked for, and
        // in the same frame everything after B is dropped, so that A, B, C with tab 3 should
        // remain.
        GroundMain.SetFrame("menu/C?tab=3");
        GroundMain.ClearHistorySince("menu/B");
        Settle();
        Go("menu/A?x=2");
        steps.Clear();
        GroundMain.Back();
        Settle();
        // The detour over A shows that tab 3 is what the history holds for C. The next step back
        // must reach B at once, without passing tab 2 or tab 1.
        Assert.Contains("C state 3", Steps());
        GroundMain.Back();
        Settle();
        Assert.Equal("/menu/B", Newest);
    }

    /// <summary>
    /// A second question mark separates pairs just as "&amp;" does, and empty pairs are dropped. A
    /// name without "=" gets an empty value, and so does "a==b", where the b is lost. "%20" becomes
    /// a space, but "+" stays a plus.
    /// </summary>
    [Theory]
    [InlineData("?a=1?b=2&&c", "a=1 b=2 c=")]
    [InlineData("?a==b&d=%20x+", "a= d= x+")]
    public void Addresses_tell_what_the_screen_should_know(string query, string expected) =>
        Assert.Equal(expected, string.Join(' ', GroundMain.ParseQuery(query).Select(pair => $"{pair.Key}={pair.Value}")));

    [Fact]
    public void What_cannot_open_leaves_everything_as_it_is()
    {
        // With no part of the hub unlocked, the shop is closed. The refusal opens a dialog, which
        // is taken away so that it does not cover the next attempts.
        GameOption.Instance.UiUnlockFlag = 0;
        GroundMain.SetFrame("menu/ShopList");
        Frames(5);
        ScreenLocker.Unmodal();
        foreach (string nowhere in (string[])["menu/NoSuchScreen", "menu/MapDungeonList?Area=5", "menu/MapDungeon", "menu/MapFriendSelect?Dungeon=5"])
        {
            GroundMain.SetFrame(nowhere);
            Frames(5);
            if (ScreenLocker.IsModaled) ScreenLocker.Unmodal();
        }
        // A is already shown with this same address, so asking for it again must do nothing. An
        // address that names a parameter twice is refused with an exception at the call itself,
        // before any change begins.
        GroundMain.SetFrame("menu/A");
        Assert.Throws<ArgumentException>(() => GroundMain.SetFrame("menu/B?a=1&a=2"));
        Settle();
        Assert.Equal("/menu/A", Newest);
        // A has not even been told to finish or to save. So an address is checked before the
        // current screen is touched.
        Assert.Empty(steps);
    }

    /// <summary>Most screens come from a bundle that is always loaded, but this one does not.</summary>
    [Fact]
    public void A_screen_can_come_from_a_bundle_that_nobody_has_needed_yet()
    {
        // Throws the bundle out first, in case something has loaded it already. The wait below has
        // no fixed length, because loading comes before the screen can open.
        ResourceCache.Release("user");
        GroundMain.SetFrame("user/SozaiWindowBase");
        FramesUntil(() => Hub.CurrentFrame!.Name == "SozaiWindowBase");
    }

    /// <summary>The map must wait for the end of its story, however slowly the player reads. Meanwhile, touches must reach the story.</summary>
    [Fact]
    public void The_map_comes_when_its_story_has_been_read()
    {
        StoryEvent.Shared = [new("ch03m010_scene01", Occasion.Map, "D11001")];
        ScenarioEvent.Initialize();
        GroundMain.SetFrame("menu/MapMain");
        FramesUntil(() => DramaLogManager.Current is { IsDramaStarted: true });
        Frames(10);
        Assert.True(Pointers.Enabled);
        for (int i = 0; i < 60; i++) Frames(1, 1);
        // The change to the map must still be under way after all these frames, since the story
        // has not ended. Cancelling the story then lets it finish, and its lock must go too.
        Assert.NotNull(Hub.GetTransitionInfo());
        ScenarioScriptManager.Instance.DebugCancel = true;
        FramesUntil(() => !DramaLogManager.Instance.IsDramaStarted && Hub.GetTransitionInfo() == null && !ScreenLocker.IsLocked);
    }

    /// <summary>The player returns to the title during a story of the map. The screen with the map must not open any more.</summary>
    [Fact]
    public void A_story_of_the_map_can_be_left_for_the_title()
    {
        StoryEvent.Shared = [new("ch03m010_scene01", Occasion.Map, "D11001")];
        ScenarioEvent.Initialize();
        GroundMain.SetFrame("menu/MapMain");
        FramesUntil(() => DramaLogManager.Current is { IsDramaStarted: true });
        // Leaves while the change to the map is still waiting for the story. The test passes when
        // the start of the application is there again.
        GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
    }

    /// <summary>
    /// The numbers are the places of the answers in the dialog about a full warehouse. Each footer
    /// belongs to one way of making room, so finding it active shows that the screen opened in the
    /// right mode.
    /// </summary>
    [Theory]
    [InlineData(2, "SellFooter")]
    [InlineData(3, "DisassembleFooter")]
    public void A_full_warehouse_leads_to_where_room_is_made(int button, string footer)
    {
        UiaData.Instance.DialogLimitOverItem(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_ITEM_OVER);
        Answer(button);
        Settle();
        Assert.True(Hub.CurrentFrame!.Find(footer)!.Active);
    }

    [Theory]
    [InlineData("menu/A?x=1", true)]
    [InlineData("menu/NoSuchScreen", false)]
    public void Ways_are_closed_that_lead_nowhere(string path, bool isOpen)
    {
        // Stays inactive until the address is set, so that ScreenDoor already knows where it leads
        // when it begins to work.
        var way = new SceneObject("Way") { Active = false };
        way.Add<AppButton>();
        way.Add<ScreenDoor>().To = path;
        way.Active = true;
        Frames();
        Assert.Equal(isOpen, way.Get<AppButton>()!.Interactable);
    }

    /// <summary>While the player forms a party, the camera shows another side of the room. At home it must be in its own place.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("school")]
    [InlineData("update")]
    public void Home_is_seen_from_its_own_place(string? entry)
    {
        // The place is measured on a first visit, not written down as numbers, so the test holds
        // even if the room is arranged differently.
        GroundMain.SetFrame("menu/SchoolTop");
        var place = PlaceAt("/menu/SchoolTop");
        GroundMain.SetFrame("menu/CharcterPartyEdit?bg=false");
        // Makes sure that the camera has moved at all. Without this, the last comparison would
        // prove nothing.
        Assert.NotEqual(place, PlaceAt("/menu/CharcterPartyEdit"));
        // Home can be reached by an address or by a button of the menu, which is told from the
        // others by its object name, such as "Menu:school". Each way must put the camera back.
        if (entry == null) GroundMain.SetFrame("menu/SchoolTop?from=a-link");
        else Hub.Menu.OnButtonClick(new SceneObject("Menu:" + entry));
        Assert.Equal(place, PlaceAt("/menu/SchoolTop"));

        static System.Numerics.Vector3 PlaceAt(string screen)
        {
            FramesUntil(() => Newest == screen && !ScreenLocker.IsLocked);
            Settle();
            return MainCamera.Instance.GetMainCameraTransform().WorldPosition;
        }
    }

    [Fact]
    public void Whoever_may_not_see_the_workshop_yet_stays_at_home()
    {
        // With the workshop open, this same address leads on to SchoolLeftWindow. While it is
        // closed, neither the address nor the click below may move the player or the camera.
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.Strengthing, false);
        GroundMain.SetFrame("menu/SchoolTop?stateType=ITEM");
        FramesUntil(() => Newest == "/menu/SchoolTop" && !ScreenLocker.IsLocked);
        var home = Hub.CurrentFrame!.Get<GroundSchoolTop>()!;
        home.OnItemClickMove();
        Settle();
        Assert.Equal((GroundSchoolTop.SchoolSelectType.HOME, GroundSchool3DbjectManager.GroundCameraType.MAIN_CAMERA),
            (home.CurSchoolSelectType, SchoolTop3DController.Instance.groundSchool3DObjectManager_.CurCameraType));
    }

    [Fact]
    public void A_party_that_rests_can_go_on_while_an_empty_one_is_chosen()
    {
        // The first party rests on a run, while another preset is the chosen one. The mark must
        // therefore look at all parties and not just at the current one.
        var resting = EntryPoints.Core.Player.Parties.All[0];
        resting.Status = Const.PartyUnitPlayingStatus.SuspendPlay;
        resting.Dungeon = "D11001";
        resting.Floor = 2;
        GameData.Instance.UpdatePartyUnitAll();
        GameData.Instance.currentPrisetNo = 5;
        Go("menu/SchoolTop");
        Hub.CurrentFrame!.Get<GroundSchoolTop>()!.breakMark_.Click.Invoke();
        FramesUntil(() => Newest == "/menu/MapDungeonList");
    }

    [Fact]
    public void The_workshop_shows_which_of_its_doors_are_still_closed()
    {
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.CraftArmor, false);
        GroundMain.SetFrame("menu/CraftCreate");
        FramesUntil(() => Newest == "/menu/CraftCreate" && !ScreenLocker.IsLocked);
        // Only armor is closed, so the other two doors show that one lock does not spread. The
        // refusal must name the story as the condition.
        Assert.Equal((false, true, true), (Door("Armor").Interactable, Door("Ring").Interactable, Door("Expendables").Interactable));
        Assert.Contains("物語", Door("Armor").Refusal);

        static AppButton Door(string name) => Hub.CurrentFrame!.Find(name)!.GetBelow<ScreenDoor>().First().Get<AppButton>()!;
    }

    /// <summary>
    /// Each case closes one part of the game and then asks for a screen that needs it. The text
    /// names a part of the condition that the dialog must mention: a limit of levels, or the story.
    /// </summary>
    [Theory]
    [InlineData("menu/CharcterSelectBaseBorad?SetSelectMode=SelectTypeCharcterAwakeTarget", GameOption.UiUnlock.MemberAwake, "レベルの上限")]
    [InlineData("gacha/GachaTop", GameOption.UiUnlock.Gacha, "物語")]
    [InlineData("menu/CraftCreate", GameOption.UiUnlock.CraftOther, "物語")]
    public void A_closed_screen_says_what_opens_it(string screen, GameOption.UiUnlock part, string condition)
    {
        GameOption.Instance.SetUiUnlock(part, false);
        GroundMain.SetFrame(screen);
        FramesUntil(() => Dialogs.Any());
        Assert.Contains(condition, Dialogs.Single().m_textMainText.Text);
    }

    /// <summary>While a lesson disables the back key, a single dialog must stay open. But the key must still close a second dialog over it.</summary>
    [Fact]
    public void The_back_key_closes_what_was_opened_during_a_lesson()
    {
        Player.TakeOverInput();
        ScreenLocker.Instance.BackKeyDisabled = true;
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, "…");
        FramesUntil(() => Dialogs.Count() == 1 && !ScreenLocker.IsLocked);
        // Has to do nothing, so there is no event to wait for. The 60 frames give a dialog that
        // closes by mistake the time to disappear.
        Player.PressBack();
        Frames(60);
        Assert.Single(Dialogs);
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, "…");
        FramesUntil(() => Dialogs.Count() == 2 && !ScreenLocker.IsLocked);
        Frames(30);
        Player.PressBack();
        FramesUntil(() => Dialogs.Count() == 1);
        ScreenLocker.Instance.BackKeyDisabled = false;
    }

    /// <summary>During the opening, the player reaches the second area before the first one is cleared.</summary>
    [Theory]
    [InlineData(false, Const.DungeonIndex.D11002, true)]
    [InlineData(true, 0, false)]
    public void What_was_played_ahead_of_its_time_is_not_new(bool isPlayed, int next, bool isNew)
    {
        var progress = EntryPoints.Core.Player.Progress;
        // The first area is finished except for what is entered below. If D11002 has not been
        // cleared, it comes next and its area is new. If it was played ahead, the next one is
        // D11053, and no area may be announced as new.
        foreach (string dungeon in (string[])["D11001", "D11051"]) progress.RecordOf(dungeon).Clears = 1;
        if (isPlayed) progress.RecordOf("D11002").Clears = 1;
        // The case data holds 0 for D11053, whose number is looked up by name here.
        if (next == 0) next = (int)MasterTables.Shared.Key<dg.dungeon.Index>("D11053");
        MapOpenInfo.EnterDungeon((dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D11052"));
        Assert.Equal(((dg.dungeon.Index)next, isNew), (MapOpenInfo.Instance!.NextDungeon, MapOpenInfo.Instance.IsNextAreaNew));
        MapOpenInfo.Instance = null;
    }

    /// <summary>While the list of dungeons shows what a run has unlocked, it locks touches. A new day must end this lock.</summary>
    [Fact]
    public void A_new_day_gives_the_screen_back()
    {
        // Sets up the state after a run that has unlocked something: the information about it is
        // there, and the list of dungeons holds its lock. Then the last visit to the title is
        // moved to yesterday.
        MapOpenInfo.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001);
        ScreenLocker.Lock2();
        UiaData.Instance.SetLastFromTitle(GameData.GetNow().AddDays(-1));
        foreach (string screen in (string[])["menu/MapMain", "menu/B"]) GroundMain.SetFrame(screen);
        FramesUntil(() => Dialogs.Any());
        Frames(10);
        // Two changes were asked for at once, and both meet the new day. The player must be told
        // only once.
        Assert.Single(Dialogs);
        Answer(0);
        FramesUntil(() => Newest == "/menu/SchoolTop");
        FramesUntil(() => !ScreenLocker.IsLocked);
        Assert.Equal((null, false), (MapOpenInfo.Instance, ScreenLocker.LockForNewDungeon));
    }

    /// <summary>The hub is asked to begin with a screen that cannot open. The player must then begin at home.</summary>
    [Fact]
    public void Who_begins_nowhere_begins_at_home()
    {
        // The old hub stays reachable until the new scene has replaced it. Without this
        // comparison, the wait could end on the hub that is about to go.
        var before = Hub;
        GameData.Instance.SetInitialFrame("menu/MapDungeonList?Area=5");
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
        FramesUntil(() => GroundMain.Instance is { } now && now != before && now.CurrentFrame?.Name == "SchoolTop");
    }

    /// <summary>
    /// The opening movie is the first thing in the hub, and the game saves that it was played. If this save fails, the player must still reach the
    /// home screen.
    /// </summary>
    [Fact]
    public void A_film_that_cannot_be_noted_keeps_nobody_from_the_home()
    {
        var before = Hub;
        // The film is shown only to those who have cleared the first dungeon, so without this
        // record it would not begin.
        EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
        GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
        Requests.Running!.TestHook = _ => throw new RefusedException(nameof(BrennikErrorId.UNSUPPORTED_API_CALLED));
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
        FramesUntil(() => !MoviePlayer.IsMovieEnd);
        MoviePlayer.Stop();
        // Answers the message about the failed save. Only then are requests let through again, so
        // the failure has surely been met before.
        Answer(0);
        Requests.Running.TestHook = null;
        FramesUntil(() => GroundMain.Instance is { } now && now != before && now.CurrentFrame?.Name == "SchoolTop");
    }

    /// <summary>
    /// The party has defeated the boss, but has fallen afterwards. The movie shows the time after the dungeon was cleared, with a new friend. So it
    /// must wait.
    /// </summary>
    /// <param name="opening">The state of the opening. For players who have skipped it, the opening is over.</param>
    [Theory, InlineData(GameOption.OpeningHasBegun), InlineData(GameOption.OpeningIsOver)]
    public void Whoever_has_still_to_clear_the_first_dungeon_sees_no_film_before(uint opening)
    {
        var before = Hub;
        GameOption.Instance.OpeningState = opening;
        GameOption.Instance.OpeningFilm = GameOption.Film.IsDue;
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.GROUND);
        bool IsAtHome() => GroundMain.Instance is { CurrentFrame.Name: "SchoolTop" } now && now != before;
        // Waits for whichever comes first: a dungeon, the home screen or the film. So a film that
        // starts too early ends the wait and fails the check below, instead of letting the test
        // run on.
        FramesUntil(() => GameData.Instance.dungeon != null || IsAtHome() || !MoviePlayer.IsMovieEnd);
        // The film must also still be due, or the player would miss it after clearing the dungeon.
        Assert.Equal((true, GameOption.Film.IsDue), (MoviePlayer.IsMovieEnd, GameOption.Instance.OpeningFilm));
    }

    [Fact]
    public void Somebody_elses_character_has_a_screen()
    {
        var stranger = new PartyStatus();
        stranger.ReadBaseParameter((dg.creature.Index)Const.CreatureIndex.PRIEST_04_01, 9);
        Hub.OnOpenCharcterDetailWindowFromOtherMember(stranger, gacha: false, lvlMax: true, showTerrainEffect: false);
        Settle();
        var detail = Hub.CurrentFrame!.Get<GroundCharacterDetailBase>()!;
        Assert.Equal((stranger.Name, true, false), (detail.Title.name_.Text, detail.Portrait.FriendCaption.Active, detail.Portrait.LockButton.Active));
        // The large picture lies over the same screen. The first step back may only close it,
        // which brings the card back, and the second one leaves for A.
        detail.ShowPicture(true);
        GroundMain.Back();
        Settle();
        Assert.True(detail.Card.Active);
        GroundMain.Back();
        Settle();
        Assert.Equal("/menu/A", Newest);
    }

    /// <summary>
    /// The scheme ends at the first ":///", so the one inside the query does no harm. An empty path
    /// means home, and "rescue" is a short name for the list of rescues. C takes no links, so A
    /// stays.
    /// </summary>
    [Theory]
    [InlineData("qel:///menu/B?from=a:///b", "/menu/B")]
    [InlineData("quorlane-12024328:///", "/menu/SchoolTop")]
    [InlineData("qel:///rescue?id=1", "/menu/MapRescueList")]
    [InlineData("qel:///menu/C", "/menu/A")]
    public void Links_lead_where_they_may(string link, string screen)
    {
        Go(link);
        Assert.Equal(screen, Newest);
    }

    /// <summary>A page closes the curtain before it leads to another screen. The curtain must open again, even if links must not open that screen.</summary>
    [Theory]
    [InlineData("menu/B?tab=2", "/menu/B")]
    [InlineData("menu/C", "/menu/A")]
    public void Nobody_who_follows_a_link_in_a_page_is_left_behind_the_curtain(string path, string screen)
    {
        // The answer is true even for C: the message counts as a link of the hub, although the
        // screen then refuses it.
        Assert.True(UiaData.Instance.OpenFromWebViewMessage(GroundMain.SCHEME + path, allowSetFrame: true));
        Settle();
        Assert.Equal((screen, true), (Newest, Fader.Instance.IsFadeined(FadeConst.Pattern.TOP)));
    }

    [Theory]
    [InlineData("menu/CharcterStrengthening?UniqueId=99999")]
    [InlineData("menu/CharacterOverLimit?UniqueId=x")]
    [InlineData("menu/CharcterAwake")]
    [InlineData("menu/MapSpecialArea")]
    [InlineData("menu/MapSpecialArea?Area=7")]
    public void Links_to_nobody_and_nothing_lead_back(string link)
    {
        GroundMain.SetFrame(link);
        // The screen does open first and then goes back by itself. Without this wait, the next one
        // would end at once, because A is still shown.
        FramesUntil(() => Newest != "/menu/A");
        FramesUntil(() => Newest == "/menu/A");
    }

    /// <summary>
    /// Built from the name of the current screen alone. The "/menu/" in front is fixed and says
    /// nothing about the bundle from which the screen came.
    /// </summary>
    static string Newest => "/menu/" + Hub.CurrentFrame!.Name;

    static void Go(string path)
    {
        GroundMain.SetFrame(path);
        Settle();
    }

    /// <summary>
    /// Lets a fixed number of frames pass and asks for no condition, so it also works while touches
    /// are locked. Where loading or a server decides how long it takes, tests use FramesUntil
    /// instead.
    /// </summary>
    static void Settle() => Frames(150);

    /// <summary>
    /// Hands out a copy and empties the list, so that each call tells only what has happened since
    /// the one before.
    /// </summary>
    static List<string> Steps()
    {
        var heard = steps.ToList();
        steps.Clear();
        return heard;
    }
}
