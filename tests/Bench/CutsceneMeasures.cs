using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Records;
using Quorlane.TestScenes;
using static Quorlane.Records.FromNativeCommand;
using Grid = Quorlane.GameCore.Presentation.Grid;

namespace Quorlane.Bench;

/// <summary>Measures the cut-scene of a skill that hits three enemies.</summary>
static class CutsceneMeasures
{
    const int First = 61000;

    sealed class Dungeon : DungeonScene;

    static readonly Lazy<CutsceneActor[]> actors = new(() =>
    {
        ScenePlayer.Play(new Dungeon());
        var at = EntryPoints.Core.Runs.Play!.Run.Party.Leader.At;
        string[] figures = ["ririka", "slime", "slime", "slime"];
        for (int i = 0; i < figures.Length; i++)
        {
            CREATE_MODEL.Write(EntryPoints.Core.Commands.Next(), First + i, Crc32.Of(figures[i]), "", "", ModelKind.Character, 1, 0);
            MODEL__SET_POSITION.Write(EntryPoints.Core.Commands.Next(), First + i, Grid.PositionOf(at with { X = at.X + i }));
        }
        Show(10);
        return [.. figures.Select((_, i) => new CutsceneActor { symbol = i == 0 ? "PLAYER_01" : $"ENEMY_{i:00}", controlId = First + i, hits = [[100]] })];
    });

    public static (Action, Action) Drawn()
    {
        Begin();
        Show(80);
        // Let hardly any time pass in each frame, so that the cut-scene does not end during the measurement.
        return (() => Window.ShowFrame(1 / 1000f), WorldMeasures.PlainMeshes(over: RunMeasures.DrawInterface));
    }

    /// <summary>Measures the time from the request for the cut-scene until its first picture. The rest of the cut-scene is not part of it.</summary>
    public static (Action, Action) Beginning()
    {
        _ = actors.Value;
        End();
        return (Begin, End);
    }

    static void Begin()
    {
        var cast = actors.Value;
        CUTSCENE__REQUEST_LOAD.Write(EntryPoints.Core.Commands.Next(), First, "skill/fireball", false, false, cast, 0);
        CUTSCENE__REQUEST_PLAY.Write(EntryPoints.Core.Commands.Next(), First, false);
        Measure.ShowUntil(CutsceneSystem.Instance.IsPlaying);
    }

    static void End()
    {
        CUTSCENE__REQUEST_STOP.Write(EntryPoints.Core.Commands.Next(), First);
        Measure.ShowUntil(() => !CutsceneSystem.Instance.IsPlaying());
    }

    static void Show(int frames)
    {
        for (int i = 0; i < frames; i++) Window.ShowFrame(1 / 60f);
    }
}
