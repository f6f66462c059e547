/*
 * Plays cut-scenes by writing commands into the core's queue, which the client carries out as
 * frames pass. The constructor enters a dungeon, closes the run's own director and places a boss
 * as model 900, the actor in most tests. Load ties that model to a role, and Play and Stop refer
 * to the cut-scene by its number. The outcome is read from the events sent back to the core, from
 * CutsceneSystem and from the models.
 */
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;
using Quorlane.TestScenes;
using static Quorlane.Records.FromNativeCommand;
using static Quorlane.Records.ToNativeCommand;
using Hand = Quorlane.TestScenes.Player;

namespace Quorlane.Tests;

/// <summary>
/// Tests cut-scenes. The run waits for them, so each must end, even if it has mistakes. Afterwards all figures must be back in their places.
/// </summary>
public sealed class CutsceneTests : GameTest
{
    const int Id = 7;

    static CommandQueue Core => EntryPoints.Core.Commands;

    readonly List<ToNativeCommand> heard = [];

    public CutsceneTests()
    {
        Hand.TakeOverInput();
        EnterHub();
        FirstDungeon.Enter();
        FramesUntil(() => GameData.Instance.dungeon is { IsFloorPlayable_: true });
        EntryPoints.Core.RunScreen.Director.Close();
        var boss = Looks.Of(GameTables.Shared.Species["kingslime"]);
        // Loads the voices of the boss, without which he could not be heard speaking in the test
        // below.
        SOUND__LOAD_BANK_FOR_CHARACTER_VOICE.Write(Core.Next(), boss.Creature);
        CREATE_MODEL.Write(Core.Next(), 900, boss.Symbol, "", "", ModelKind.Character, 1, boss.Creature);
        MODEL__SET_POSITION.Write(Core.Next(), 900, new(-3, 0, 4));
        // The commands are only queued so far. The model can be found once the client has carried
        // them out.
        Frames(2);
    }

    /// <summary>
    /// The actor's number decides which model plays ENEMY_01, so 901 stands for one that does not
    /// exist. Each inner list of hits is shown together, as one step.
    /// </summary>
    static void Load(string file, int actor = 900, int floor = 0) =>
        CUTSCENE__REQUEST_LOAD.Write(Core.Next(), Id, file, false, true, [new() { symbol = "ENEMY_01", controlId = actor, hits = [[120, 80], [300]] }], floor);
    static void Play(int id = Id) => CUTSCENE__REQUEST_PLAY.Write(Core.Next(), id, true);
    static void Stop() => CUTSCENE__REQUEST_STOP.Write(Core.Next(), Id);

    /// <summary>
    /// Each course has a name, its commands and the number of errors it may log. Only the missing
    /// file logs one; the other odd courses must end quietly.
    /// </summary>
    public static TheoryData<string, Action, int> Courses => new()
    {
        { "played to its end", () => { Load("boss/kingslime"); Play(); }, 0 },
        { "stopped before anything was seen", () => { Load("boss/kingslime"); Play(); Stop(); }, 0 },
        { "a file that is not there", () => { Load("boss/nobody"); Play(); }, 1 },
        { "no such actor", () => { Load("boss/kingslime", actor: 901); Play(); }, 0 },
        { "loaded twice", () => { Load("boss/kingslime"); Load("boss/kingslime"); Play(); }, 0 },
        { "played without having been loaded", () => Play(8), 0 },
    };

    [Theory]
    [MemberData(nameof(Courses))]
    public void Each_ends_and_leaves_everybody_where_he_was(string course, Action ask, int errors)
    {
        var actor = SceneObjectManager.Instance.FindFromNativeControlId(900) as CharacterModel;
        // The local transform alone would not show that the actor was left under another parent,
        // so both are kept for the comparison.
        var home = actor!.TransformObject.LocalTransform;
        var root = actor.TransformObject.Parent;
        ask();
        for (int frame = 0; frame < 600 && !heard.Contains(CUTSCENE__PLAY_FINISHED); frame++)
        {
            Frames();
            // Events are gathered after each frame, so that one which comes early is still known
            // at the end.
            heard.AddRange(ClientEvent.Read(EntryPoints.Core.Events).Select(told => told.What));
        }
        Assert.Contains(CUTSCENE__PLAY_FINISHED, heard);
        // The end of loading is reported in each course that loads something, even if the file is
        // missing. Only the course that never loads goes without it.
        Assert.Equal(course.StartsWith("played without"), !heard.Contains(CUTSCENE__LOAD_FINISHED));
        Assert.Equal((home, root, false), (actor.TransformObject.LocalTransform, actor.TransformObject.Parent, CutsceneSystem.Instance.IsPlaying()));
        Assert.False(SceneObjectManager.Instance.IsCutSceneProduction);
        Assert.Equal(errors, TakeErrors().Length);
    }

