using System.Numerics;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.Tests;

/// <summary>Tests that a run looks the same when the player comes back to it.</summary>
public sealed class RunReturnTests : GameTest
{
    const int Party = 3;

    readonly string folder = Directory.CreateTempSubdirectory("runs").FullName;

    public RunReturnTests()
    {
        EnterGame();
        EntryPoints.Core.Runs.Folder = folder;
        Member[] party = [new(1, GameTables.Shared.Species["minato"], 20), new(2, GameTables.Shared.Species["akari"], 20)];
        EntryPoints.Core.Runs.Begin(new(Party), Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons["D11001"], 3) { Party = party }));
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        ReopenRun();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    static Run Run => EntryPoints.Core.Runs.Play!.Run;

    static void ReopenRun()
    {
        Bind.MainFiber_GotoDungenonScene();
        WaitUntilQuiet();
    }

    static void WaitUntilQuiet()
    {
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Frames(3);
    }

    static void PlayUntil(Func<bool> holds)
    {
        Bind.DungeonMenu_SendNativeAutoButtonTouch(2);
        FramesUntil(holds);
        Bind.DungeonMenu_SendNativeAutoButtonTouch(0);
        WaitUntilQuiet();
        // Wait until the last effects have faded.
        Frames(300);
    }

    /// <summary>
    /// Returns the names and places of all visible models and parts of the floor, except water. The places of status signs are rounded, because these signs move
    /// with the breathing figures.
    /// </summary>
    static List<(string, Vector3)> VisibleThings() => [.. SceneObjectManager.Instance.GetObjectList<ModelBase>().Where(model => model is { IsVisibled: true } and not WaterModel)
        .SelectMany(model => model is MapModel ? model.ModelObject.Children.Where(part => part.Active) : [model.TransformObject])
        .Select(thing => (thing.Name, At: thing.Name == "manpu" ? Vector3.Round(thing.Position) : thing.Position)).Order(Comparer<(string Name, Vector3 At)>.Create((a, b) =>
            (a.Name, a.At.X, a.At.Z).CompareTo((b.Name, b.At.X, b.At.Z))))];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_floor_looks_as_it_did(bool programWasClosed)
    {
        PlayUntil(() => Run.FloorNumber == 2 && EntryPoints.Core.Runs.Play!.Turn % 40 == 20);
        var left = VisibleThings();
        Assert.True(left.Count > 20);

        Bind.MainFiber_GotoSceneChangeIdle();
        Frames(3);
        Assert.Empty(SceneObjectManager.Instance.Root.Children);
        if (programWasClosed)
        {
            EntryPoints.Core = new();
            HintManager.Instance.AllOpenFlag();
            EntryPoints.Core.Runs.Folder = folder;
            Assert.True(EntryPoints.Core.Runs.Resume(GameTables.Shared, Party));
        }
        ReopenRun();
        Assert.Equal(left, VisibleThings());
    }

    /// <summary>
    /// A boss is out of sight. If the party knows the boss's cell, it has already met the boss. Then the game must not introduce the boss again.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_was_met_is_not_introduced_again(bool wasMet)
    {
        var floor = Run.Floor;
        bool IsHidden(Cell cell) => floor.CanHoldItem(cell) && floor.Ground[cell] == Tile.Room && !floor.IsKnown(cell) && !Run.Sees(cell);
        var at = floor.FindNear(Run.Party.Leader.At, IsHidden, Ground.MaxWidth)!.Value;
        Run.Spawn(GameTables.Shared.Species["kingslime"], 1, at)!.FallAsleep();
        if (wasMet) floor.MarkKnown(at);
        EntryPoints.Core.Runs.Play!.Do(new(Act.Wait));
        Bind.MainFiber_GotoSceneChangeIdle();
        Frames(3);
        ReopenRun();
        Run.Warp(Run.Party.Leader, Directions.All.Select(way => at.Step(way)).First(floor.CanHoldItem));
        EntryPoints.Core.Runs.Play!.Do(new(Act.Wait));
        int frames = 0;
        for (Frames(3); EntryPoints.Core.RunScreen.Director.IsBusy; frames++) Frames();
        Assert.Equal(wasMet, frames < 60);
    }
}
