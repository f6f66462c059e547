using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.BackendService.Town;
using Quorlane.Client.Backend;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;
using static Quorlane.Client.PlayerData.UiaPlayer.CRescueRequest;
using static Quorlane.Records.Const;
using static Quorlane.TestScenes.Neighbours;
using GameData = Quorlane.Client.GameData;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests fallen parties, and the players who come to rescue them.</summary>
public sealed class RescueTests : GameTest
{
    static readonly Resident[] residents = TableReader.Read<Resident>("server/residents");
    static readonly dg.dungeon.Index first = (dg.dungeon.Index)DungeonIndex.D11001;

    static UiaData Server => UiaData.Instance;
    static UiaPlayer Me => Server.Player;
    static PartyUnitPlayingStatus Party => GameData.Instance.GetPartyUnit(0)!.PlayingStatus;

    public RescueTests()
    {
        EnterHub();
        SkData.LetOthersCatchUp();
    }

    /// <summary>Waits until the party is in the dungeon and can move. Closes all hints on the way.</summary>
    static void WaitForDungeon() => FramesUntil(() =>
    {
        Homecomer.CloseNextScreen();
        return GameData.Instance.dungeon is { IsInputEnable: true } && !EntryPoints.Core.RunScreen.Director.IsBusy;
    });

    /// <summary>Ends the run with the given outcome, and brings the party home.</summary>
    static void EndRunAndGoHome(Outcome outcome)
    {
        WaitForDungeon();
        var play = EntryPoints.Core.Runs.Play!;
        play.Run.End(outcome);
        play.Changed!([]);
        BringHome();
    }

    static void FallAndCall()
    {
        DungeonEntering.EnterDungeon(first, 0, null, -1, false, new());
        EndRunAndGoHome(Outcome.Request);
        Assert.Equal((ERescueState.WAIT, PartyUnitPlayingStatus.Request), (Me.RescueRequest.State, Party));
        // New players play a copy of the dungeon. But the map must show the party in the original one.
        Assert.Equal((first, first), (GameData.Instance.IsRescueDungeon(), Me.RescueRequest.Place));
    }

    /// <summary>Returns the texts of all notifications that were sent to a player.</summary>
    static string[] PushedTo(int player) =>
        [.. Requests.Idle.Data.Read("SELECT json FROM journal WHERE player = ?1 AND event = 'PUSH'", row =>
            JsonSerializer.Deserialize<PushPayload>(row.GetString(0))!.Message, player)];

    /// <summary>Lets ten simulated players try to rescue the party. One of them must succeed.</summary>
    static void LetHelpCome()
    {
        var now = Fate.UtcNow;
        for (int i = 0; i < 10; i++)
        {
            var resident = residents[^(i + 1)];
            new Rescues(new(Requests.Idle, resident, now), resident, now, resident.RandomAt(now)).RescuePlayer(onlyActivePlayers: true);
        }
    }

