namespace Quorlane.Client.Ui.Widgets;

/// <summary>Lies over the whole screen while a small window explains something. Any touch closes the window, and still does what it was meant to do.</summary>
public sealed class TouchAway : Graphic, IGivesWay
{
    public UiEvent Click { get; set; } = new();

    public void GiveWay() => Click.Invoke();

    protected override void Populate(UiMesh mesh) { }
}
