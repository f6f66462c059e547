namespace Quorlane.Client.Ui.Sorting;

/// <summary>One group of filters: a button for each thing that a list can be narrowed to, and one for all of them.</summary>
public sealed class SortFilterGroup : Component
{
    readonly Dictionary<object, SceneObject> buttons = [];
    List<object> chosen = [];

    public SceneObject Grid { get; set; } = null!;
    public AppButton AllButton { get; set; } = null!;

    /// <summary>The button for all is on. Choosing each by itself comes to the same, but leaves it off.</summary>
    public bool IsAll { get; private set; }

    /// <summary>Nothing is left out.</summary>
    public bool HasAll => chosen.Count >= buttons.Count;

    /// <summary>What is chosen, as a list of its own.</summary>
    public List<T> Chosen<T>() => [.. chosen.Cast<T>()];

    /// <param name="look">The picture and the name of a choice.</param>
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
        var button = buttons[choice] = MenuTemplate.Place("SortFilterButton", Grid)!;
        button.Name = $"{Object.Name}:{choice}";
        button.Part<Image>("Icon").Sprite = look.Icon;
        button.Part<Label>("Text").Text = look.Name;
        button.Get<AppButton>()!.Click.Add(() => Choose(choice));
    }

    /// <summary>After all, the first choice means that one alone.</summary>
    void Choose(object choice)
    {
        if (IsAll) chosen = [];
        IsAll = false;
        if (!chosen.Remove(choice)) chosen.Add(choice);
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

    static void Mark(SceneObject button, bool on)
    {
        button.Part("ButtonBg_On").Active = button.Part("ActiveImage").Active = on;
        button.Part("ButtonBg_Off").Active = !on;
    }
}
