namespace Quorlane.Client.Items;

/// <summary>Shows how many items the player has chosen to sell or to take apart, and what he would get for them.</summary>
public sealed class ItemSalePanel : Component
{
    public Label Count { get; set; } = null!;
    public Label Money { get; set; } = null!;
    public Label Junk { get; set; } = null!;
    public Button Decide { get; set; } = null!;
    public Button Clear { get; set; } = null!;

    public void Show(int count, int most, int money, int junk)
    {
        Count.Text = $"{count}/{most}";
        Money.Text = $"{money:#,0}";
        Junk.Text = $"{junk:#,0}";
        Clear.Interactable = count > 0;
        Decide.Interactable = count > 0;
    }
}