    [Fact]
    public void A_boss_speaks_when_he_appears()
    {
        Load("boss/kingslime");
        Play();
        // This wait is the whole check, as no assertion follows.
        FramesUntil(() => SoundSystem.Instance.IsPlayVoice("VO_TUBA_HELLO"));
    }

    [Fact]
    public void A_tap_ends_it_at_once()
    {
        Load("boss/kingslime");
        Play();
        Frames(30);
        Assert.True(CutsceneSystem.Instance.IsPlaying());
        Hand.Press(new(360, 640));
        // The finger stays down for two frames so that the press is noticed before it is lifted.
        Frames(2);
        Hand.Lift();
        Frames(4);
        Assert.False(CutsceneSystem.Instance.IsPlaying());
    }

    /// <summary>The cut-scene waits for its sound before it begins. The camera must already be in place then.</summary>
    [Fact]
    public void It_never_begins_with_a_picture_of_nothing()
    {
        Load("boss/kingslime");
        Play();
        FramesUntil(() => SceneObjectManager.Instance.IsCutSceneProduction);
        // The default is the origin, where a camera that nobody has placed would be.
        Assert.NotEqual(default, MainCamera.Instance.Object.Position);
    }

    /// <summary>The boss stands between two walls, and one of them is in front of the camera.</summary>
    [Fact]
    public void A_wall_before_the_camera_gives_way_until_the_end()
    {
        const int Floor = 902;
        CREATE_MODEL.Write(Core.Next(), Floor, Crc32.Of("terrain_city1"), "", "", ModelKind.RandomMap, 0, 0);
        Frames(2);
        var floor = (RandomMapModel)SceneObjectManager.Instance.FindFromNativeControlId(Floor)!;
        // Nodes are made by the index of a part within the terrain, so the wall is looked up by
        // its name.
        int wall = Bundles.Find<SceneObject>("terrain_city1/terrain_city1")!.Children.ToList().FindIndex(part => part.Name == "wall1");
        // The walls stand at z = 3 and z = 5, and the boss at z = 4 between them.
        foreach (int z in (int[])[3, 5]) floor.CreateLocalNode(z, wall, 3, z, -3, 0, z, 0, 180, 0, true, false, true);
        Load("boss/mayor", floor: Floor);
        Play();
        FramesUntil(() => CutsceneSystem.Instance.IsPlaying());
        Frames(30);
        // The wall at 5 has given way, and it must be back once the cut-scene is over.
        Assert.Equal([3], Standing());
        FramesUntil(() => !CutsceneSystem.Instance.IsPlaying());
        Assert.Equal([3, 5], Standing());

        // A wall counts as standing while its height is 0, so one that was moved up or down drops
        // out of the list.
        IEnumerable<float> Standing() => floor.Find("wall").Where(at => at.Y == 0).Select(at => at.Z);
    }

    [Fact]
    public void Each_hit_is_shown_once()
    {
        Load("boss/kingslime");
        Frames(2);
        var damage = CutsceneSystem.Instance.FindProductionActorDamage("ENEMY_01")!;
        // Each call takes the next inner list given to Load: first 120 and 80 together, then 300,
        // then null. Loading is enough for this; nothing has to be played.
        Assert.Equal([120, 80], damage.PopDamageList()!.Select(one => one.value));
        Assert.Equal([300], damage.PopDamageList()!.Select(one => one.value));
        Assert.Null(damage.PopDamageList());
    }
}
