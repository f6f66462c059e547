using Quorlane.Client.Ui.Lists;

namespace Quorlane.Workbench;

/// <summary>A menu in which developers choose from a list. It can remember earlier choices.</summary>
public sealed partial class DebugMenu : Modal, ScrollListBehaviour.IScrollListOwner
{
    sealed record Option(string Title, IReadOnlyList<Item> Items, int HistoryCount);

    /// <summary>In menus with more entries than this, <see cref="OpenAndSelect"/> also shows earlier choices.</summary>
    const int MaxWithoutHistory = 10;
    /// <summary>Makes a long menu show earlier choices at its top. Any number above 0 has this effect.</summary>
    const int UsualHistoryCount = 3;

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
    /// <param name="historyCount">Above 0, the menu remembers earlier choices.</param>
    /// <returns>A promise that resolves when the menu is closed.</returns>
    public static Promise Open(string title, IReadOnlyList<Item> items, int historyCount) =>
        Open<DebugMenu>("workbench/DebugMenu", menu => menu.Show(new(title, items, historyCount))).Then(_ => { });

    /// <summary>Opens a menu and returns the index of the chosen entry. The promise is rejected if the menu is closed without a choice.</summary>
    public static Promise<int> OpenAndSelect(string title, IReadOnlyList<string> items)
    {
        var choice = new Promise<int>();
        var buttons = items.Select((name, index) => Item.Button(name, _ => choice.Resolve(index), keepOpen: false));
        // With a history, the menu first shows the entries that were chosen earlier, which helps in long menus.
        int historyCount = items.Count > MaxWithoutHistory ? UsualHistoryCount : 0;
        // If the menu closes without a choice, reject the promise. Wait a moment, because a button closes the menu before it resolves the promise.
        Open(title, [.. buttons], historyCount).Finally(() => PromiseFactory.StartDelay(0).Done(RejectWithoutChoice));
        return choice;

        void RejectWithoutChoice()
        {
            if (!choice.IsSettled) choice.Reject(new OperationCanceledException("Nothing was chosen."));
        }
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
        AddToHistory(item.Title);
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
        // "Obj" is the row that shows an entry. It is null while the entry is not visible.
        var visibleRows = ScrollList.Items.Select(item => item.Obj).OfType<SceneObject>();
        var numberRows = visibleRows.Where(row => row.Find("Value") != null);
        foreach (var row in numberRows)
        {
            var item = ItemOf(row, ItemType.ValueBox);
            string text = row.Part<TextInput>("Value").Text;
            if (text == $"{item.Value}") continue;
            // Text that is not a number changes back to the old value.
            SetValue(row, int.TryParse(text, out int value) ? value : item.Value);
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
        }, onRejected: _ => { /* The developer has chosen nothing, so the value stays. */ });
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var entry = (Item)item.Data!;
        // The list that asks for the row also gives it a parent and shows it.
        var row = PoolOf(entry).Create(null, active: false);
        row.Name = $"{entry.Type}:{entry.Index}";
        row.Part<Label>("Text").Text = entry.Title;
        switch (entry.Type)
        {
            case ItemType.Button:
                var clickSound = entry.Silent ? AppButton.SoundType.None : AppButton.SoundType.Decide;
                row.Get<AppButton>()!.SetClickSound(clickSound);
                break;
            case ItemType.ValueBox: row.Part<TextInput>("Value").Text = $"{entry.Value}"; break;
            case ItemType.SelectBox: row.Part<Label>("ValueText").Text = entry.StringValue; break;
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

    Item ItemOf(SceneObject row, ItemType type)
    {
        var item = ItemOf(row);
        return item.Type == type ? item : throw new InvalidOperationException("invalid ItemType");
    }

    void SetValue(SceneObject row, int value)
    {
        var item = ItemOf(row, ItemType.ValueBox);
        item.Value = Math.Clamp(value, item.Min, item.Max);
        row.Part<TextInput>("Value").Text = $"{item.Value}";
        item.OnClick?.Invoke(item);
    }
}
