using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A line of the browser that can be chosen and shows how it went.</summary>
public sealed class BrowserRow : Component
{
    StepState shown;

    public Label Label { get; set; } = null!;
    [NotAuthored] public Action Chosen { get; set; } = () => { };

    public static BrowserRow Create(string layout, SceneObject list, string text, Action chosen)
    {
        var row = Layouts.Create(layout, list).Get<BrowserRow>()!;
        row.Label.Text = text;
        row.Chosen = chosen;
        return row;
    }

    public void Choose() => Chosen();

    /// <summary>True when the state has changed.</summary>
    public bool Show(StepState state)
    {
        if (shown == state) return false;
        shown = state;
        foreach (var mark in Object.Find("Marks")!.Children) mark.Active = mark.Name == state.ToString();
        return true;
    }
}
