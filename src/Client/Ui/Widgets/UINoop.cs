namespace Quorlane.Client.Ui.Widgets;

/// <summary>Takes touches and shows nothing.</summary>
public sealed class UINoop : Graphic
{
    protected override void Populate(UiMesh mesh) { }
}
