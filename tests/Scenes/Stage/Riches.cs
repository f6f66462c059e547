using Quorlane.Client;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>More things than a new player has, for screens that show many.</summary>
public static class Riches
{
    /// <summary>Enough for a crystal to be of use.</summary>
    const int Grown = 20;

    static readonly string[] kinds = ["_ARMS_", "ARMOR_", "RING_", "CRYSTAL_OF_"], usedUp = ["POTION_", "SCROLL_", "WAND_", "FOOD_"];

    /// <param name="count">So many things, of all kinds that lie in the warehouse in turn.</param>
    public static void Receive(int count)
    {
        string[] codes = [.. MasterTables.Shared.Rows<dg.item.DataInfo>().Select(row => MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(row.Index)!)
            .Where(code => kinds.Any(code.Contains) || usedUp.Any(code.StartsWith))];
        for (int i = 0; i < count; i++)
            EntryPoints.Core.Player.Receive(new(RewardSort.Item, codes[i % codes.Length], codes[i % codes.Length].StartsWith("CRYSTAL") ? Grown : 1, 1 + i % 5));
        GameData.Instance.RefreshWarehouse();
    }
}
