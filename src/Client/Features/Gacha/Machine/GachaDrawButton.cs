using Quorlane.Client.Ui;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A button that draws from a lottery and shows the price.</summary>
public sealed class GachaDrawButton : Component
{
    float? startX;

    public Label Price { get; set; } = null!;

    /// <summary>Shows the number of draws. Null for buttons that always make the same number of draws.</summary>
    public Label? Number { get; set; }

    /// <param name="quantity">How many times the button buys the lottery's product.</param>
    /// <param name="price">The price of one product.</param>
    public void Offer(int quantity, int price, Action draw)
    {
        // Return to the position from the layout, because Center may have moved the button.
        startX ??= Object.Position.X;
        Place(startX.Value);
        Price.Text = $"{price * quantity:#,0}";
        if (Number != null) Number.Text = $"{quantity}";
        SetClickAction(draw);
        Object.Active = true;
    }

    public void SetClickAction(Action draw) => UIUtility.SetEventListener(Get<AppButton>()!.Click, draw);
    public void Center() => Place(0);

    void Place(float x) => Object.Position = Object.Position with { X = x };
}
