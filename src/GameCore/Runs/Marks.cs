using Quorlane.GameCore.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Small marks that tell what the buttons do at the moment.</summary>
sealed class Marks
{
    bool waits, turns;

    /// <summary>Only what changed since the last time.</summary>
    public IEnumerable<MenuRequest> Follow(Run run, Controls controls)
    {
        var ahead = run.Actor.At.Step(controls.Ring ?? run.Actor.Facing);
        if (Changes(ref waits, controls.Steps)) yield return new(CommandMsg.NomovePanel, new KorvoNomovePanelParameter { param = Flag(waits) });
        if (Changes(ref turns, controls.Ring != null && run.Floor.Ground[ahead] == Tile.Wall))
            yield return new(CommandMsg.DirectionPanel, new KorvoDirectionPanelParameter { mode = 1, param = Flag(turns) });
    }

    /// <summary>Steps onto the thing ahead and leaves it there.</summary>
    public static Command? TreadTo(Run run)
    {
        var tread = new Command(Act.Tread, Facing: run.Actor.Facing);
        return run.Floor.ItemAt(run.Actor.At.Step(run.Actor.Facing)) is { IsSeen: true, Type: { IsCarried: true } }
            && run.Check(tread) == Refusal.None ? tread : null;
    }

    static bool Changes(ref bool old, bool now)
    {
        bool changes = old != now;
        old = now;
        return changes;
    }

    static int Flag(bool value) => value ? 1 : 0;
}
