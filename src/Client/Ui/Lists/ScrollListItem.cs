using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>The data for one entry of an item list.</summary>
public sealed class ScrollListItem
{
    public Vector3 Position { get; set; }
    public Vector3 Scale { get; set; }

    /// <summary>What the entry shows: usually an <c>Item</c>.</summary>
    public object? Obj { get; set; }

    /// <summary>The scene object that shows this entry of the list.</summary>
    public SceneObject? GameObj { get; set; }

    /// <summary>The position of the item among the selected ones, from 1; 0 if not selected. For a stack, how many are selected.</summary>
    public int SelectionNumber { get; set; }

    /// <summary>Whether the item lies on the floor under the party.</summary>
    public bool IsFootOn { get; set; }

    /// <summary>The number of items in this stack; 0 if the player has packed all of them into his bag.</summary>
    public int Sum { get; set; } = 1;

    /// <summary>Whether the entry shows a stack of consumables, so that its icon needs the number of items.</summary>
    public bool IsStack { get; set; }
    public bool Lost { get; set; }
    public bool Preview { get; set; }
    public int No { get; set; }
}
