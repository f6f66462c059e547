using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.BackendService.Town;
using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;
using Quorlane.TestScenes;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests starts of the game at which the player's data is damaged, missing or in another place.</summary>
public sealed class BootTests : GameTest
{
    const int Again = 1, BeginAnew = 2, PlayOnly = 2;

    readonly KeyValueStore store = KeyValueStore.Shared;
    readonly string usual = Storage.Folder;

    string Settings => Path.Combine(Folder, "settings.json");
    string RunFile => Path.Combine(Folder, "runs", "party0.run");

    /// <summary>Begins with a saved game that has some money, and a party that rests in a dungeon.</summary>
    public BootTests()
    {
        Storage.Folder = Folder;
        Restart();
        EnterHub();
        EntryPoints.Core.Player.Purse.Money[0] = 777;
        EntryPoints.Core.Player.Parties.All[0].Status = Const.PartyUnitPlayingStatus.SuspendPlay;
        Save();
        Directory.CreateDirectory(Path.GetDirectoryName(RunFile)!);
        File.WriteAllText(RunFile, "a run");
    }

    public override void Dispose()
    {
        GameLoop.Reset();
        KeyValueStore.Shared = store;
        Storage.Folder = usual;
        Bootstrap.UseBrennik = true;
        SkData.Profile = "";
        base.Dispose();
    }

    /// <summary>Whether the game core does not answer when the client wants to read the player's data.</summary>
    bool isSilent;

    protected override object? OnCoreCall(string name, object?[] arguments) =>
        isSilent && name.Contains("JSON") ? throw new InvalidOperationException("The core says nothing.") : null;

    static int Money => EntryPoints.Core.Player.Purse.Money[0];

