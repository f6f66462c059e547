namespace Quorlane.Client.Features.Shop;

/// <summary>The dialog that asks the player to confirm a lottery draw for support points or event points.</summary>
public sealed class GachaConfirmDialog2 : DialogContent<GachaConfirmDialog2.Param>
{
    /// <param name="eventIconName">The name of the icon for the event's points.</param>
    public sealed record Param(SceneObject? banner, bool isEventPointGacha, string eventIconName, int amount, int before, int after);

    public SceneObject bannerContent_ { get; set; } = null!;
    public SceneObject supportBase_ { get; set; } = null!;
    public Label supportAmount_ { get; set; } = null!;
    public Label supportBefore_ { get; set; } = null!;
    public Label supportAfter_ { get; set; } = null!;
    public SceneObject eventPointBase_ { get; set; } = null!;
    public Label eventPointAmount_ { get; set; } = null!;
    public Label eventPointBefore_ { get; set; } = null!;
    public Label eventPointAfter_ { get; set; } = null!;

    protected override void Fill(Param param)
    {
        GachaConfirmDialog.ShowBanner(param.banner, bannerContent_);
        // The player pays for the draw with event points or with support points. Each currency has its own panel ("Base").
        bool paysWithEventPoints = param.isEventPointGacha;
        eventPointBase_.Active = paysWithEventPoints;
        supportBase_.Active = !paysWithEventPoints;
        var priceText = paysWithEventPoints ? eventPointAmount_ : supportAmount_;
        var pointsBeforeText = paysWithEventPoints ? eventPointBefore_ : supportBefore_;
        var pointsAfterText = paysWithEventPoints ? eventPointAfter_ : supportAfter_;
        priceText.Text = $"{param.amount}";
        pointsBeforeText.Text = $"{param.before}";
        pointsAfterText.Text = $"{param.after}";
        if (!paysWithEventPoints) return;
        // Each event has its own icon for its points. The panel shows the icon in two places.
        var eventIcon = IconManager.GetIcon("icon", param.eventIconName);
        eventPointBase_.Part<Image>("EventPointIcon").Sprite = eventIcon;
        eventPointBase_.Part<Image>("Icon").Sprite = eventIcon;
    }

    public void OnClickLawButton() => LegalNotice.Open();
}
