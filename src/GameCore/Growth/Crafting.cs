/*
 * Makes one item from a recipe that the player owns. Execute checks the recipe and the free room,
 * then the price, takes the payment and calls Apply, which passes the product to Player.Receive.
 * Callers read Made only after Execute has returned NoError.
 */
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The crafting of an item from a recipe.</summary>
sealed class Crafting(Player player, xd.SynthItemRecipe.DataInfo recipe) : Change(player)
{
    static string CodeOf(uint item) => MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(item)!;

    /// <summary>The new item; null before the crafting. Also null for materials, because the game only counts them.</summary>
    public IOwned? Made { get; private set; }

    /// <summary>
    /// Materials and counts are paired by position before the empty slots (0) are dropped, so each
    /// count stays with its material.
    /// </summary>
    public override Price Price => new(Money: (int)recipe.vellinCount, Junk: (int)recipe.garbageCount)
    {
        Materials = [.. from material in recipe.materialIndex.Zip(recipe.materialCount)
                        where material.First != 0
                        select (CodeOf(material.First), (int)material.Second)],
    };

    /// <summary>
    /// Unlike the other prices here, this one can include junk points, so all three codes are set.
    /// </summary>
    protected override (ResultCode, ResultCode, ResultCode) PriceErrors =>
        (ResultCode.SynthItemError_LessMaterial, ResultCode.SynthItemError_ShortMoney, ResultCode.SynthItemError_ShortGarbage);

    protected override ResultCode Hindrance
    {
        get
        {
            string code = MasterTables.Shared.Of<xd.SynthItemRecipe.DataInfo>().CodeOf(recipe.index)!;
            // Recipes are stored by code, so the key of the recipe is translated first.
            if (!Player.Purse.Recipes.Contains(code)) return ResultCode.SynthItemError_LockRecipe;
            return Player.FreeRoomForItems <= 0 ? ResultCode.SynthItemError_ItemWarehouseFull : ResultCode.NoError;
        }
    }

    protected override void Apply() => Made = Player.Receive(new(RewardSort.Item, CodeOf(recipe.dstIndex)));
}
