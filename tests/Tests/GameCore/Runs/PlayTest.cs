using Quorlane.GameCore;
using Quorlane.GameCore.Runs;

namespace Quorlane.Tests;

/// <summary>Begins with an empty room that somebody plays in.</summary>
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
