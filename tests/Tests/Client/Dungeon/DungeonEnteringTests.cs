using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;
using GameData = Quorlane.Client.GameData;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests the way from the hub into a dungeon.</summary>
public sealed class DungeonEnteringTests : GameTest
{
    static readonly dg.dungeon.Index first = (dg.dungeon.Index)Const.DungeonIndex.D11001, limited = (dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D13005");

    static UiaPlayer Player => UiaData.Instance.Player;

    public DungeonEnteringTests()
    {
        // Begin on a Wednesday, because the market must be closed.
        SetDay.Begin("2026-12-16");
        EnterHub();
        Newcomer.KnowStory();
    }

    static void Enter(dg.dungeon.Index dungeon) => DungeonEntering.EnterDungeon(dungeon, 0, null, -1, false, new() { RentalCheck = true });

    [Fact]
    public void A_newcomer_s_first_dungeon_is_paid_once_and_entered_as_its_copy()
    {
        var dungeon = GameData.Instance.GetDungeonDataInfo(first);
        int before = Player.Stamina.GetCurrent(), cost = dungeon.GetUseStamina();
        GroundMapDungeonHeader? plate = null;
        GroundMapDungeonHeader.PlaceHeader(GroundMain.Instance!.Object, ref plate).Init(dungeon, GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId));
        string promised = plate!.LimitRescueText.Text;
        Enter(first);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        Assert.Equal((before - cost, Const.DungeonIndex.D01050), (Player.Stamina.GetCurrent(), (int)GameData.Instance.ReadCurrentPartyUnitInDungeon().dungeonIndex));
        Assert.Equal(("救助なし", false), (promised, EntryPoints.Core.Runs.Play!.Run.CanBeRescued));
        // The first bag of a new player is already packed.
        Assert.Contains(EntryPoints.Core.Runs.Play!.Run.Bag.Items, item => item.Type.Code == "FOOD_RICE_1");
    }

