using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The three buttons below the list of the bag. Each one shows what it can do with the selected item.</summary>
public sealed class DungeonItemCommands : Component
{
    public const int Use = 0, Throw = 1, Put = 2;

    readonly Action?[] acts = new Action?[3];

    public AppButton[] Buttons { get; set; } = [];

    /// <summary>Disables all three buttons.</summary>
    public void Clear()
    {
        Disable(Use, ITEM_COMMAND_DISABLE_USE);
        Disable(Throw, ITEM_COMMAND_DISABLE_THROW);
        Disable(Put, ITEM_COMMAND_DISABLE_PUTOFF);
    }

    public void Disable(int button, MESSAGE_MD_DUNGEON caption) => Set(button, caption, null);
    public void Enable(int button, MESSAGE_MD_DUNGEON caption, Action act) => Set(button, caption, act);
    public void OnPress(int button) => acts[button]?.Invoke();

    void Set(int button, MESSAGE_MD_DUNGEON caption, Action? act)
    {
        acts[button] = act;
        Buttons[button].Interactable = act != null;
        Buttons[button].Object.Part<Label>("Text").Text = Words.Of(caption);
    }
}
