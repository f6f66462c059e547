using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>The dialog that asks whether to take items apart. It shows what the player would get for each item.</summary>
public sealed class DialogDisassembleConfirm : Modal<int>
{
    const int No = 1;

    public SceneObject Rows { get; set; } = null!;
    /// <summary>The template for a row, which is copied for each item.</summary>
    public DisassembleRow disassembleListBase_ { get; set; } = null!;

    protected override int BackAnswer => No;

    /// <returns>The id of the pressed button: 2 to take the items apart, 1 to cancel.</returns>
    public static Promise<int> Open(IReadOnlyList<Item> items) => Open<DialogDisassembleConfirm>("System/DialogDisassembleConfirm", dialog =>
    {
        foreach (var item in items)
        {
            var forecast = GameData.Instance.ForecastItemBreak(item.XId);
            dialog.disassembleListBase_.Copy(dialog.Rows, item, ItemYield.MaterialsFrom(forecast), forecast.garbageCount);
        }
    });

    public void OnButtonClick(int buttonId) => Close(buttonId);
}

/// <summary>The dialog that shows what the player got for items that were taken apart.</summary>
public sealed class DialogDisassembleResult : Modal<int>
{
    const int Closed = 1;

    public SceneObject Rows { get; set; } = null!;
    public DisassembleRow disassembleListBase_ { get; set; } = null!;

    protected override int BackAnswer => Closed;

    /// <param name="break_results">What the player got for each item, in the order of <c>org_items</c>.</param>
    public static Promise<int> Open(IReadOnlyList<Item> org_items, IReadOnlyList<KorvoItemBreakResult> break_results) =>
        Open<DialogDisassembleResult>("System/DialogDisassembleResult", dialog =>
        {
            foreach (var (item, result) in org_items.Zip(break_results)) dialog.disassembleListBase_.Copy(dialog.Rows, item, ItemYield.MaterialsFrom(result), result.garbageCount);
        });

    public void OnButtonClick(int buttonId) => Close(buttonId);
}

/// <summary>A row with an item that is taken apart, and what the player gets for it. Rows are copies of a template.</summary>
public sealed class DisassembleRow : Component
{
    public ItemThumbnail BaseItem { get; set; } = null!;
    /// <summary>An arrow from the item to the materials. It is hidden if the player only gets junk points.</summary>
    public SceneObject Arrow { get; set; } = null!;
    public SceneObject Results { get; set; } = null!;
    public ItemThumbnail ResultItemBase { get; set; } = null!;
    public Label Junk { get; set; } = null!;

    public void Copy(SceneObject parent, Item item, IEnumerable<Item> yields, int junk)
    {
        var row = Object.Copy(parent);
        row.Active = true;
        row.Get<DisassembleRow>()!.Fill(item, yields, junk);
    }

    void Fill(Item item, IEnumerable<Item> yields, int junk)
    {
        BaseItem.Item = item;
        Junk.Text = $"+{junk:#,0}";
        foreach (var yield in yields)
        {
            var icon = ResultItemBase.Object.Copy(Results);
            icon.Active = true;
            icon.Get<ItemThumbnail>()!.Item = yield;
        }
        Arrow.Active = Results.Children.Count > 0;
    }
}
