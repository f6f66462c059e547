using Quorlane.Client.Characters;

namespace Quorlane.Workbench;

/// <summary>The profile of anybody, also of those whom the player has never met.</summary>
public sealed class MyStoryWindowDialog : Modal
{
    public MyStoryWindowUI Profile { get; set; } = null!;

    public static void Open(dg.creature.Index who) =>
        Open<MyStoryWindowDialog>("workbench/MyStoryWindowDialog", dialog => dialog.Profile.SetExplanation(who, isPerson: true));
}
