using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>A row in the list of scenes or steps. Its mark shows whether the scene or step has succeeded.</summary>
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

    /// <summary>Shows the mark for the given state. Returns whether the state has changed.</summary>
    public bool Show(StepState state)
    {
        if (shown == state) return false;
        shown = state;
        foreach (var mark in Object.Find("Marks")!.Children) mark.Active = mark.Name == state.ToString();
        return true;
    }
}
