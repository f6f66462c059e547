using Quorlane.GameCore;
using Quorlane.GameCore.Runs;

namespace Quorlane.Tests;

/// <summary>A test that controls a run as the player does. The run begins in an empty room.</summary>
public abstract class PlayTest : DungeonTest
{
    private protected readonly Core core = new();
    private protected Play Play => core.Runs.Play!;

    private protected Play Begin(params string[] party)
    {
        core.Runs.Begin(new(0), Enter(party.Length > 0 ? party : ["minato", "akari"]));
        return Play;
    }
}
