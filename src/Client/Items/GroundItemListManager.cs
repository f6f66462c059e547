namespace Quorlane.Client.Items;

/// <summary>The hub's list of items.</summary>
[Pending]
public sealed class GroundItemListManager
{
    /// <summary>Reads the list again at its next update.</summary>
    /// <param name="itemId">The item that has changed; below 1 for no particular one.</param>
    public static void SetForceUpdate(int itemId) { }
}
