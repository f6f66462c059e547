using Quorlane.Client.Characters;

namespace Quorlane.Workbench;

/// <summary>The dialog that shows the profile of any character, even if the player has not met the character.</summary>
public sealed class MyStoryWindowDialog : Modal
{
    public MyStoryWindowUI Profile { get; set; } = null!;

    public static void Open(dg.creature.Index who) =>
        Open<MyStoryWindowDialog>("workbench/MyStoryWindowDialog", dialog => dialog.Profile.SetExplanation(who, isPerson: true));
}
