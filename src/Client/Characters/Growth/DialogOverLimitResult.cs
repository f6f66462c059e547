namespace Quorlane.Client.Characters;

/// <summary>The part of a dialog that shows the rarity and the highest level before and after a limit break.</summary>
public sealed class DialogOverLimitResult : DialogContent<DialogOverLimitResult.Param>
{
    public sealed record Param(int BeforeLevel, int AfterLevel, int BeforeRarity, int AfterRarity);

    public Label beforeRarity_ { get; set; } = null!;
    public Label afterRariry_ { get; set; } = null!;
    public Label beforeLevel_ { get; set; } = null!;
    public Label afterLevel_ { get; set; } = null!;

    public static Promise<int> Open(int beforeLevel, int afterLevel, int beforeRarity, int afterRarity) =>
        Open("System/DialogOverLimitResult", new(beforeLevel, afterLevel, beforeRarity, afterRarity),
            Words.Of(MESSAGE_MD_COMMON.CHARCTER_SELECT_BASE_BORAD_BREAKTHROUGH__DIALOG_CHARACTER_BREAKTHROUGH_DONE), CommonDialog.Option.NEWS);

    protected override void Fill(Param change)
    {
        beforeRarity_.Text = $"{change.BeforeRarity}";
        afterRariry_.Text = $"{change.AfterRarity}";
        beforeLevel_.Text = $"{change.BeforeLevel}";
        afterLevel_.Text = $"{change.AfterLevel}";
    }
}
