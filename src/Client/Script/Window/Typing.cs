namespace Quorlane.Client.Script;

/// <summary>Hides the last letters of a text, so that the text can appear letter by letter.</summary>
public sealed class Typing : Component, IMeshEffect
{
    const int VerticesPerLetter = 4;

    [NotAuthored]
    public int Letters
    {
        get;
        set
        {
            field = value;
            Get<Graphic>()!.MarkDirty();
        }
    }

    public void ModifyMesh(UiMesh mesh)
    {
        int visibleVertices = Letters * VerticesPerLetter;
        if (visibleVertices < mesh.Count) mesh.Replace(mesh.Vertices[..visibleVertices].ToArray());
    }
}
