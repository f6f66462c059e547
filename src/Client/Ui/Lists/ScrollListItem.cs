using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>One row of an item list.</summary>
public sealed class ScrollListItem
{
    public Vector3 Position { get; set; }
    public Vector3 Scale { get; set; }

    /// <summary>The element, most often an item.</summary>
    public object? Obj { get; set; }

    /// <summary>The row's icon.</summary>
    public SceneObject? GameObj { get; set; }

    /// <summary>The how manieth selected one it is; 0 when it is not selected.</summary>
    public int selected_no { get; set; }

    /// <summary>Lies under the party's feet.</summary>
    public bool IsFootOn { get; set; }

    /// <summary>How many are stacked here.</summary>
    public int Sum { get; set; } = 1;

    /// <summary>Is used up, and shown with its count.</summary>
    public bool Consume { get; set; }
    public bool Lost { get; set; }
    public bool Preview { get; set; }
    public int No { get; set; }
}