    static void Save()
    {
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsResolved);
    }

    /// <summary>Closes the game and prepares a new start.</summary>
    /// <param name="meanwhile">Called while the game is closed; null for nothing.</param>
    void Restart(Action? meanwhile = null)
    {
        GameLoop.Reset();
        meanwhile?.Invoke();
        KeyValueStore.Shared = new(Settings);
        EntryPoints.Core = new();
    }

    /// <summary>Writes a settings file of an old version, which also contained the player's data.</summary>
    void MakeOldSettings(Func<string, string> change)
    {
        string player = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);
        Restart(() =>
        {
            File.Delete(SkData.File);
            File.Delete(Settings + ".good");
            File.WriteAllText(Settings, change(JsonSerializer.Serialize(new Dictionary<string, string>
            {
                ["Player"] = player, ["Player.stamina"] = "{\"max\":55}", ["PREFS_KEY_VOICE_DOWNLOAD_CONFIRM"] = "true",
            })));
        });
    }

    [Fact]
    public void Whoever_begins_has_room_for_friends() => Assert.Equal(20, UiaData.Instance.Player.Friend.Limit);

    [Fact]
    public void What_the_player_has_told_is_known_after_a_new_start()
    {
        bool hearsNotices = !UiaData.IsPushAccepted;
        var told = Promise.All([UiaData.Instance.SetProfileText("灯が好きです。"), UiaData.Instance.sk.SetBirthday(2001, 4), UiaData.Instance.TogglePushNotification()]);
        FramesUntil(() => told.IsResolved);
        Restart();
        EnterHub();
        var player = UiaData.Instance.Player;
        Assert.Equal(("灯が好きです。", "adult", hearsNotices), (player.PublicData.ProfileText, player.AgeZone.ZoneName, UiaData.IsPushAccepted));
    }

    /// <summary>The game does not save at once after such a small change. So it must save the change at its end.</summary>
    [Theory]
    [InlineData("at home")]
    [InlineData("in a run")]
    [InlineData("by the way to the title")]
    public void An_option_that_was_changed_last_is_kept(string end)
    {
        if (end == "in a run") FirstDungeon.Enter();
        FramesUntil(() => !UiaData.Instance.IsLocked && (GameData.Instance.dungeon != null || end != "in a run"));
        const int Option = (int)Const.GameOptionIndex.GridViewMode;
        uint other = 1 - GameData.Instance.ReadGameOption()[Option];
        GameData.Instance.WriteGameOption(Option, other);
        if (end != "by the way to the title") Restart();
        else
        {
            new SceneObject("Other").Add<GroundOtherTop>().OnClickGotoTitle();
            FramesUntil(() =>
            {
                if (ScreenLocker.IsValid) Dialogs.LastOrDefault()?.Close(0);
                return BootstrapBase.Instance != null;
            });
        }
        EnterHub();
        Assert.Equal(other, GameData.Instance.ReadGameOption()[Option]);
    }

    [Fact]
    public void Settings_that_are_closed_in_a_run_outlive_a_killed_game()
    {
        FirstDungeon.Enter();
        FramesUntil(() => !UiaData.Instance.IsLocked && GameData.Instance.dungeon != null);
        GameConfig.Open(GameConfig.Mode.MODE_GAME, null);
        FramesUntil(() => Scenes.FindComponent<GameConfig>() != null);
        uint other = GameOption.Instance.DungeonGrid = 1 - GameOption.Instance.DungeonGrid;
        Scenes.FindComponent<GameConfig>()!.Close(0);
        FramesUntil(() => Scenes.FindComponent<GameConfig>() == null && !UiaData.Instance.IsLocked);
        // Turn off saving, because a killed game cannot save anything at its end.
        UiaData.Instance.DoNotSavePlayerData = true;
        Restart();
        EnterHub();
        Assert.Equal(other, GameOption.Instance.DungeonGrid);
    }

    [Fact]
    public void Whoever_comes_back_to_the_game_finds_its_clock_right()
    {
        UiaData.Instance.BrennikTimeOffset = 9999;
        UiaData.Instance.OnApplicationResumed();
        Assert.True(UiaData.Instance.IsLocked);
        FramesUntil(() => !UiaData.Instance.IsLocked);
        Assert.InRange(UiaData.Instance.BrennikTimeOffset, -1, 1);
    }

    /// <summary>
    /// If the server has new files, the player must hear of this first. Otherwise the next action would happen on the server, and its reply would be
    /// lost. Earlier changes must be kept.
    /// </summary>
    [Fact]
    public void Whoever_comes_back_to_the_game_hears_of_new_files_first()
    {
        EntryPoints.Core.Player.Purse.Money[0]++;
        SkAssetInfo.Instance.ServerRevision = "older";
        UiaData.Instance.OnApplicationResumed();
        Answer(0);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        Assert.Equal((778, 1), (Money, TakeErrors().Length));
    }

    [Fact]
    public void A_short_failure_is_told_once_whatever_was_asked_for()
    {
        int requests = 0;
        // Let only the first request succeed, which loads the player's own data. The service calls this three times for each request.
        Requests.Idle.TestHook = _ =>
        {
            requests++;
            if (requests > 3) throw new RefusedException("INTERNAL_SERVER_ERROR");
        };
        var loaded = UiaData.Instance.Init1();
        FramesUntil(Dialogs.Any);
        Frames(30);
        Assert.Single(Dialogs);
        Requests.Idle.TestHook = null;
        Answer(0);
        FramesUntil(() => loaded.IsResolved);
    }

    /// <summary>With a difference of 0 hours, the clock is always right. All other cases must have the same result.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.25)]
    [InlineData(-0.25)]
    [InlineData(9)]
    [InlineData(-9)]
    [InlineData(3 * 24)]
    [InlineData(-3 * 24)]
    [InlineData(400 * 24)]
    [InlineData(-400 * 24)]
    public void A_clock_that_is_wrong_for_one_start_costs_nothing(double hoursAhead)
    {
        var noon = Fate.UtcNow;
        var dungeon = (dg.dungeon.Index)Const.DungeonIndex.D11001;
        var school = Area("SCHOOL");
        var courtyard = Area("COURTYARD");
        UiaData Online() => UiaData.Instance;
        Online().Player.FriendDungeon.AddDiscoveredArea(5, (int)courtyard, GameData.GetNow().AddHours(24));
        EntryPoints.Core.Player.Missions.Note(xd.MissionItem.Type.Eat, 9);
        int call = (int)Ask("CreateResource", $$"""{"type":{{SkConst.SR_TYPE_RESCUE}},"resourceValue":"0","effectiveSeconds":86400}""")["shared_resource"]!["id"]!;
        Ask("CreateGuild", """{"name":"灯火部","description":"","policyId":1}""");
        Settle(Online().GetMyGuildInfoForGuildTop());
        EntryPoints.Core.Player.Guild.EventPoints = 30;
        Settle(Online().SaveAndAchievementAndGuild());
        SkData.LetOthersCatchUp();
        Save();

        BeginAt(noon.AddMinutes(20).AddHours(hoursAhead));
        var player = EntryPoints.Core.Player;
        player.Parties.All[0].Status = Const.PartyUnitPlayingStatus.OnGround;
        player.Characters.Last().HospitalUntil = Online().TakeLeaveHospitalUnixTime(dungeon);
        player.Parties.All[0].Members = [player.Characters.First().Id, 0, 0];
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        Online().Player.Stamina.ReduceStamina(5);
        Save();

        BeginAt(noon.AddHours(3));
        player = EntryPoints.Core.Player;
        Assert.Equal((0, true), (GroundDispatchUtil.GetRemainTime(0), Online().Player.Stamina.IsFull));
        Assert.True(player.Characters.Last().HospitalUntil < SkUtil.ToUnixTime(GameData.GetNow()));
        Assert.Equal(SkUtil.ConvertToJst(noon.AddHours(24)), GameData.Instance.GetWorldAreaDataInfo(courtyard).FoundUntil, TimeSpan.FromMinutes(1));
        Assert.True(player.Missions.States["daily_food"].AchievedAt > 0);
        Assert.Single(Ask("GetResourcesByIds", $$"""{"resourceIds":[{{call}}]}""")["shared_resources"]!.AsArray());
        Settle(Online().GetMyGuildInfoForGuildTop());
        // On some days there is no guild event, and then the points do not count.
        int earned = PlayerGuild.EventsOn(GameData.GetNowQelTime()).Any() ? 30 : 0;
        Assert.Equal((earned, 777), (Online().Player.Guild.GuildEvent.Point, Money));

        int cards = Cards();
        BeginAt(noon.AddDays(1));
        FramesUntil(() => Cards() > cards);
        Assert.Equal(Resident.All.Sum(other => other.LevelAfter(1)), Requests.Idle.Data.Find<int>("""
            SELECT sum(json ->> 'home_level') FROM sections JOIN devices USING (player) WHERE sections.name = 'public_data' AND devices.name LIKE 'resident %'
            """));

        void BeginAt(DateTime time)
        {
            Restart(() => Fate.Set(time, 1));
            EnterHub();
            SkData.LetOthersCatchUp();
        }

        static void Settle(Promise step) => FramesUntil(() => step.IsResolved);
        static world.area.Index Area(string code) => (world.area.Index)MasterTables.Shared.Key<world.area.Index>(code);
        static JsonNode Ask(string request, string arguments) => JsonNode.Parse(Requests.Idle.Answer(request, arguments).Body)!;
        static int Cards() => Requests.Idle.Data.Find<int>("SELECT count FROM login_bonuses JOIN devices USING (player) WHERE bonus = 1 AND name = 'here'");
    }

    /// <summary>The player loses what was not saved, but nothing else.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_save_that_makes_no_sense_the_player_goes_on_from_the_title(bool isOfTheCore)
    {
        EntryPoints.Core.Player.Purse.Money[0]++;
        if (isOfTheCore) isSilent = true;
        else Requests.Running!.TestHook = _ => throw new RefusedException("ILLEGAL_ARGUMENT");
        var refused = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => ScreenLocker.IsOpenCommonDialog);
        Requests.Running!.TestHook = null;
        isSilent = false;
        Scenes.FindComponent<CommonDialog>()!.Close(0);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        Assert.Equal((true, false, 777), (refused.IsSettled, refused.IsResolved, Money));
        TakeErrors();
    }

    /// <summary>The player has read the reason. The game must then show the title, without an error message over it.</summary>
    [Fact]
    public void Whoever_is_refused_on_the_way_in_finds_the_title()
    {
        Restart();
        StartGameUntil(() => Title.LoadingPanel.ActiveInTree || Newcomer.TryEnterGame());
        var refused = Title;
        Requests.Running!.TestHook = _ => throw new RefusedException("ILLEGAL_ARGUMENT");
        FramesUntil(() => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Requests.Running!.TestHook = null;
        Scenes.FindComponent<BootstrapCommonDialog>()!.OnButtonClick(0);
        FramesUntil(() =>
        {
            Assert.False(refused is { IsAlive: true, ErrorPanel.Active: true });
            return Title is { IsTitleReady: true } && Title != refused;
        });
        EnterHub();
        Assert.Equal(777, Money);
        TakeErrors();
    }

    [Fact]
    public void A_game_without_the_service_leaves_the_player_alone()
    {
        Restart(() => Bootstrap.UseBrennik = false);
        EnterHub();
        Assert.NotEqual(777, Money);
        Save();
        Restart(() => Bootstrap.UseBrennik = true);
        EnterHub();
        Assert.Equal(777, Money);
    }

    [Fact]
    public void What_the_settings_held_moves_to_the_server_once()
    {
        MakeOldSettings(whole => whole);
        EnterHub();
        Assert.Equal((777, 55), (Money, UiaData.Instance.Player.Stamina.Max));
        Assert.DoesNotContain("Experience", File.ReadAllText(Settings) + File.ReadAllText(Settings + ".good"));
        EntryPoints.Core.Player.Purse.Money[0] = 888;
        Save();
        Restart();
        EnterHub();
        Assert.Equal((888, 55), (Money, UiaData.Instance.Player.Stamina.Max));
    }

    /// <param name="isHeld">Whether another program locks the settings for a moment. Otherwise the file is damaged.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Settings_that_cannot_be_read_keep_nobody_out(bool isHeld)
    {
        Restart(() =>
        {
            if (isHeld) return;
            File.Delete(Settings + ".good");
            File.WriteAllText(Settings, "{");
        });
        using (isHeld ? File.Open(Settings, FileMode.Open, FileAccess.ReadWrite, FileShare.None) : null) EnterHub();
        Assert.Equal((777, isHeld ? 0 : 1), (Money, Directory.GetFiles(Folder, "*.damaged*").Length));
        TakeErrors();
    }

    [Fact]
    public void The_settings_keep_it_until_the_server_has_it()
    {
        MakeOldSettings(whole => whole);
        string old = new KeyValueStore(Settings).GetString("Player");
        StartGameUntil(() => Title.IsTitleReady);
        SkData.Close();
        Title.OnTitleClosed();
        StartGameUntil(() => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Restart();
        Assert.Equal(old, KeyValueStore.Shared.GetString("Player"));
        EnterHub();
        Assert.Equal(777, Money);
    }

    [Theory]
    [InlineData("Version\\u0022:1", "Version\\u0022:9")]
    [InlineData("Experience\\u0022:0", "Experience\\u0022:-9")]
    [InlineData("{", "")]
    public void Nobody_begins_anew_over_old_settings(string whole, string foreign)
    {
        MakeOldSettings(saved => saved.Replace(whole, foreign));
        CheckNewStartKeeps(Settings);
        TakeErrors();
    }

    [Theory]
    [InlineData("some other file")]
    [InlineData("newer")]
    [InlineData("damaged")]
    public void Nobody_begins_anew_over_a_database_that_cannot_be_read(string what)
    {
        Restart(() =>
        {
            byte[] data = File.ReadAllBytes(SkData.File);
            // Byte 60 of the file is part of the version of its format.
            if (what == "newer") data[60] = 0x70;
            else if (what == "damaged") Array.Fill(data, (byte)0x5A, 4096, data.Length - 4096);
            else data = "It is not ours."u8.ToArray();
            File.WriteAllBytes(SkData.File, data);
            File.Delete(SkData.File + ".good");
        });
        CheckNewStartKeeps(SkData.File);
        TakeErrors();
    }

    [Fact]
    public void A_damaged_database_comes_back_as_it_was_at_the_last_end()
    {
        Restart();
        EnterHub();
        EntryPoints.Core.Player.Purse.Money[0] = 888;
        Save();
        Restart(() => File.WriteAllText(SkData.File, "damage"));
        EnterHub();
        Assert.Equal((888, "damage"), (Money, File.ReadAllText(Assert.Single(Directory.GetFiles(Folder, "*.damaged*")))));

        Restart(() => File.Delete(SkData.File));
        EnterHub();
        Assert.Equal(888, Money);
    }

    /// <summary>The game itself never writes such data. But if it is there, the player must not lose anything.</summary>
    [Theory]
    [InlineData("moneystorage", "\"Money\":[", "\"Money\":[\"\",")]
    [InlineData("moneystorage", "{", "")]
    [InlineData("partywarehouse0", "Things\":[", "Things\":[],\"Old\":[")]
    [InlineData("player_main", "data_version", "data_aversion")]
    [InlineData("player_main", "\"max\":", "\"max\":\"\",\"\":")]
    public void What_does_not_fit_leads_to_the_good_copy(string section, string whole, string foreign)
    {
        Restart();
        EnterHub();
        ReplaceInSection(section, whole, foreign);
        Restart();
        bool IsCopyReported() => Scenes.FindComponent<BootstrapCommonDialog>() is { } notice && Words.Of(MESSAGE_MD_COMMON.SAVE_FROM_COPY).StartsWith(notice.m_textTitleText.Text);
        StartGameUntil(() => IsCopyReported() || Newcomer.TryEnterGame());
        Assert.NotNull(Scenes.FindComponent<BootstrapCommonDialog>());
        EnterHub();
        Assert.Equal(777, Money);
        TakeErrors();
    }

    [Theory]
    [InlineData("partyunit", "\"Version\":", "\"Version\":99")]
    [InlineData("player_main", "\"data_version\":\"5\"", "\"data_version\":\"6\"")]
    public void What_a_newer_game_has_written_waits_for_it(string section, string whole, string newer)
    {
        ReplaceInSection(section, whole, newer);
        Restart();
        AnswerAtTitle(Again);
        StartGameUntil(() => Scenes.FindComponent<BootstrapDataDialog>() != null);
        ReplaceInSection(section, newer, whole);
        AnswerAtTitle(Again);
        EnterHub();
        Assert.Equal(777, Money);
        TakeErrors();
    }

    static void ReplaceInSection(string section, string whole, string foreign) =>
        Assert.Equal(1, Requests.Idle.Data.Run(
            "UPDATE sections SET json = replace(json, ?2, ?3) WHERE name = ?1 AND player = (SELECT player FROM devices WHERE name = 'here') AND instr(json, ?2)",
            section, whole, foreign));

    [Fact]
    public void A_database_that_is_gone_can_come_back()
    {
        string aside = SkData.File + ".aside";
        Restart(() =>
        {
            File.Move(SkData.File, aside);
            File.Delete(SkData.File + ".good");
        });
        AnswerAtTitle(Again);
        StartGameUntil(() => Scenes.FindComponent<BootstrapDataDialog>() != null);
        SkData.Close();
        File.Move(aside, SkData.File, overwrite: true);
        AnswerAtTitle(Again);
        EnterHub();
        Assert.Equal(777, Money);
    }

    [Fact]
    public void Where_nothing_can_be_written_one_can_still_play()
    {
        // Put a folder in the place of SQLite's journal. Then the database cannot be changed, even if an administrator runs the tests.
        Restart(() => Directory.CreateDirectory(SkData.File + "-wal"));
        byte[] kept = File.ReadAllBytes(SkData.File);
        AnswerAtTitle(Again);
        AnswerAtTitle(PlayOnly);
        EnterHub();
        Assert.Equal(777, Money);
        EntryPoints.Core.Player.Purse.Money[0] = 888;
        Save();
        Assert.Equal(kept, File.ReadAllBytes(Path.Combine(Folder, "quorlane.db")));
    }

    [Fact]
    public void Old_settings_stay_as_long_as_the_server_can_keep_nothing()
    {
        string data = SkData.File;
        MakeOldSettings(whole => whole);
        Directory.CreateDirectory(data + "-wal");
        AnswerAtTitle(PlayOnly);
        EnterHub();
        Assert.Equal(777, Money);
        Restart(() =>
        {
            Directory.Delete(data + "-wal");
            SkData.File = data;
        });
        EnterHub();
        Assert.Equal(777, Money);
    }

    /// <param name="money">The player's money. It includes the gifts for skipping the opening.</param>
    [Theory]
    [InlineData(0, 4500)]
    [InlineData(2, 904500)]
    public void A_try_can_begin_with_a_prepared_player(int number, int money)
    {
        Restart(() => Array.ForEach(Directory.GetFiles(Folder), File.Delete));
        Bootstrap.SelectFixedData = true;
        try
        {
            StartGameUntil(() => Scenes.FindComponent<FixedDataStartDialog>() != null || Newcomer.TryEnterGame());
            Scenes.FindComponent<FixedDataStartDialog>()!.OnButtonClick(number);
            EnterHub();
        }
        finally { Bootstrap.SelectFixedData = false; }
        Assert.Equal(money, Money);
    }

    /// <summary>Takes a party into a dungeon, and saves this on the server.</summary>
    static void BeginRun()
    {
        FirstDungeon.Enter();
        FramesUntil(() => GameData.Instance.dungeon != null);
        EntryPoints.Core.Player.Parties.All[0].Status = Const.PartyUnitPlayingStatus.InDungeonPlay;
        Save();
    }

    /// <summary>All other runs end too. So no party may wait for rescue afterwards.</summary>
    [Fact]
    public void A_run_that_nobody_can_read_is_given_up()
    {
        BeginRun();
        EntryPoints.Core.Player.Parties.All[1].Status = Const.PartyUnitPlayingStatus.Request;
        File.Copy(RunFile, RunFile.Replace("party0", "party1"));
        UiaData.Instance.Player.RescueRequest.SetRescueInfo(new() { enableFlag = 1, dungeonIndex = Const.DungeonIndex.D11001, startFloorIndex = 1, deadFloorIndex = 1 },
            new(new JsonObject { ["shared_resource"] = new JsonObject { ["id"] = 7, ["expired_at"] = SkUtil.ToUnixTime(GameData.GetNow().AddHours(1)) } }));
        Save();
        Restart();
        StartGameUntil(() => Title.ResumePanel.ActiveInTree || Newcomer.TryEnterGame());
        Title.OnDeleteDungeonLocalStorageFile();
        Answer<BootstrapCommonDialog>(0);
        FramesUntil(() => Title.ConnectingUI.Active);
        FramesUntil(() => BootstrapBase.Instance == null && Dialogs.Any());
        Assert.EndsWith(Dialogs.Last().m_textMainText.Text, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_INFO__DIALOG_REVOCATION_COMPLETE));
        Dialogs.Last().Close(0);
        FramesUntil(() => GameData.Instance.dungeon == null && Newcomer.TryEnterGame());
        Assert.DoesNotContain(EntryPoints.Core.Player.Parties.All, party => party.IsAway);
        Assert.True(UiaData.Instance.Player.RescueRequest.IsNone);
    }

    /// <summary>The run is not lost, and a message must tell this to the player.</summary>
    [Fact]
    public void A_run_that_another_program_holds_goes_on_later()
    {
        BeginRun();
        Restart();
        StartGameUntil(() => Title.ResumePanel.ActiveInTree || Newcomer.TryEnterGame());
        using (File.Open(RunFile, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Title.OnResumeStartClick();
            FramesUntil(() => BootstrapBase.Instance == null && Dialogs.Any());
        }
        Assert.EndsWith(Dialogs.Last().m_textMainText.Text, Words.Of(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_RUN_UNREADABLE));
        Dialogs.Last().Close(0);
        FramesUntil(() => BootstrapBase.Instance != null);
        EnterHub();
        Assert.NotNull(GameData.Instance.dungeon);
        TakeErrors();
    }

    [Fact]
    public void A_run_of_a_newer_game_waits_for_it()
    {
        BeginRun();
        byte[] run = File.ReadAllBytes(RunFile);
        Restart(() => File.WriteAllBytes(RunFile, Snapshot.Seal([Snapshot.Format + 1, .. run[1..^4]])));
        StartGameUntil(() => Title.ResumePanel.ActiveInTree || Newcomer.TryEnterGame());
        Title.OnResumeStartClick();
        FramesUntil(() => BootstrapBase.Instance == null && Dialogs.Any());
        Assert.EndsWith(Dialogs.Last().m_textMainText.Text, Words.Of(MESSAGE_MD_COMMON.MAP_DUNGEON__DIALOG_RUN_OF_NEWER_GAME));
        Dialogs.Last().Close(0);
        FramesUntil(() => BootstrapBase.Instance != null);
        File.WriteAllBytes(RunFile, run);
        EnterHub();
        Assert.NotNull(GameData.Instance.dungeon);
        TakeErrors();
    }

    /// <param name="link">The link with which the program was started; empty for none. If the run goes on, the link waits for the hub.</param>
    [Theory]
    [InlineData(true, "", 0)]
    [InlineData(false, "", 0)]
    [InlineData(true, "", 1)]
    [InlineData(false, "", 1)]
    [InlineData(true, "qel:///menu/MapMain", 0)]
    [InlineData(false, "qel:///menu/MapMain", 1)]
    public void A_run_that_was_cut_off_goes_on_or_ends(bool goesOn, string link, int daysLater)
    {
        BeginRun();
        Restart(() => Fate.Set(Fate.UtcNow.AddDays(daysLater), 1));
        if (link != "") KeyValueStore.Shared.Set(UrlSchemeReceiver.BootScheme, link);
        StartGameUntil(() => Title.ResumePanel.ActiveInTree || Newcomer.TryEnterGame());
        if (!goesOn) Title.OnGameStartClick();
        if (link == "" || goesOn) EnterHub();
        else FramesUntil(() => Newcomer.TryEnterGame() || GroundMain.Instance?.CurrentFrame?.Name == "MapMain");
        Assert.Equal(goesOn && link != "", UrlSchemeReceiver.HasUrlScheme());
        Assert.Equal((goesOn, goesOn), (GameData.Instance.dungeon != null, EntryPoints.Core.Player.Parties.All[0].IsAway));
        // A new day begins when the player comes home. So the day is still to come if the player has gone to another place.
        Assert.Equal(daysLater > 0 && (goesOn || link != ""), UiaData.Instance.CheckDayChangeForHome());
    }

    [Fact]
    public void A_link_to_a_screen_that_is_closed_leads_home_and_the_player_hears_why()
    {
        GameOption.Instance.SetUiUnlock(GameOption.UiUnlock.Rescue, false);
        Save();
        Restart();
        KeyValueStore.Shared.Set(UrlSchemeReceiver.BootScheme, "qel:///rescue");
        EnterHub();
        FramesUntil(() => NotificationWindow.Instance.MainText.Text == Limits.Condition(GameOption.UiUnlock.Rescue));
        Assert.Equal("SchoolTop", GroundMain.Instance!.CurrentFrame?.Name);
    }

    /// <summary>The account moves to another profile. Its run stays behind in the old profile, so the run is over.</summary>
    [Fact]
    public void An_account_goes_on_in_another_profile()
    {
        BeginRun();
        int player = UiaData.Instance.Player.PlayerId;
        var words = UiaData.Instance.GetPassphrase();
        FramesUntil(() => words.IsResolved);
        Restart(() =>
        {
            SkData.Profile = "other";
            File.Delete(Settings);
            File.Delete(Settings + ".good");
            Directory.Delete(Path.GetDirectoryName(RunFile)!, recursive: true);
        });
        StartGameUntil(() => Title.IsTitleReady);
        Assert.NotEqual(player, UiaData.Instance.Player.PlayerId);
        Title.TitlePanel.Get<BootstrapTitle>()!.OnDataLinkageClick();
        Answer<BootstrapDialog>(5);
        FramesUntil(() => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Scenes.FindComponent<BootstrapCommonDialog>()!.m_inputField.Text = $"{player}-{words.Value}";
        Answer<BootstrapCommonDialog>(0);
        // The game may end as soon as the account has arrived.
        FramesUntil(() => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Restart();
        EnterHub();
        Assert.Equal((777, player, false), (Money, UiaData.Instance.Player.PlayerId, EntryPoints.Core.Player.Parties.All[0].IsAway));

        Restart(() => SkData.Profile = "");
        EnterHub();
        Assert.NotEqual((777, player), (Money, UiaData.Instance.Player.PlayerId));
    }

    /// <summary>The file of the run belongs to another player of this profile. The new account must not get it.</summary>
    [Fact]
    public void An_account_finds_no_run_where_the_game_was_killed_as_it_came()
    {
        int player = UiaData.Instance.Player.PlayerId;
        var words = UiaData.Instance.GetPassphrase();
        FramesUntil(() => words.IsResolved);
        PlayInOtherProfile();
        Assert.True(Requests.Idle.Answer("CreatePlayerFromPassphraseWithPlayerId", $$"""{"originalPlayerId":{{player}},"passphrase":"{{words.Value}}"}""", "here/other").IsGood);
        Requests.Running!.TestHook = _ => throw new RefusedException("ILLEGAL_ARGUMENT");
        Restart(() => File.WriteAllText(RunFile, "a run"));
        EnterHub();
        Assert.Equal((777, player, false), (Money, UiaData.Instance.Player.PlayerId, EntryPoints.Core.Player.Parties.All[0].IsAway));
        TakeErrors();
    }

    [Fact]
    public void Whoever_begins_anew_leaves_other_profiles_alone_and_follows_no_choice_of_the_one_before()
    {
        PlayInOtherProfile();
        GameData.Instance.currentBagNo = 3;
        foreach (string key in (string[])[GroundMapMain.DungeonDifficulty, CommonDialogBabelRule.Key]) KeyValueStore.Shared.Set(key, 1);
        SortOption.SaveSortOption(SortOption.Mode.ItemSelect, new() { FilterEnabled = true });
        KeyValueStore.Shared.Save();
        Assert.Equal(1, Requests.Idle.Data.Run("UPDATE sections SET json = '{' WHERE name = 'moneystorage' AND player = (SELECT player FROM devices WHERE name = 'here/other')"));
        Restart(() => File.Delete(SkData.File + ".good"));
        AnswerAtTitle(BeginAnew);
        EnterHub();
        Assert.Single(Directory.GetFiles(Folder, "*.left-*"));
        Assert.Equal((0, 0), (GameData.Instance.currentBagNo, KeyValueStore.Shared.GetInt(GroundMapMain.DungeonDifficulty)));
        Assert.True(CommonDialogBabelRule.IsShowAtEnterDungeon());
        Assert.False(SortOption.GetSortOptionByMode(SortOption.Mode.ItemSelect).FilterEnabled);
        Restart(() =>
        {
            SkData.Profile = "";
            File.Delete(Settings);
        });
        EnterHub();
        Assert.Equal(777, Money);
        TakeErrors();
    }

    /// <summary>The other profile has changed since the last good copy, and the game was killed after its last save.</summary>
    /// <param name="isWrongBit">Whether the disk has damaged the data. Otherwise the game has written the wrong data, and has made good copies since.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Damage_to_one_profile_leaves_the_others_alone(bool isWrongBit)
    {
        string copy = SkData.File + ".good";
        PlayInOtherProfile();
        if (!isWrongBit) ReplaceInSection("moneystorage", "{", "");
        Restart();
        EnterHub();
        _ = Requests.Idle;
        byte[] before = File.ReadAllBytes(copy);
        EntryPoints.Core.Player.Purse.Money[0] = 555;
        Save();
        Restart(() =>
        {
            File.WriteAllBytes(copy, before);
            if (isWrongBit) ReplaceInDatabase("[777,", "[776,");
            SkData.Profile = "";
            File.Delete(Settings);
            File.Delete(Settings + ".good");
        });
        EnterHub();
        Assert.Equal(777, Money);
        Restart(() => SkData.Profile = "other");
        EnterHub();
        Assert.Equal(555, Money);
        TakeErrors();
    }

    /// <summary>Replaces a text in the database file, at each place where it appears.</summary>
    static void ReplaceInDatabase(string text, string other)
    {
        byte[] data = File.ReadAllBytes(SkData.File);
        var wanted = System.Text.Encoding.UTF8.GetBytes(text);
        var instead = System.Text.Encoding.UTF8.GetBytes(other);
        int at = data.AsSpan().IndexOf(wanted);
        Assert.True(at > 0);
        for (; at >= 0; at = data.AsSpan().IndexOf(wanted)) instead.CopyTo(data, at);
        File.WriteAllBytes(SkData.File, data);
    }

    void PlayInOtherProfile()
    {
        Restart(() =>
        {
            SkData.Profile = "other";
            File.Delete(Settings);
            File.Delete(Settings + ".good");
        });
        EnterHub();
        Assert.NotEqual(777, Money);
    }

    static void Answer<T>(int button) where T : BootstrapDialog
    {
        FramesUntil(() => Scenes.FindComponent<T>() != null);
        var dialog = Scenes.FindComponent<T>()!;
        dialog.OnButtonClick(button);
        FramesUntil(() => !dialog.IsAlive);
    }

    void CheckNewStartKeeps(string file)
    {
        AnswerAtTitle(Again);
        byte[] damaged = File.ReadAllBytes(file);
        AnswerAtTitle(BeginAnew);
        EnterHub();
        Assert.NotEqual(777, Money);
        Assert.Equal(damaged, File.ReadAllBytes(Assert.Single(Directory.GetFiles(Folder, "*.damaged*"))));
        Assert.Equal("a run", File.ReadAllText(Assert.Single(Directory.GetFiles(Path.GetDirectoryName(RunFile)!))));
    }

    static Bootstrap Title => (Bootstrap)BootstrapBase.Instance!;

    static void StartGameUntil(Func<bool> holds)
    {
        if (BootstrapBase.Instance == null) Scenes.Load("BootstrapMain");
        FramesUntil(() => BootstrapBase.Instance != null && holds());
    }

    /// <summary>Waits until the title asks about the player's data, and presses a button of this dialog.</summary>
    static void AnswerAtTitle(int button)
    {
        StartGameUntil(() => Scenes.FindComponent<BootstrapDataDialog>() != null || Newcomer.TryEnterGame());
        var dialog = Scenes.FindComponent<BootstrapDataDialog>()!;
        dialog.OnButtonClick(button);
        FramesUntil(() => !dialog.IsAlive);
    }
}
