namespace Quorlane.Client.Ui.Widgets;

/// <summary>Covers the screen while a small window explains something. Any touch closes the window, and still reaches the screen.</summary>
public sealed class TouchAway : Graphic, IGivesWay
{
    public UiEvent Click { get; set; } = new();

    public void GiveWay() => Click.Invoke();

    protected override void Populate(UiMesh mesh) { }
}
