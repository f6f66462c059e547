using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Shows in a dialog how many items for leaving hospital early the player has, and how many remain after the character has left.</summary>
public sealed class DialogRecovery : DialogContent<DialogRecovery.Param?>
{
    public sealed class Param
    {
        /// <summary>How many items for leaving hospital early the player has now.</summary>
        public int beforeNum_ { get; init; }
        /// <summary>How many items for leaving hospital early remain after the character has left.</summary>
        public int afterNum_ { get; init; }
        /// <summary>How many items are used up if the character leaves hospital early.</summary>
        public int useNum_ { get; init; }
        public required Item item_ { get; init; }
        /// <summary>Whether the player has no item that lets the character leave hospital early.</summary>
        public bool noItemMode_ { get; init; }
    }

    public Label beforeText_ { get; set; } = null!;
    public Label afterText_ { get; set; } = null!;
    public Label itemText_ { get; set; } = null!;
    public ItemThumbnail mainThumbnail_ { get; set; } = null!;
    /// <summary>The panel with the item that lets a character leave hospital early. Hidden if the player has no such item.</summary>
    public SceneObject root_ { get; set; } = null!;

    protected override void Fill(Param? param)
    {
        if (param == null) return;
        beforeText_.Text = $"{param.beforeNum_}";
        afterText_.Text = $"{param.afterNum_}";
        itemText_.Text = param.item_.Name;
        mainThumbnail_.Item = param.item_;
        mainThumbnail_.Object.Active = true;
        // The panel shows how many of these items the player has before and after their use.
        var itemPanel = root_;
        itemPanel.Active = !param.noItemMode_;
    }
}
