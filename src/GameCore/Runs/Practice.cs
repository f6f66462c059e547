using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What players do, by the names that hints have for what they teach.</summary>
static class Practice
{
    public const string Look = "Look";

    /// <summary>"Strike", "Use Food". Ask before it is done.</summary>
    public static string NameOf(Run run, Controls controls, Command command) => command.Act switch
    {
        _ when controls.Auto > 0 => "Auto",
        Act.Step when controls.IsLed => "Follow",
        Act.Step when run.Floor.ItemAt(run.Actor.At.Step(command.Facing ?? run.Actor.Facing)) is { IsSeen: true, Type.Kind: var kind }
            => kind < ItemKind.Trap ? "PickUp" : $"Step {kind}",
        Act.Use when run.Bag.Find(command.What) is { } thing => $"Use {thing.Type.Purpose}",
        _ => $"{command.Act}",
    };
}
