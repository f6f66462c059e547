namespace Quorlane.Client.Ui.Motion;

/// <summary>Switches an object, or also those below it, between two colours. Objects that start inactive keep their colour.</summary>
public abstract class ColorChangeUI<T> : Component where T : Graphic
{
    /// <summary>The graphics of this object and of all objects below it that were active at the start.</summary>
    T[] graphics = [];

    public Color BeforColor { get; set; } = Color.White;
    public Color AfterColor { get; set; } = Color.White;

    public void SetMyColor(Color col)
    {
        if (Get<T>() is { } graphic) graphic.Color = col;
    }

    public void SetAllColor(Color col)
    {
        foreach (var graphic in graphics) graphic.Color = col;
    }

    public void ChangeBeforMyColor() => SetMyColor(BeforColor);
    public void ChangeBeforChildAllColor() => SetAllColor(BeforColor);
    public void ChangeAfterMyColor() => SetMyColor(AfterColor);
    public void ChangeAfterChildAllColor() => SetAllColor(AfterColor);

    protected override void OnCreate() => graphics = [.. Object.Tree(includeInactive: false).Select(child => child.Get<T>()).OfType<T>()];
}

public sealed class TextColorChangeUI : ColorChangeUI<AppText>;
public sealed class ImageColorChangeUI : ColorChangeUI<Image>;
