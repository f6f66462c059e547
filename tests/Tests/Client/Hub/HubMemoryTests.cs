/*
 * Goes round screens of the hub and visits the map, and compares what remains after the first
 * passes with what remains after later ones. Each step waits until the screen has reported its
 * arrival. Only growth between the two measurements counts, so things that the first opening keeps
 * for good do no harm.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests that the hub does not need more and more memory when players go through its screens all day.</summary>
public sealed class HubMemoryTests : GameTest
{
    const int MaxGrowth = 1 << 20;

    static readonly string[] screens = ["menu/SchoolTop", "menu/OtherTop", "menu/MissionSelectSystem", "menu/CharcterDetailBase?UniqueId=1", "menu/Bingo/BingoTop"];

    [Fact]
    public void Changes_of_screen_leave_nothing_behind()
    {
        EnterHub();
        GoRound(2);
        // Two rounds come first, so that whatever is loaded or kept once is already there. The ten
        // rounds after them may add no scene object, and at most 1 << 20 bytes of memory.
        var (objects, memory) = Look();
        GoRound(10);
        var now = Look();
        Assert.Equal(objects, now.Objects);
        Assert.InRange(now.Memory, 0, memory + MaxGrowth);
    }

    [Fact]
    public void The_map_lets_go_of_the_leader()
    {
        EnterHub();
        int[] holders = [.. Enumerable.Range(0, 2).Select(_ =>
        {
            Go("menu/MapMain");
            FramesUntil(() => WorldMapController.Instance.CharacterModel != null);
            var leader = ResourceCache.GetBundle(CharacterModel.FileOf(CharacterModel.LookOf(WorldMapController.Instance.CharacterModel!.CreatureIndex)));
            Go("menu/OtherTop");
            FramesUntil(() => !WorldMapController.IsValid);
            return leader.RefCount;
        })];
        // Holders are counted after the map has gone. A second visit may not leave one more than
        // the first.
        Assert.Equal(holders[0], holders[1]);
    }

    static void GoRound(int times)
    {
        foreach (string screen in Enumerable.Repeat(screens, times).SelectMany(all => all)) Go(screen);
    }

    static void Go(string screen)
    {
        bool isThere = false;
        GroundMain.SetFrameAndWait(screen).Done(() => isThere = true);
        FramesUntil(() => isThere);
    }

    static (int Objects, long Memory) Look()
    {
        // Wait until everything has ended that still runs after a screen has opened.
        Frames(60);
        return (Scenes.AllObjects().Count(), GC.GetTotalMemory(forceFullCollection: true));
    }
}
