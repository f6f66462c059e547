namespace Quorlane.Client.Ui.Widgets;

/// <summary>An invisible graphic that takes touches.</summary>
public sealed class UINoop : Graphic
{
    protected override void Populate(UiMesh mesh) { }
}
