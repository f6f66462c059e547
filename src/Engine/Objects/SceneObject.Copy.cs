namespace Quorlane.Engine;

public sealed partial class SceneObject
{
    /// <summary>Copies this object and all objects below it. The source can be a template or a running object.</summary>
    /// <param name="parent">The parent of the copy; null to make it a root object of the current scene.</param>
    /// <param name="keepWorld">Whether the copy gets its position, rotation and scale relative to the world, instead of relative to its new parent.</param>
    public SceneObject Copy(SceneObject? parent = null, bool keepWorld = false)
    {
        var copy = TreeCopy.Of(this);
        copy.SetParent(parent, keepWorld);
        return copy;
    }

    /// <summary>Returns a copy that belongs to no scene, so that nothing in it runs.</summary>
    /// <param name="kinds">Derived component types to use in the root of the copy, each in place of its base class.</param>
    public SceneObject CopyAsTemplate(params Type[] kinds) => TreeCopy.Of(this, kinds);

    /// <summary>The object in a template from which this object was copied; null if there is none.</summary>
    internal SceneObject? Origin { get; set; }

    /// <summary>Returns whether both objects have the same layer, position, rotation and scale, relative to their parents.</summary>
    internal bool HasTransformOf(SceneObject other)
    {
        if (Layer != other.Layer || Scale != other.Scale || Rotation != other.Rotation) return false;
        if (Rect == null) return Position == other.Position;
        return other.Rect != null && Rect.HasLayoutOf(other.Rect);
    }

    /// <summary>Takes over the layer, position, rotation and scale of another object, relative to the parent.</summary>
    internal void CopyTransformOf(SceneObject other)
    {
        Layer = other.Layer;
        local = other.local;
        if (other.Rect != null) GetOrAddRect().CopyFrom(other.Rect);
        MarkAsMoved();
    }
}
