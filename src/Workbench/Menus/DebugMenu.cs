using Quorlane.Client.Ui.Lists;

namespace Quorlane.Workbench;

/// <summary>A list of whatever a developer may want to choose. Menus open over each other, and remember what was last chosen.</summary>
public sealed partial class DebugMenu : Modal, ScrollListBehaviour.IScrollListOwner
{
    sealed record Option(string Title, IReadOnlyList<Item> Items, int HistoryCount);

    /// <summary>So many choices that the last ones are worth remembering.</summary>
    const int Many = 10, Remembered = 3;

    /// <summary>The top one is in front.</summary>
    static readonly Stack<DebugMenu> menuStack = [];

    Option option_ = new("", [], 0);

    public Label TitleText { get; set; } = null!;
    public PoolBehaviour ButtonPool { get; set; } = null!;
    public PoolBehaviour SeparatorPool { get; set; } = null!;
    public PoolBehaviour ValueBoxPool { get; set; } = null!;
    public PoolBehaviour SelectBoxPool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    /// <param name="historyCount">Above 0, the menu remembers what was chosen.</param>
    /// <returns>Resolves when it is closed.</returns>
    public static Promise Open(string title, IReadOnlyList<Item> items, int historyCount) =>
        Open<DebugMenu>("workbench/DebugMenu", menu => menu.Show(new(title, items, historyCount))).Then(_ => { });

    /// <summary>Resolves with the position of what was chosen, and rejects when nothing was.</summary>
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

    /// <param name="target">An arrow of a number's row, whose name ends in its step.</param>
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
