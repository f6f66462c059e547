using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The sale or the dismantling of an item. Both bring the same: money, junk points and a part of the materials that the item was made of.</summary>
sealed class Breaking(Player player, int id) : Change(player)
{
    readonly OwnedItem? item = player.Items.Find(id);

    static MasterTables Tables => MasterTables.Shared;
    dg.item.DataInfo Row => Tables.Row<dg.item.DataInfo>(item!.Code);

    public int Money => (int)Row.Price[1] * item!.Count;
    public int Junk => (int)Row.GarbageCount;

    public (string Code, int Count)[] Materials
    {
        get
        {
            var row = Row;
            var recipe = Tables.Rows<xd.SynthItemRecipe.DataInfo>().FirstOrDefault(recipe => recipe.dstIndex == row.Index);
            if (recipe == null) return [];
            return [.. from part in recipe.materialIndex.Zip(recipe.materialCount)
                       let left = (int)part.Second * Rates.Of(row.Rarity).MaterialsLeft / 100
                       where part.First != 0 && left > 0
                       select (Tables.Of<dg.item.DataInfo>().CodeOf(part.First)!, left)];
        }
    }

    protected override ResultCode Hindrance
    {
        get
        {
            if (item == null || item.IsLocked || Player.ItemsInUse.Contains(item.Id)) return ResultCode.ItemBreakError_LostItem;
            bool isTooMuch = Materials.Any(part => Player.Purse.Materials.GetValueOrDefault(part.Code) + part.Count > Player.MaxMaterials);
            return isTooMuch ? ResultCode.ItemBreakError_HomeItemError : ResultCode.NoError;
        }
    }

    /// <summary>Removes the item from the player's data without any payment.</summary>
    public void ThrowAway() => Player.Items.Remove(item!);

    protected override void Apply()
    {
        Player.Items.Remove(item!);
        Player.Earn(MoneySlot.Money, Money);
        Player.Earn(MoneySlot.Junk, Junk);
        foreach (var (code, count) in Materials) Player.Receive(new(RewardSort.Item, code, count));
    }
}
