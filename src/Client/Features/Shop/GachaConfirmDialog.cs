using System.Numerics;

namespace Quorlane.Client.Features.Shop;

/// <summary>The dialog that asks the player to confirm a lottery draw for jewels or support points.</summary>
public sealed class GachaConfirmDialog : DialogContent<GachaConfirmDialog.Param>
{
    /// <param name="banner">A copy of the lottery's banner, which becomes a part of the dialog; null if there is none.</param>
    /// <param name="isStoneGacha">Whether the draw costs jewels instead of support points.</param>
    public sealed record Param(SceneObject? banner, bool isStoneGacha, int amount, int before, int after);

    public SceneObject bannerContent_ { get; set; } = null!;
    public SceneObject vestrelBase_ { get; set; } = null!;
    public Label vestrelAmount_ { get; set; } = null!;
    public Label vestrelBefore_ { get; set; } = null!;
    public Label vestrelAfter_ { get; set; } = null!;
    public SceneObject supportBase_ { get; set; } = null!;
    public Label supportAmount_ { get; set; } = null!;
    public Label supportBefore_ { get; set; } = null!;
    public Label supportAfter_ { get; set; } = null!;

    protected override void Fill(Param param)
    {
        ShowBanner(param.banner, bannerContent_);
        // "Stone" lotteries cost jewels, which are also called "Vestrel". The others cost support points.
        vestrelBase_.Active = param.isStoneGacha;
        supportBase_.Active = !param.isStoneGacha;
        var amountText = param.isStoneGacha ? vestrelAmount_ : supportAmount_;
        var beforeText = param.isStoneGacha ? vestrelBefore_ : supportBefore_;
        var afterText = param.isStoneGacha ? vestrelAfter_ : supportAfter_;
        amountText.Text = $"{param.amount}";
        beforeText.Text = $"{param.before}";
        afterText.Text = $"{param.after}";
        Object.Part("Law_Button").Active = !GameData.Instance.IsTutorial;
    }

    public void OnClickLawButton() => LegalNotice.Open();

    internal static void ShowBanner(SceneObject? banner, SceneObject place)
    {
        place.Active = banner != null;
        if (banner == null) return;
        banner.SetParent(place, keepWorld: false);
        float scale = Math.Min(1, place.Rect!.Size.X / banner.Rect!.Size.X);
        banner.Position = Vector3.Zero;
        banner.Scale = new(scale, scale, 1);
        banner.Active = true;
    }
}
