using Quorlane.Client;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Gives the player more items than a new player has, for screens that show many items.</summary>
public static class Riches
{
    /// <summary>How many crystals of a kind the player gets at once. Fewer would be of no use.</summary>
    const int Grown = 20;

    static readonly string[] kinds = ["_ARMS_", "ARMOR_", "RING_", "CRYSTAL_OF_"], usedUp = ["POTION_", "SCROLL_", "WAND_", "FOOD_"];

    /// <summary>Gives the player items of all kinds that are stored in the warehouse.</summary>
    /// <param name="count">How many items to give. The kinds take turns.</param>
    public static void GiveItems(int count)
    {
        string[] codes = [.. MasterTables.Shared.Rows<dg.item.DataInfo>().Select(row => MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(row.Index)!)
            .Where(code => kinds.Any(code.Contains) || usedUp.Any(code.StartsWith))];
        for (int i = 0; i < count; i++)
            EntryPoints.Core.Player.Receive(new(RewardSort.Item, codes[i % codes.Length], codes[i % codes.Length].StartsWith("CRYSTAL") ? Grown : 1, 1 + i % 5));
        GameData.Instance.RefreshWarehouse();
    }
}