    /// <summary>Lets the game look for a rescuer by itself, while the server refuses this. The player must not be disturbed by a message.</summary>
    static void FailToLookForHelp()
    {
        FramesUntil(() => !Server.IsLocked);
        int asked = 0;
        Requests.Running!.TestHook = _ =>
        {
            asked++;
            throw new RefusedException("UNSUPPORTED_API_CALLED");
        };
        Server.OwnRescue.nextCheck = default;
        Frames(40);
        Requests.Running!.TestHook = null;
        Assert.Equal((1, false), (asked, Dialogs.Any(dialog => dialog.m_textTitleText.Text == "まだ使えません")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_party_that_was_rescued_goes_on_or_home_and_its_rescuer_is_thanked_once(bool goesHome)
    {
        int friend = (int)SendAs(residents[^1].Device, "GetPlayerStatus")["player_id"]!;
        Requests.Idle.Data.Run("INSERT INTO friends (player, friend, since) VALUES (?1, ?2, 0)", Me.PlayerId, friend);
        FallAndCall();
        Assert.Contains(Me.RescueRequest.GetDungeonName(), Assert.Single(PushedTo(friend)));
        FailToLookForHelp();
        LetHelpCome();
        Server.OwnRescue.nextCheck = default;
        FramesUntil(() => NotificationWindow.Instance.MainText.Text.StartsWith("助けが来ました"));
        WaitForSuccess(Server.UpdateRescueWait());
        Assert.Equal(ERescueState.RESCUED, Me.RescueRequest.State);
        var rescuer = Server.CacheRescueWorker[0];
        Assert.True(rescuer is { RewardSendable: true, OtherPlayer.IsValid: true });

        // The player can thank a rescuer only once.
        for (int i = 0; goesHome && i < 2; i++) WaitForSuccess(Server.SendRescueReward(Me.RescueRequest.RescueId, rescuer.PlayerId));
        GroundMain.SetFrame("menu/MapRescueDesc");
        ReadNewsUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "MapRescueDesc" && !ScreenLocker.IsLockedOrModal);
        Scenes.FindComponent<GroundMapRescueDesc>()!.OnRebornButtonClick(goesHome);
        // Agree to everything, including thanks and a friend request.
        FramesUntil(() =>
        {
            Homecomer.CloseNextScreen();
            return GameSceneManager.Instance.IsChanging;
        });
        var device = residents.First(resident => (int)SendAs(resident.Device, "GetPlayerStatus")["player_id"]! == rescuer.PlayerId).Device;
        var thanks = SendAs(device, "GetMessageQueues", new { criteria = new MessageCriteria(), ipp = 30 })["message_queues"]!.AsArray();
        Assert.Single(thanks, message => (int)message!["from_player_id"]! == Me.PlayerId && (string?)message["message"]!["kind"] == SkConst.IM_KIND_RESCUE_REWARD_POINT);

        if (goesHome) BringHome();
        else FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        FramesUntil(() => ScreenLocker.Instance is { lockCount_: 0, lockCountTutorial_: 0 });
        Assert.Equal((ERescueState.NONE, goesHome ? PartyUnitPlayingStatus.OnGround : PartyUnitPlayingStatus.InDungeonPlay), (Me.RescueRequest.State, Party));
    }

    /// <param name="isTimeOver">Whether the time for a rescue has passed. The player then hears of it at home.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_party_that_nobody_saves_goes_to_hospital(bool isTimeOver)
    {
        FallAndCall();
        if (isTimeOver)
        {
            Me.RescueRequest.SetRescueInfo(new() { enableFlag = 1, dungeonIndex = Me.RescueRequest.DungeonIndex, startFloorIndex = 1, deadFloorIndex = 1 }, new(new JsonObject
            {
                ["shared_resource"] = new JsonObject { ["id"] = Me.RescueRequest.RescueId, ["expired_at"] = SkUtil.ToUnixTime(GameData.GetNow().AddMinutes(-1)) },
            }));
            TestScenes.Player.TakeOverInput();
            GroundMain.SetFrame("menu/MapRescueList");
            ReadNewsUntil(() => GroundMain.Instance!.CurrentFrame!.Name == "MapRescueList" && !ScreenLocker.IsLockedOrModal);
            GroundMain.SetFrame("menu/SchoolTop");
            ReadNewsUntil(() => GameData.Instance.dungeon != null);
        }
        else
        {
            WaitForSuccess(Server.CheckRescueCancel());
            WaitForSuccess(Server.RescueGiveUp());
        }
        BringHome();
        Assert.Equal((ERescueState.NONE, PartyUnitPlayingStatus.OnGround, true), (Me.RescueRequest.State, Party, GameData.Instance.IsPartyInHospital(0)));
        // The home room must not be as dark as the floor on which the party fell.
        Assert.Equal(SpotView.Type.NONE, SpotView.Instance.SpotType);
    }

    /// <summary>If the file of the run has disappeared, the party must be at home after the next start.</summary>
    [Fact]
    public void Nobody_waits_for_rescue_whose_run_has_vanished()
    {
        FallAndCall();
        EntryPoints.Core.Runs.DeleteSavedRun(0);
        WaitForSuccess(Server.Init1());
        Assert.Equal((PartyUnitPlayingStatus.OnGround, ERescueState.NONE), (Party, Me.RescueRequest.State));
    }

    /// <summary>If the server refuses to save the return, nothing may change. The player can then try again.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_return_that_cannot_be_saved_can_be_tried_again(bool givesUp)
    {
        FallAndCall();
        if (!givesUp) Me.RescueRequest.Succeed();
        var core = EntryPoints.Core;
        var state = Me.RescueRequest.State;
        Refuse(() => core.Player.Parties.All[0].IsInDungeon);
        var way = Return();
        AnswerUntil(() => way.IsSettled, 0);
        Requests.Running!.TestHook = null;
        Assert.Equal((false, state, PartyUnitPlayingStatus.Request, null), (way.IsResolved, Me.RescueRequest.State, Party, core.Runs.Play));
        WaitForSuccess(Return());
        if (givesUp) BringHome();
        else FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        Assert.Equal((ERescueState.NONE, givesUp ? PartyUnitPlayingStatus.OnGround : PartyUnitPlayingStatus.InDungeonPlay), (Me.RescueRequest.State, Party));

        Promise Return() => givesUp ? Server.RescueGiveUp() : Server.RescueReborn(isEscape: false);
    }

    /// <param name="triesAgain">Whether the player tries to call again. Otherwise no rescuer hears of the party, and it comes home all the same.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_call_that_the_server_refuses_is_not_told_as_sent(bool triesAgain)
    {
        DungeonEntering.EnterDungeon(first, 0, null, -1, false, new());
        WaitForDungeon();
        var core = EntryPoints.Core;
        var play = EntryPoints.Core.Runs.Play!;
        Refuse(() => core.Player.Parties.All[0].Status == PartyUnitPlayingStatus.Request);
        play.Run.End(Outcome.Request);
        play.Changed!([]);
        AnswerUntil(() => Question != null, 0);
        Requests.Running!.TestHook = null;
        FramesUntil(() =>
        {
            Question?.Close(triesAgain ? 0 : 1);
            return Question == null;
        });
        if (triesAgain) BringHome();
        else
        {
            TestScenes.Player.TakeOverInput();
            ReadNewsUntil(() =>
            {
                Homecomer.CloseNextScreen();
                return GroundMain.Instance != null && Party == PartyUnitPlayingStatus.OnGround;
            });
        }
        Assert.Equal((triesAgain ? ERescueState.WAIT : ERescueState.NONE, !triesAgain), (Me.RescueRequest.State, GameData.Instance.IsPartyInHospital(0)));
    }

    static CommonDialog? Question => Dialogs.FirstOrDefault(dialog => dialog.m_textMainText.Text.Contains("もう一度"));

    static void Refuse(Func<bool> when) => Requests.Running!.TestHook = place =>
    {
        if (place == "within" && when()) throw new RefusedException("UNSUPPORTED_API_CALLED");
    };

    static void AnswerUntil(Func<bool> holds, int answer) => FramesUntil(() =>
    {
        if (holds()) return true;
        Dialogs.FirstOrDefault()?.Close(answer);
        return false;
    });

    /// <summary>Other parties may have been waiting for longer, but the help is for the party that has called.</summary>
    [Fact]
    public void The_party_that_has_called_is_rescued()
    {
        FallAndCall();
        var all = EntryPoints.Core.Player.Parties.All;
        var data = GameData.Instance;
        all[1].Status = all[0].Status;
        all[1].Dungeon = all[0].Dungeon;
        all[1].Floor = all[0].Floor;
        all[0].Dungeon = "D11002";
        all[0].Floor = 2;
        data.UpdatePartyUnitAll();
        Assert.Equal((1, false), (data.GetRescuePartyIndex(), data.WaitsForRescueInVain));
        Me.RescueRequest.Cancel(resetHospitalization: true);
        Assert.Equal((0, true), (data.GetRescuePartyIndex(), data.WaitsForRescueInVain));
    }

    /// <summary>The second party gets no help and goes to hospital. This must not end the first party's call.</summary>
    [Fact]
    public void Where_two_parties_fall_help_comes_to_the_one_that_has_called()
    {
        var core = EntryPoints.Core;
        var data = GameData.Instance;
        core.Player.Receive(new(RewardSort.Character, "polka", 1, 30));
        core.Player.Parties.All[1].Members[0] = core.Player.Characters.Last().Id;
        data.UpdatePartyWarehouse(true);
        data.UpdatePartyUnitAll();
        core.Player.Progress.RecordOf("D11001").Clears = 1;
        DungeonEntering.EnterDungeon(first, 1, null, -1, false, new());
        EndRunAndGoHome(Outcome.Suspend);
        ReadNewsUntil(() => !ScreenLocker.IsLockedOrModal);
        DungeonEntering.EnterDungeon(first, 0, null, -1, false, new());
        AnswerUntil(() => data.dungeon != null, 0);
        EndRunAndGoHome(Outcome.Request);
        int id = Me.RescueRequest.RescueId;
        ReadNewsUntil(() => !ScreenLocker.IsLockedOrModal);
        DungeonEntering.EnterDungeonWithResume(first);
        FramesUntil(() => data.dungeon is { IsInputEnable: true });
        EndRunAndGoHome(Outcome.Dead);
        Assert.Equal((ERescueState.WAIT, id, PartyUnitPlayingStatus.Request, PartyUnitPlayingStatus.OnGround, true),
            (Me.RescueRequest.State, Me.RescueRequest.RescueId, Party, data.GetPartyUnit(1)!.PlayingStatus, data.IsPartyInHospital(1)));
        LetHelpCome();
        WaitForSuccess(Server.UpdateRescueWait());
        Assert.Equal((ERescueState.RESCUED, 0), (Me.RescueRequest.State, data.GetRescuePartyIndex()));
        ReadNewsUntil(() => !ScreenLocker.IsLockedOrModal);
        WaitForSuccess(Server.RescueReborn(isEscape: false));
        FramesUntil(() => data.dungeon is { IsInputEnable: true });
        Assert.Equal((ERescueState.NONE, PartyUnitPlayingStatus.InDungeonPlay), (Me.RescueRequest.State, Party));
    }

    /// <summary>A player who only wants to go on need not know how to form parties. So the game must find other characters by itself.</summary>
    [Fact]
    public void Others_take_the_place_of_a_party_that_waits_until_it_is_back()
    {
        var player = EntryPoints.Core.Player;
        var data = GameData.Instance;
        player.Parties.All[0].Members = [.. player.Characters.Select(friend => friend.Id)];
        FallAndCall();
        Assert.Equal((false, 0), SetOut());
        player.Receive(new(RewardSort.Character, "polka", 1, 30));
        Assert.Equal((true, 1), SetOut());
        Assert.Equal([player.Characters.Last().Id], player.Parties.All[1].Members.Where(id => id != 0));
        // A character in hospital can leave at once, but this costs an item.
        player.Characters.Last().HospitalUntil = int.MaxValue;
        Assert.Equal((false, 1), SetOut());
        int held = data.GetDischargeOneCount();
        WaitForSuccess(StandIns.HelpToGetParty(first).AsPromise());
        Assert.Equal((true, 1, held - 1), (SetOut().IsAnybodyLeft, data.currentPrisetNo, data.GetDischargeOneCount()));
        // If other characters are chosen later, the game must still remember which party they stand in for.
        player.Characters.Last().HospitalUntil = int.MaxValue;
        player.Receive(new(RewardSort.Character, "sen", 1, 30));
        Assert.Equal((true, 2), SetOut());
        player.Parties.All[0].Status = PartyUnitPlayingStatus.OnGround;
        Assert.Equal((true, 0), SetOut());
        // The party is back from its errand, and the player only has to welcome it. So no other party may take its place.
        Assert.Equal(ResultCode.NoError, GroundDispatchUtil.EnterDungeon(first, 0, 0));
        Assert.Equal((true, 2), SetOut());
        Fate.Set(Fate.UtcNow.AddHours(1), 1);
        Assert.Equal((false, 0), SetOut());
        GroundDispatchUtil.QuitDungeon(0, isCancel: true);
        // A party that the player has only looked at for an errand must not go. A party that the player has chosen must go.
        StandIns.SelectTemporarily(2);
        Assert.Equal((true, 0), SetOut());
        data.currentPrisetNo = 2;
        Assert.Equal((true, 2), SetOut());
        // An empty party has no members who could come back to it.
        data.currentPrisetNo = 5;
        Assert.Equal((true, 0), SetOut());
        StandIns.SelectUsual();
        Assert.Equal(0, data.currentPrisetNo);

        (bool IsAnybodyLeft, int Party) SetOut()
        {
            bool isAnybodyLeft = false;
            WaitForSuccess(Look().AsPromise());
            return (isAnybodyLeft, data.currentPrisetNo);

            async Routine Look() => isAnybodyLeft = await StandIns.TrySelectReadyParty(first);
        }
    }

    /// <summary>Closes news until the condition holds, because other news may come first.</summary>
    static void ReadNewsUntil(Func<bool> holds)
    {
        int frame = 0;
        FramesUntil(() =>
        {
            frame++;
            if (frame % 20 == 0 && ScreenLocker.IsModaled) TestScenes.Player.PressBack();
            return holds();
        });
    }

    /// <summary>A player who is no friend and no rescuer can send any message.</summary>
    [Theory]
    [InlineData(SkConst.IM_KIND_SUCCEED_RESCUING, 0)]
    [InlineData(SkConst.IM_KIND_START_RESCUING, 0)]
    [InlineData(SkConst.IM_KIND_RESCUE_REWARD_POINT, 10)]
    public void Messages_of_strangers_change_nothing(string kind, int value)
    {
        FallAndCall();
        int me = (int)SendAs(Service.Here, "GetPlayerStatus")["player_id"]!;
        string message = $$"""{"kind":"{{kind}}","int_val1":{{(value != 0 ? value : Me.RescueRequest.RescueId)}}}""";
        SendAs(residents[0].Device, "SendMessageQueues", new { playerIds = new[] { me }, message, label = 1, expiredAt = "", serverDeleteFlag = false });
        WaitForSuccess(Server.UpdateRescueWait());
        Assert.Equal((ERescueState.WAIT, 0, 0), (Me.RescueRequest.State, Server.CacheRescueWorker.Count, Me.Restructure.RescuePoint));
    }

    /// <param name="isForgotten">
    /// Whether the call is no longer in the history. The party has rested on the way, and the player has answered many other calls meanwhile.
    /// </param>
    [Theory]
    [InlineData(2, true, false)]
    [InlineData(2, true, true)]
    [InlineData(0, false, false)]
    [InlineData(99, false, false)]
    public void Calls_of_others_can_be_answered_if_they_make_sense(int floor, bool makesSense, bool isForgotten)
    {
        EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
        int id = CallForRescue(floor);
        Me.RescueCall.ExpireLastUpdated();
        WaitForSuccess(Server.GetRescueCallList());
        Assert.Equal(makesSense, Server.CacheRescueCallAll.Exists(call => call.RescueRequest.RescueId == id));
        if (!makesSense) return;

        DungeonEntering.EnterDungeon(first, 0, null, id, false, new());
        WaitForDungeon();
        int caller = Me.RescueWorkHistory.GetRecord(id)!.PlayerId;
        if (isForgotten) Me.RescueWorkHistory.Clear();
        int before = EntryPoints.Core.Player.Purse.Money[(int)SkConst.EMoneyType.RestructurePoint];
        // Interrupt the connection once, while the game reports the rescue.
        bool wasLost = false;
        Requests.Running!.TestHook = place =>
        {
            if (wasLost || place != "within" || Requests.Running.Data.Find<string>("SELECT value FROM shared_resources WHERE id = ?1", id) == SkConst.SR_VALUE_OPEN) return;
            wasLost = true;
            throw new RefusedException("NETWORK_ERROR");
        };
        EndRunAndGoHome(Outcome.Success);
        Assert.Equal((true, 2), (wasLost, Requests.Idle.Data.Find<int>("SELECT count(*) FROM messages WHERE sender = ?1", Me.PlayerId)));
        Assert.True(Server.CacheRescueSuccessPoint > 0 && PushedTo(caller).Length == 2);
        Assert.Equal(!isForgotten, Me.RescueWorkHistory.GetRecord(id) is { Succeed: true });
        Assert.Equal(Server.CacheRescueSuccessPoint, EntryPoints.Core.Player.Purse.Money[(int)SkConst.EMoneyType.RestructurePoint] - before);

        // The rescued player sends thanks.
        var resident = residents[5];
        var later = Fate.UtcNow.AddSeconds(1);
        new Visit(new(Requests.Idle, resident, later), resident, later).Play();
        WaitForSuccess(Server.CheckCommandMessage());
        Assert.Equal((10, 1), (Me.Restructure.RescuePoint, Me.Restructure.RescueCount));
        WaitForSuccess(Server.GetRescueCallList());
        Assert.DoesNotContain(Server.CacheRescueCallAll, call => call.RescueRequest.RescueId == id);
    }

    [Fact]
    public void Calls_can_be_chosen_by_kind()
    {
        EntryPoints.Core.Player.Progress.RecordOf("D11001").Clears = 1;
        int id = CallForRescue(2);
        // Close all other calls. Otherwise the game could choose some of them instead of this one.
        Requests.Idle.Data.Run("UPDATE shared_resources SET value = '1' WHERE id <> ?1", id);
        bool isNew = false;
        bool isNewAgain = true;
        WaitForSuccess(Server._WithRetry(async () =>
        {
            Me.RescueCall.ExpireLastUpdated();
            isNew = await Server._GetRescueCallList_legacy();
            isNewAgain = await Server._GetRescueCallList_legacy();
        }));
        Assert.True(isNew && !isNewAgain);
        Assert.Contains(Server.CacheRescueCallGeneral, call => call.RescueRequest.RescueId == id);
        Assert.Equal(Server.CacheRescueCallAll.Select(call => call.PlayerId).Order(), Me.RescueCall.GetRescueCallPlayerIdSet().Order());
        // From now on, the game must offer the same calls.
        WaitForSuccess(Server.GetRescueCallList());
        Assert.Contains(Server.CacheRescueCallGeneral, call => call.RescueRequest.RescueId == id);
    }
}
