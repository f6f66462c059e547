namespace Quorlane.Client.Items;

/// <summary>Remembers which item a button stands for.</summary>
public sealed class GroundItemIconButton : Component
{
    [NotAuthored] public Item? item_ { get; set; }
}
