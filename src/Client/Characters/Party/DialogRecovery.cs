using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>
/// The part of a dialog that shows how many discharge items the player has now, and how many are left if he uses them. A discharge item lets a character leave
/// hospital early.
/// </summary>
public sealed class DialogRecovery : DialogContent<DialogRecovery.Param?>
{
    public sealed class Param
    {
        /// <summary>How many discharge items the player has now.</summary>
        public int beforeNum_ { get; init; }
        /// <summary>How many discharge items the player has left if he uses them.</summary>
        public int afterNum_ { get; init; }
        /// <summary>How many discharge items it costs to let the character leave hospital.</summary>
        public int useNum_ { get; init; }
        public required Item item_ { get; init; }
        /// <summary>Whether the player has no discharge item.</summary>
        public bool noItemMode_ { get; init; }
    }

    public Label beforeText_ { get; set; } = null!;
    public Label afterText_ { get; set; } = null!;
    public Label itemText_ { get; set; } = null!;
    public ItemThumbnail mainThumbnail_ { get; set; } = null!;
    /// <summary>The part of the dialog with the numbers of discharge items. It is hidden if the player has no such item.</summary>
    public SceneObject root_ { get; set; } = null!;

    protected override void Fill(Param? param)
    {
        if (param == null) return;
        beforeText_.Text = $"{param.beforeNum_}";
        afterText_.Text = $"{param.afterNum_}";
        itemText_.Text = param.item_.Name;
        mainThumbnail_.Item = param.item_;
        mainThumbnail_.Object.Active = true;
        root_.Active = !param.noItemMode_;
    }
}
