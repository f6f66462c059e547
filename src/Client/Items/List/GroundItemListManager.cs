namespace Quorlane.Client.Items;

/// <summary>The hub's list of items, for all that can be done with them there.</summary>
[Pending]
public sealed class GroundItemListManager
{
    public enum ViewMode
    {
        Default, Bag, Sell, CraftStrengthening, CraftAwake, CraftSKill, CraftOne, Equip, Disassemble, HomeItem, Recipe, CraftLimitBreak, CraftLimitBreakCrystal,
    }

    /// <summary>Reads the list again at its next update.</summary>
    /// <param name="itemId">The item that has changed; below 1 for no particular one.</param>
    public static void SetForceUpdate(int itemId) { }
}
