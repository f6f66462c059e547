using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Shows what it costs to let a character leave hospital early.</summary>
public sealed class DialogRecovery : DialogContent<DialogRecovery.Param?>
{
    public sealed class Param
    {
        /// <summary>How many of the item the player has before and after, and how many are used.</summary>
        public int beforeNum_ { get; init; }
        public int afterNum_ { get; init; }
        public int useNum_ { get; init; }
        public required Item item_ { get; init; }
        /// <summary>The player has no such item.</summary>
        public bool noItemMode_ { get; init; }
    }

    public Label beforeText_ { get; set; } = null!;
    public Label afterText_ { get; set; } = null!;
    public Label itemText_ { get; set; } = null!;
    public ItemThumbnail mainThumbnail_ { get; set; } = null!;
    /// <summary>All that is left out when there is no item.</summary>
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
