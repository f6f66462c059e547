using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Names the player's actions, so that a lesson can tell which of them the player has practised.</summary>
static class Practice
{
    public const string Look = "Look";

    /// <summary>Returns the name of an action, such as "Use Food". Call this before the command is carried out, because that may use up the item.</summary>
    public static string LessonStepOf(Play play, Command command) => command.Act switch
    {
        _ when play.Controls.AutoButton > 0 => "Auto",
        Act.Step when play.CurrentWalk is FingerWalk => "Follow",
        Act.Step when play.Run.Floor.ItemAt(play.Run.Actor.At.Step(command.Facing ?? play.Run.Actor.Facing)) is { IsSeen: true, Type: var type }
            => type.CanBePickedUp ? "PickUp" : $"Step {type.Kind}",
        Act.Use when play.Run.Bag.Find(command.Subject) is { } thing => $"Use {thing.Type.Purpose}",
        _ => $"{command.Act}",
    };
}
