namespace Quorlane.Client.Ui.Widgets;

/// <summary>An image that is coloured with a gradient. On a disabled control, it has no gradient.</summary>
public sealed class GradationImage : Image
{
    GradationImageParam? param;

    public GradationImageParam? GradationParam
    {
        get => param;
        set
        {
            param = value;
            MarkDirty();
        }
    }

    protected override void Populate(UiMesh mesh)
    {
        base.Populate(mesh);
        if (param == null || Get<Control>() is { Interactable: false }) return;
        foreach (ref var vertex in mesh.Vertices)
            vertex.Color = (param.At(new(vertex.Position.X, vertex.Position.Y)) * ShownColor).Packed;
    }
}
