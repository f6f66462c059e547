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
        eventPointBase_.Active = param.isEventPointGacha;
        supportBase_.Active = !param.isEventPointGacha;
        var amountText = param.isEventPointGacha ? eventPointAmount_ : supportAmount_;
        var beforeText = param.isEventPointGacha ? eventPointBefore_ : supportBefore_;
        var afterText = param.isEventPointGacha ? eventPointAfter_ : supportAfter_;
        amountText.Text = $"{param.amount}";
        beforeText.Text = $"{param.before}";
        afterText.Text = $"{param.after}";
        if (!param.isEventPointGacha) return;
        var icon = IconManager.GetIcon("icon", param.eventIconName);
        foreach (string name in (string[])["EventPointIcon", "Icon"]) eventPointBase_.Part<Image>(name).Sprite = icon;
    }

    public void OnClickLawButton() => LegalNotice.Open();
}