    [Fact]
    public void A_party_that_is_refused_stays_and_the_player_can_go_on()
    {
        Player.RestrictionDungeon.IncrementEnteringInfo(limited);
        Enter(limited);
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => !ScreenLocker.IsLocked);
        Assert.Equal((1, Const.PartyUnitPlayingStatus.OnGround), (Player.RestrictionDungeon.GetTodayCount(limited), GameData.Instance.GetPartyUnit(0)!.PlayingStatus));
    }

    /// <summary>
    /// New players have no map yet on which they could choose the floor of the portal. So the party must go through the portal automatically.
    /// </summary>
    [Fact]
    public void A_portal_leads_newcomers_back_by_itself()
    {
        GameOption.Instance.OpeningState = GameOption.FirstDungeonIsCleared;
        EntryPoints.Core.Player.Progress.RecordOf("D11002").PortalFloor = 3;
        GroundMain.SetFrame(GroundOpening.PathOutOfSchool);
        FramesUntil(() => EntryPoints.Core.Runs.Play != null);
        Assert.Equal((Const.DungeonIndex.D01051, 3), ((int)EntryPoints.Core.Runs.Play!.Run.Dungeon.Key(), EntryPoints.Core.Runs.Play.Run.FloorNumber));
    }

    /// <summary>After the end of the story, the tower sends for a party. The first party is empty here, so the second one must go if it has members.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_tower_calls_whoever_is_ready_and_otherwise_waits(bool isSecondReady)
    {
        var player = EntryPoints.Core.Player;
        var data = GameData.Instance;
        player.Progress.RecordOf("D11021").Clears = 1;
        if (isSecondReady) player.Parties.All[0].Members.CopyTo(player.Parties.All[1].Members, 0);
        Array.Clear(player.Parties.All[0].Members);
        data.UpdatePartyUnitAll();
        data.RefreshWarehouse();
        var thing = data.GetItemWarehouse().First(item => item.OwnerXid == 0);
        var bag = data.GetCurrentItemBagSet();
        bag.Clear();
        bag.AddItem(thing.XId, (uint)thing.Id, 0);
        bag.UpdateBagSetToNative();
        GroundMain.SetFrame($"menu/MapDungeonList?Area={data.GetDungeonDataInfo(first).AreaId}");
        if (isSecondReady)
        {
            FramesUntil(() => data.dungeon is { IsInputEnable: true });
            Assert.Equal((1, Const.DungeonIndex.D01200), (EntryPoints.Core.Runs.Ticket!.Party, (int)data.ReadCurrentPartyUnitInDungeon().dungeonIndex));
            Assert.Equal((int)thing.XId, Assert.Single(EntryPoints.Core.Runs.Play!.Run.Setup.Bag).Id);
            EntryPoints.Core.Runs.Play!.Do(new(Act.Suspend));
            FramesUntil(() => !GameSceneManager.Instance.IsChanging && GroundMain.Instance is { CurrentFrame: not null });
            data.currentPrisetNo = 1;
            Scenes.FindComponent<GroundSchoolTop>()!.OnClickSuspendDungeon(data.IsSuspendDungeon());
            FramesUntil(() => data.dungeon is { IsInputEnable: true });
            // This dungeon ends with a story, and without the page that counts what the run has brought.
            Homecomer.EndRun(Outcome.Clear);
            FramesUntil(Home);
            Assert.Equal("SchoolTop", GroundMain.Instance!.CurrentFrame!.Name);
            return;
        }
        FramesUntil(() => GroundMain.Instance is { CurrentFrame.Name: "MapDungeonList" } hub && hub.GetTransitionInfo() == null);
        Assert.Null(data.dungeon);
    }

    /// <summary>The map shows a secret place for some hours after the player has found it. The player can enter the place once.</summary>
    [Fact]
    public void A_place_that_was_found_can_be_entered_once()
    {
        var data = GameData.Instance;
        var place = (dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>("D14001");
        var area = data.GetWorldAreaDataInfo((world.area.Index)data.GetDungeonDataInfo(place).AreaId);
        Assert.DoesNotContain(Open(), open => open.Index == area.Index);
        Player.FriendDungeon.AddDiscoveredArea(5, (int)area.Index, GameData.GetNow().AddHours(5));
        Assert.Contains(Open(), open => open.Index == area.Index);
        Enter(place);
        FramesUntil(() => data.dungeon is { IsInputEnable: true });
        Assert.True(area.IsKnown);
        Homecomer.EndRun(Outcome.Clear);
        FramesUntil(Home);
        Assert.Equal(("MapEventArea", false), (GroundMain.Instance!.CurrentFrame!.Name, area.IsKnown));

        static world.area.DataInfo[] Open() => GroundMapEventArea.GetCurrentActiveAreas(GameData.GetNow());
    }

    /// <summary>
    /// A suspended run must continue in a place that is closed today, such as the market. Rescuers can also be in a place that their player has not
    /// reached yet.
    /// </summary>
    [Theory]
    [InlineData("D13006", false)]
    [InlineData("D11015", true)]
    [InlineData("D21001", true)]
    [InlineData("D13007", true)]
    public void A_party_can_go_on_where_nobody_else_gets_in(string place, bool helps)
    {
        var player = EntryPoints.Core.Player;
        var data = GameData.Instance;
        player.Progress.RecordOf("D13005").Clears = 1;
        player.Purse.Materials.Remove("UNLOCK_KEY");
        var party = player.Parties.All[0];
        party.Status = helps ? Const.PartyUnitPlayingStatus.SuspendResq : Const.PartyUnitPlayingStatus.SuspendPlay;
        party.Dungeon = place;
        party.Floor = 2;
        data.InitializeParameter();

        var dungeon = data.GetDungeonDataInfo(data.IsSuspendDungeon());
        GroundMain.SetFrame($"menu/MapDungeonList?Area={dungeon.AreaId}&Difficulty={dungeon.DifficultyNumber}");
        FramesUntil(IsAtRest);
        var row = Scenes.FindComponent<GroundMapDungeonList>()!.ScrollList.Items.Select(item => item.Obj!.Get<GroundMapDungeonListItem>()!)
            .First(row => row.Dungeon.Index == dungeon.Index);
        Assert.True(row.TopPanel.Interactable && !row.LockPanel.Object.Active);
        row.OnTopPanelClick();
        FramesUntil(() => row.BottomPanel is { ResumeButton.Active: true });
        FramesUntil(IsAtRest);

        static bool IsAtRest() => GroundMain.Instance is { CurrentFrame.Name: "MapDungeonList" } hub && hub.GetTransitionInfo() == null;
    }

    /// <param name="rests">Whether the player suspends the run. Otherwise the game goes back to the title during the run.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_run_that_was_left_goes_on(bool rests)
    {
        Enter(first);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        HintManager.Instance.AllOpenFlag();
        var seed = EntryPoints.Core.Runs.Play!.Run.Setup.Seed;
        if (rests)
        {
            // Press the menu button again and again, because the game ignores touches while other things are happening.
            int frame = 0;
            FramesUntil(() =>
            {
                Homecomer.CloseNextScreen();
                if (frame % 60 == 0) GameData.Instance.dungeon!.OnClickMenuButton();
                frame++;
                return GameData.Instance.dungeon!.menuPanel_.Active;
            });
            GameData.Instance.dungeon!.OnClickMenuSuspendButton();
            Answer();
        }
        else GameSceneManager.Instance.RestartApplication(false);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        if (rests) DungeonEntering.EnterDungeonWithResume(first);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        Assert.Equal((seed, null), (EntryPoints.Core.Runs.Play!.Run.Setup.Seed, EntryPoints.Core.Runs.Play.Run.Ending));
    }

    /// <summary>Whether the game core refuses to let the party in, although it has just allowed it.</summary>
    bool isClosed;

    protected override object? OnCoreCall(string name, object?[] arguments) =>
        isClosed && name == "KorvoCall_EdiAPI_V8__" && (int)arguments[0]! == (int)KorvoConst.MsgV8.EnterDungeon ? (int)Const.ResultCode.EnterDungeonError_NotOpenDungeon : null;

    [Fact]
    public void An_entry_that_is_closed_meanwhile_costs_nothing()
    {
        int before = Player.Stamina.GetCurrent();
        isClosed = true;
        Enter(first);
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Assert.StartsWith("ここに入れる期間", Dialogs.Single().m_textMainText.Text);
        Answer();
        FramesUntil(() => !ScreenLocker.IsLocked);
        Assert.Equal((before, Const.PartyUnitPlayingStatus.OnGround), (Player.Stamina.GetCurrent(), GameData.Instance.GetPartyUnit(0)!.PlayingStatus));
        isClosed = false;
        Enter(first);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
    }

    /// <summary>If the server refuses to save the step, the party, its bag, the stamina and the run must be as before. The next attempt must succeed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_step_into_a_dungeon_that_cannot_be_saved_is_taken_back(bool goesOn)
    {
        var data = GameData.Instance;
        var core = EntryPoints.Core;
        if (goesOn)
        {
            Enter(first);
            FramesUntil(() => data.dungeon is { IsInputEnable: true });
            core.Runs.Play!.Do(new(Act.Suspend));
            FramesUntil(Home);
        }
        string before = Situation();
        Requests.Running!.TestHook = place =>
        {
            if (place == "within" && core.Player.Parties.All[0].IsInDungeon) throw new RefusedException("UNSUPPORTED_API_CALLED");
        };
        Go();
        Answer();
        FramesUntil(() => !ScreenLocker.IsLocked);
        Requests.Running!.TestHook = null;
        Assert.Equal(before, Situation());
        Assert.Null(core.Runs.Play);

        Go();
        FramesUntil(() => data.dungeon is { IsInputEnable: true });
        Assert.Equal(Const.PartyUnitPlayingStatus.InDungeonPlay, data.GetPartyUnit(0)!.PlayingStatus);

        void Go()
        {
            if (goesOn) DungeonEntering.EnterDungeonWithResume(first);
            else Enter(first);
        }

        string Situation() => $"{data.GetPartyUnit(0)!.PlayingStatus} {core.Player.Parties.All[0].Status} {core.Player.Parties.All[0].Bag.Count} {Player.Stamina.GetCurrent()} "
            + (core.Runs.HasSavedRun(0) ? Convert.ToHexString(System.Security.Cryptography.SHA256.HashData(File.ReadAllBytes(Path.Combine(core.Folder!, "runs", "party0.run")))) : "");
    }

    static bool Home()
    {
        Homecomer.CloseNextScreen();
        return !GameSceneManager.Instance.IsChanging && GroundMain.Instance is { CurrentFrame: not null };
    }

    /// <summary>The program ends after the last step of a run, but before the save that follows this step.</summary>
    [Fact]
    public void A_run_that_was_won_in_the_last_moment_comes_home()
    {
        Enter(first);
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        var runs = EntryPoints.Core.Runs;
        runs.Play!.Run.End(Outcome.Clear);
        runs.Begin(runs.Ticket!, runs.Play.Run);
        GameLoop.Reset();
        EntryPoints.Core = new();
        EnterHub();
        FramesUntil(() =>
        {
            Homecomer.CloseNextScreen();
            return GroundMain.Instance != null;
        });
        Assert.Equal(1, EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears);
    }

    static void Answer()
    {
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => !ScreenLocker.IsOpenCommonDialog);
    }

    [Theory]
    [InlineData("D11001", 9, EDungeonRestrictionState.NONE, -1)]
    [InlineData("D13005", 2, EDungeonRestrictionState.AVAILABLE, 1)]
    [InlineData("D13005", 3, EDungeonRestrictionState.UNAVAILABLE, 0)]
    [InlineData("D13006", 4, EDungeonRestrictionState.AVAILABLE_VESTREL, 0)]
    public void Some_dungeons_can_be_entered_a_few_times_a_day(string code, int entries, EDungeonRestrictionState state, int left)
    {
        var dungeon = (dg.dungeon.Index)MasterTables.Shared.Key<dg.dungeon.Index>(code);
        for (int i = 0; i < entries; i++) Player.RestrictionDungeon.IncrementEnteringInfo(dungeon);
        Assert.Equal((state, left), (UiaData.Instance.GetEnteringRestrictionStatus(dungeon), UiaData.Instance.GetRestrictionDungeonRemainingCountToday(dungeon)));
    }
}
