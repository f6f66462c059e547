namespace Quorlane.Client.Ui.Sorting;

/// <summary>A group of filters, such as all classes. It has one button for each filter, and one that chooses all of them.</summary>
public sealed class SortFilterGroup : Component
{
    readonly Dictionary<object, SceneObject> buttons = [];
    List<object> chosen = [];

    public SceneObject Grid { get; set; } = null!;
    public AppButton AllButton { get; set; } = null!;

    /// <summary>Whether the player has chosen the button for all filters. False if he has chosen every filter one by one.</summary>
    public bool IsAll { get; private set; }

    /// <summary>Whether all filters are chosen, so that the list shows everything.</summary>
    public bool HasAll => chosen.Count >= buttons.Count;

    /// <summary>Returns a new list with the chosen filters.</summary>
    public List<T> Chosen<T>() => [.. chosen.Cast<T>()];

    /// <param name="look">Returns the icon and the name for the button of a filter.</param>
    public void Fill<T>(IEnumerable<T> choices, IEnumerable<T>? selected, Func<T, (Sprite? Icon, string Name)> look) where T : notnull
    {
        foreach (var choice in choices) AddButton(choice, look(choice));
        chosen = [.. selected?.Cast<object>() ?? []];
        IsAll = HasAll;
        AllButton.Click.Add(ChooseAll);
        Redraw();
    }

    void AddButton(object choice, (Sprite? Icon, string Name) look)
    {
        var button = MenuTemplate.Place("SortFilterButton", Grid)!;
        buttons[choice] = button;
        button.Name = $"{Object.Name}:{choice}";
        button.Part<Image>("Icon").Sprite = look.Icon;
        button.Part<Label>("Text").Text = look.Name;
        button.Get<AppButton>()!.Click.Add(() => Choose(choice));
    }

    /// <summary>Switches a filter on or off. If the button for all filters was on, only the tapped filter is on afterwards.</summary>
    void Choose(object choice)
    {
        if (IsAll) chosen = [];
        IsAll = false;
        if (chosen.Contains(choice)) chosen.Remove(choice);
        else chosen.Add(choice);
        Redraw();
    }

    void ChooseAll()
    {
        chosen = [.. buttons.Keys];
        IsAll = true;
        Redraw();
    }

    void Redraw()
    {
        foreach (var (choice, button) in buttons) Mark(button, !IsAll && chosen.Contains(choice));
        Mark(AllButton.Object, IsAll);
    }

    static void Mark(SceneObject button, bool isOn)
    {
        button.Part("ButtonBg_On").Active = isOn;
        button.Part("ActiveImage").Active = isOn;
        button.Part("ButtonBg_Off").Active = !isOn;
    }
}
