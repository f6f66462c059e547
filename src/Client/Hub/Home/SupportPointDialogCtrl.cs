using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The dialog that shows the points that the player has earned by helping others.</summary>
public sealed class SupportPointDialogCtrl : DialogContent<SupportPointDialogCtrl.Param>
{
    public sealed record Param(int GuestCount, int ThanksCount, int SupportPoint);

    // The lines of the dialog. Each line contains one label for its text and another for its number.
    public SceneObject GuestCount { get; set; } = null!;
    public SceneObject ThanksCount { get; set; } = null!;
    public SceneObject SupportPoint { get; set; } = null!;

    public static Promise<int> Open(Param param) =>
        Open("System/SupportPointDialogCtrl", param, $"{Words.Of(SUPPORT_POINT__CAPTION)}\n{Words.Of(SUPPORT_POINT__TEXT_DIVU)}", CommonDialog.Option.NEWS);

    protected override void Fill(Param earned)
    {
        SetText(GuestCount, SUPPORT_POINTT__TEXT_GUEST, earned.GuestCount);
        SetText(ThanksCount, SUPPORT_POINT__TEXT_RESCUE, earned.ThanksCount);
        SetText(SupportPoint, SUPPORT_POINT__TEXT_GET_POINT, earned.SupportPoint);
    }

    static void SetText(SceneObject line, MESSAGE_MD_COMMON caption, int count)
    {
        line.Part<Label>("Text").Text = Words.Of(caption);
        line.Part<Label>("Number").Text = $"{count}";
    }
}
