namespace Quorlane.Engine;

public sealed partial class SceneObject
{
    /// <summary>A live copy of this tree, under a parent or at the root of the current scene. Works on templates and on live objects.</summary>
    public SceneObject Copy(SceneObject? parent = null, bool keepWorld = false)
    {
        var copy = TreeCopy.Of(this);
        copy.SetParent(parent, keepWorld);
        return copy;
    }

    /// <summary>A copy that does not run.</summary>
    /// <param name="kinds">A component of its root that one of these derives from is copied as that one.</param>
    public SceneObject CopyAsTemplate(params Type[] kinds) => TreeCopy.Of(this, kinds);

    /// <summary>The object of a template that this one was copied from.</summary>
    internal SceneObject? Origin { get; set; }

    internal bool HasPlaceOf(SceneObject other) => Layer == other.Layer && Scale == other.Scale && Rotation == other.Rotation
        && (Rect == null ? Position == other.Position : other.Rect != null && Rect.HasPlaceOf(other.Rect));

    internal void TakePlaceOf(SceneObject other)
    {
        Layer = other.Layer;
        local = other.local;
        if (other.Rect != null) NeedRect().TakeFrom(other.Rect);
        MarkMoved();
    }
}
