using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that shows how many event points the run has brought.</summary>
public sealed class CommonDialogEventPoint : DialogContent<CommonDialogEventPoint.Param>
{
    public const int MAX_EVENT_POINT = 9_999_999, HALF_EVENT_POINT = 5_000_000;

    const int NormalPercent = 100;

    /// <param name="DressBonus">How many more points the party got for fitting clothes, in percent.</param>
    public sealed record Param(int PointAdd, int PointBefore, int PointAfter, int DressBonus, string PointIcon);

    public Label PointAdd { get; set; } = null!;
    public Label PointBefore { get; set; } = null!;
    public Label PointAfter { get; set; } = null!;
    public Label DressBonus { get; set; } = null!;
    public Image PointIcon { get; set; } = null!;

    /// <summary>The warning that the player should spend some points. It is visible from half of the maximum on.</summary>
    public SceneObject MaxPointWarning { get; set; } = null!;

    public static Promise<int> Open(KorvoDungeonResultViewParameter run, string icon) =>
        Open(new Param(run.carryEventPointAll, run.beforeEventPoint, run.afterEventPoint, run.dressMultipleEventPoint - NormalPercent, icon));

    public static Promise<int> Open(Param param) =>
        Open("system/CommonDialogEventPoint", param, Words.Of(DUNGEON_RESULT__CAPTION_GET_POINT), CommonDialog.Option.NEWS);

    protected override void Fill(Param param)
    {
        int after = Math.Min(param.PointAfter, MAX_EVENT_POINT);
        PointAdd.Text = $"+{param.PointAdd:N0}";
        PointBefore.Text = $"{param.PointBefore:N0}";
        PointAfter.Text = $"{after:N0}";
        PointIcon.Sprite = IconManager.GetIcon("icon", param.PointIcon);
        // From half of the maximum on, warn the player that he should spend some points.
        MaxPointWarning.Active = after >= HALF_EVENT_POINT;
        DressBonus.Object.Active = param.DressBonus > 0;
        DressBonus.Text = Words.Of(DUNGEON_RESULT__TEXT_COSTUME, ("n0", param.DressBonus));
    }
}
