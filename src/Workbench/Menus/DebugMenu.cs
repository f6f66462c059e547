using Quorlane.Client.Ui.Lists;

namespace Quorlane.Workbench;

/// <summary>A menu in which developers choose from a list. Several menus can be open above each other. A menu can remember earlier choices.</summary>
public sealed partial class DebugMenu : Modal, ScrollListBehaviour.IScrollListOwner
{
    sealed record Option(string Title, IReadOnlyList<Item> Items, int HistoryCount);

    /// <summary>A menu with more entries than the first number remembers earlier choices. The second number is then its history count.</summary>
    const int Many = 10, Remembered = 3;

    /// <summary>The open menus. The top menu of the stack is in front.</summary>
    static readonly Stack<DebugMenu> menuStack = [];

    Option option_ = new("", [], 0);

    public Label TitleText { get; set; } = null!;
    public PoolBehaviour ButtonPool { get; set; } = null!;
    public PoolBehaviour SeparatorPool { get; set; } = null!;
    public PoolBehaviour ValueBoxPool { get; set; } = null!;
    public PoolBehaviour SelectBoxPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    /// <summary>Opens a menu.</summary>
    /// <param name="historyCount">Whether the menu remembers earlier choices: 0 for no, higher numbers for yes.</param>
    /// <returns>A promise that resolves when the menu is closed.</returns>
    public static Promise Open(string title, IReadOnlyList<Item> items, int historyCount) =>
        Open<DebugMenu>("workbench/DebugMenu", menu => menu.Show(new(title, items, historyCount))).Then(_ => { });

    /// <summary>Opens a menu and returns the position of the chosen entry. The promise is rejected if the menu is closed without a choice.</summary>
    public static Promise<int> OpenAndSelect(string title, IReadOnlyList<string> items)
    {
        var chosen = new Promise<int>();
        Open(title, [.. items.Select((name, index) => Item.Button(name, _ => chosen.Resolve(index), keepOpen: false))], items.Count > Many ? Remembered : 0)
            .Finally(() => PromiseFactory.StartDelay(0).Done(() =>
            {
                if (!chosen.IsSettled) chosen.Reject(new OperationCanceledException("Nothing was chosen."));
            }));
        return chosen;
    }

    public static void CloseTop()
    {
        if (menuStack.TryPeek(out var top)) top.Close();
    }

    public static void CloseAll()
    {
        while (menuStack.Count > 0) CloseTop();
    }

    public override void OnModalOpen() => menuStack.Push(this);
    public override void OnModalClose() => menuStack.Pop();

    public void OnBackButtonClick() => Close();

    public void OnButtonClick(SceneObject target)
    {
        var item = ItemOf(target);
        Remember(item.Title);
        if (!item.KeepOpen) Close();
        item.OnClick?.Invoke(item);
    }

    /// <summary>Called when an arrow beside a number is pressed. Changes the number.</summary>
    /// <param name="target">The arrow. Its name ends with the amount that is added.</param>
    public void OnArrowClick(SceneObject target)
    {
        var row = target.Parent!;
        SetValue(row, ItemOf(row, ItemType.ValueBox).Value + UIUtility.GetId(target));
    }

    public void OnEndEditValue()
    {
        foreach (var row in ScrollList.Items.Select(item => item.Obj).OfType<SceneObject>().Where(row => row.Find("Value") != null))
        {
            var item = ItemOf(row, ItemType.ValueBox);
            if (row.Part<TextInput>("Value").Text is var written && written != $"{item.Value}") SetValue(row, int.TryParse(written, out int value) ? value : item.Value);
        }
    }

    public void OnSelectBoxTextClick(SceneObject target)
    {
        var item = ItemOf(target, ItemType.SelectBox);
        OpenAndSelect(item.Title, item.StringChoices).Done(choice =>
        {
            item.Value = choice;
            item.StringValue = item.StringChoices[choice];
            target.Part<Label>("ValueText").Text = item.StringValue;
            item.OnClick?.Invoke(item);
        }, _ => { });
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var shown = (Item)item.Data!;
        var row = PoolOf(shown).Create(null, active: false);
        row.Name = $"{shown.Type}:{shown.Index}";
        row.Part<Label>("Text").Text = shown.Title;
        switch (shown.Type)
        {
            case ItemType.Button: row.Get<AppButton>()!.SetClickSound(shown.Silent ? AppButton.SoundType.None : AppButton.SoundType.Decide); break;
            case ItemType.ValueBox: row.Part<TextInput>("Value").Text = $"{shown.Value}"; break;
            case ItemType.SelectBox: row.Part<Label>("ValueText").Text = shown.StringValue; break;
        }
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => PoolOf((Item)item.Data!).Release(item.Obj!);

    void Show(Option option)
    {
        option_ = option;
        TitleText.Text = option.Title;
        foreach (var (index, item) in option.Items.Index()) item.Index = index;
        LoadHistory();
        ScrollList.SetItems(ItemsWithHistory());
    }

    PoolBehaviour PoolOf(Item item) => item.Type switch
    {
        ItemType.Button => ButtonPool,
        ItemType.ValueBox => ValueBoxPool,
        ItemType.SelectBox => SelectBoxPool,
        ItemType.Separator => SeparatorPool,
        _ => throw new InvalidOperationException($"There are no rows for {item.Type}."),
    };

    Item ItemOf(SceneObject row) => option_.Items[UIUtility.GetId(row)];
    Item ItemOf(SceneObject row, ItemType type) => ItemOf(row) is var item && item.Type == type ? item : throw new InvalidOperationException("invalid ItemType");

    static int Clamp(Item item, int value) => Math.Clamp(value, item.Min, item.Max);

    void SetValue(SceneObject row, int value)
    {
        var item = ItemOf(row, ItemType.ValueBox);
        item.Value = Clamp(item, value);
        row.Part<TextInput>("Value").Text = $"{item.Value}";
        item.OnClick?.Invoke(item);
    }
}
