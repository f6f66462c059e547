namespace Quorlane.Client.Ui.Motion;

/// <summary>
/// Switches between two colours, for one object or also for the objects below it. Objects that were inactive at the start keep their colour.
/// </summary>
public abstract class ColorChangeUI<T> : Component where T : Graphic
{
    T[] all = [];

    public Color BeforColor { get; set; } = Color.White;
    public Color AfterColor { get; set; } = Color.White;

    public void SetMyColor(Color col)
    {
        if (Get<T>() is { } own) own.Color = col;
    }

    public void SetAllColor(Color col)
    {
        foreach (var graphic in all) graphic.Color = col;
    }

    public void ChangeBeforMyColor() => SetMyColor(BeforColor);
    public void ChangeBeforChildAllColor() => SetAllColor(BeforColor);
    public void ChangeAfterMyColor() => SetMyColor(AfterColor);
    public void ChangeAfterChildAllColor() => SetAllColor(AfterColor);

    protected override void OnCreate() => all = [.. Object.Tree(includeInactive: false).Select(at => at.Get<T>()).OfType<T>()];
}

public sealed class TextColorChangeUI : ColorChangeUI<AppText>;
public sealed class ImageColorChangeUI : ColorChangeUI<Image>;
