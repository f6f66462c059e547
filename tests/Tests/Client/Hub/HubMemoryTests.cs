using Quorlane.Client.Hub;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Players go through the hub's screens all day.</summary>
public sealed class HubMemoryTests : GameTest
{
    const int MostGrowth = 1 << 20;

    static readonly string[] screens = ["menu/SchoolTop", "menu/OtherTop", "menu/MissionSelectSystem", "menu/CharcterDetailBase?UniqueId=1", "menu/Bingo/BingoTop"];

    [Fact]
    public void Changes_of_screen_leave_nothing_behind()
    {
        EnterHub();
        GoRound(2);
        var (objects, memory) = Look();
        GoRound(10);
        var now = Look();
        Assert.Equal(objects, now.Objects);
        Assert.InRange(now.Memory, 0, memory + MostGrowth);
    }

    static void GoRound(int times)
    {
        foreach (string screen in Enumerable.Repeat(screens, times).SelectMany(all => all))
        {
            bool isThere = false;
            GroundMain.SetFrameAndWait(screen).Done(() => isThere = true);
            FramesUntil(() => isThere);
        }
    }

    static (int Objects, long Memory) Look()
    {
        // What goes on after an arrival comes to its end.
        Frames(60);
        return (Scenes.AllObjects().Count(), GC.GetTotalMemory(forceFullCollection: true));
    }
}
