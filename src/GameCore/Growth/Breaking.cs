/*
 * Turns an owned item into money, junk points and materials. The item is looked up once at
 * construction, and the yields are computed from it at each access, so a caller can read them
 * beforehand. They need an item that exists. The price is the empty one of the base class, so only
 * Hindrance can stop Execute, while ThrowAway runs without any check.
 */
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The sale or the dismantling of an item. Both bring money, junk points and a part of its materials.</summary>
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
            // Takes the first recipe that makes this item; an item without a recipe leaves no
            // materials.
            var recipe = Tables.Rows<xd.SynthItemRecipe.DataInfo>().FirstOrDefault(recipe => recipe.dstIndex == row.Index);
            if (recipe == null) return [];
            // The division rounds down, and materials that come to 0 are left out. If 30 percent
            // were left, 5 pieces would give 5 * 30 / 100 = 1, and 3 pieces would give none.
            return [.. from material in recipe.materialIndex.Zip(recipe.materialCount, (index, count) => (Index: index, Count: count))
                       let countLeft = (int)material.Count * Rates.Of(row.Rarity).MaterialsLeft / 100
                       where material.Index != 0 && countLeft > 0
                       select (Tables.Of<dg.item.DataInfo>().CodeOf(material.Index)!, countLeft)];
        }
    }

    protected override ResultCode Hindrance
    {
        get
        {
            // This test comes first because Materials cannot be read without an item.
            if (item == null || item.IsLocked || Player.ItemsInUse.Contains(item.Id)) return ResultCode.ItemBreakError_LostItem;
            bool areTooManyMaterials = Materials.Any(material => Player.CountOf(material.Code) + material.Count > Player.MaxMaterials);
            return areTooManyMaterials ? ResultCode.ItemBreakError_HomeItemError : ResultCode.NoError;
        }
    }

    /// <summary>Removes the item from the player's data without any payment.</summary>
    public void ThrowAway() => Player.Items.Remove(item!);

    protected override void Apply()
    {
        // The yields below can still be read after the removal, because they come from the item
        // held here and not from the player's list.
        Player.Items.Remove(item!);
        Player.AddMoney(MoneySlot.Money, Money);
        Player.AddMoney(MoneySlot.Junk, Junk);
        foreach (var (code, count) in Materials) Player.Receive(new(RewardSort.Item, code, count));
    }
}
