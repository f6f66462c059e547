using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>The part of a dialog that shows how many items an early discharge from hospital costs, and how many the player has before and after it.</summary>
public sealed class DialogRecovery : DialogContent<DialogRecovery.Param?>
{
    public sealed class Param
    {
        /// <summary>How many items the player has now.</summary>
        public int beforeNum_ { get; init; }
        /// <summary>How many items the player has after the discharge.</summary>
        public int afterNum_ { get; init; }
        /// <summary>How many items the discharge costs.</summary>
        public int useNum_ { get; init; }
        public required Item item_ { get; init; }
        /// <summary>Whether the player has no such item.</summary>
        public bool noItemMode_ { get; init; }
    }

    public Label beforeText_ { get; set; } = null!;
    public Label afterText_ { get; set; } = null!;
    public Label itemText_ { get; set; } = null!;
    public ItemThumbnail mainThumbnail_ { get; set; } = null!;
    /// <summary>The parts that are hidden if the player has no such item.</summary>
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
