using Quorlane.Client.Boot;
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
using GameData = Quorlane.Client.GameData;
using Player = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>Tests the opening with a player who reads nothing, and whose game ends again and again.</summary>
public sealed class OpeningTests : GameTest
{
    const int MaxFrames = 60 * 300;

    /// <summary>The stories of the game. Other tests run without them.</summary>
    readonly IReadOnlyCollection<StoryEvent> stories = StoryEvent.Shared;

    public override void Dispose()
    {
        Bootstrap.EnableOpening = false;
        Pupil.IsHasty = false;
        base.Dispose();
    }

    /// <summary>Where the player is in the opening; empty while a screen opens or closes.</summary>
    static string Place => (GameData.Current, GroundMain.Instance?.CurrentFrame?.Name) switch
    {
        ({ dungeon.IsResultSequance: true }, _) => "results",
        ({ dungeon.IsInputEnable: true } data, _) => $"{(data.viewData_.dungeon == Const.DungeonIndex.D01050 ? "first" : "second")} {data.viewData_.floor}",
        ({ dungeon: not null } or null, _) => "",
        (_, "GachaTop") => "draw",
        (_, "SchoolTop") when GameOption.Instance.IsInOpening && GuideMaskMarker.FindByMarkerName("Dungeon") is { IsLocked: false } && !ScreenLocker.IsModaled => "home",
        _ => Scenes.FindComponent<GuideDialog>() != null ? "lesson" : "",
    };

    [Fact]
    public void Whoever_closes_the_game_comes_back_to_the_same_step()
    {
        StoryEvent.Shared = stories;
        Bootstrap.EnableOpening = true;
        Pupil.IsHasty = true;
        List<string> places = [""];
        int falls = 0;
        while (places[^1] != "draw")
        {
            RestartGame();
            Play(() => Place != "");
            // The game must remember the lesson of the first floor, no matter when it was closed.
            Assert.True(places.Count < 3 || EntryPoints.Core.Player.Hints.Count(Crc32.Of("WALK")) == 1);
            if (Place == places[^1]) Play(() => Place != "" && Place != places[^1]);
            // By chance, the party can fall and must begin the dungeon again. Then forget the floors that come again.
            if (Place.EndsWith(" 1", StringComparison.Ordinal) && places.IndexOf(Place) is > 0 and var before)
            {
                falls++;
                Assert.True(falls < 4, "Newcomers fall again and again.");
                places.RemoveRange(before, places.Count - before);
            }
            places.Add(Place);
        }
        Assert.Equal(", first 1, first 2, first 3, results, lesson, home, second 1, second 2, second 3, second 4, results, lesson, draw", string.Join(", ", places));
        FramesUntil(() => !GameData.Instance.IsTutorial && !ScreenLocker.IsLocked);
        Assert.Equal((false, Pupil.Name), (GameOption.Instance.IsInOpening, UiaData.Instance.Player.Name));
        var party = GameData.Instance.GetPartyUnit(0)!.GetMemberEnablePartyList(true);
        Assert.Equal(3, party.Count);
        Assert.All(party, member => Assert.NotNull(member.GetItemObjectArray()[0]));
    }

    [Fact]
    public void Whoever_gives_up_the_first_run_at_the_title_begins_it_anew()
    {
        StoryEvent.Shared = stories;
        Bootstrap.EnableOpening = true;
        Pupil.IsHasty = true;
        RestartGame();
        Play(() => Place == "first 2");
        RestartGame();
        Play(() => BootstrapBase.Instance is Bootstrap { ResumePanel.ActiveInTree: true });
        ((Bootstrap)BootstrapBase.Instance!).OnGameStartClick();
        FramesUntil(() => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Scenes.FindComponent<BootstrapCommonDialog>()!.OnButtonClick(0);
        Play(() => Place == "first 1");
    }

    /// <summary>
    /// The game ends as soon as the school is open to the player, before the server has saved this. Then it ends again as soon as the home screen
    /// opens.
    /// </summary>
    [Fact]
    public void Whoever_knows_the_game_gets_all_that_lessons_bring_just_once()
    {
        Bootstrap.EnableOpening = true;
        RestartGame();
        Play(() => NewOrNot != null);
        NewOrNot!.OnButtonClick(1);
        FramesUntil(() => NewOrNot == null);
        Play(() => GroundMain.Instance != null && !GameOption.Instance.IsInOpening);
        RestartGame();
        Play(() => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop");
        RestartGame();
        Play(() => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && !ScreenLocker.IsLocked);
        Assert.Equal(500, UiaData.Instance.Player.GetVestrel()!.Total);
        var player = EntryPoints.Core.Player;
        Assert.Equal(["minato", "akari", "polka"], player.Characters.Select(character => character.Code));
        Assert.Equal(2, GameData.Instance.GetPartyUnit(0)!.GetMenberCount());
    }

    static BootstrapCommonDialog? NewOrNot => Scenes.FindComponent<BootstrapCommonDialog>() is { } question && question.m_textTitleText.Text.Contains("はじめて") ? question : null;

    /// <summary>Ends the program at once, wherever the player is, and starts it again.</summary>
    static void RestartGame()
    {
        GameLoop.Reset();
        EntryPoints.Core = new();
        Player.TakeOverInput();
        Scenes.Load("BootstrapMain");
    }

    static void Play(Func<bool> holds)
    {
        var played = Pupil.PlayUntil(holds).AsPromise();
        for (int i = 0; !played.IsSettled; i++)
        {
            Assert.True(i < MaxFrames, $"Nothing follows on \"{Place}\".");
            Frames();
        }
    }
}
