using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Features.Dispatch;

// What the party has brought home. It can be read until another party comes.
public static partial class GroundDispatchUtil
{
    const byte Title = 9;

    public static KorvoDungeonResultViewParameter ReadDungeonResultView() => Data.ReadDungeonResultView();
    public static KorvoDungeonDeathPenaltyParameter ReadDungeonDeathPenalty() => Data.ReadDungeonDeathPenalty();

    /// <summary>What each visit brings.</summary>
    public static KorvoRewardParameter? GetEveryClearRewardItem(KorvoDungeonResultViewParameter view) =>
        view.enableFlag == 0 || view.everyClearRewardStatus != RewardStatus.NormalGet ? null
        : GetReward(view.everyClearRewardItemIndex, view.everyClearRewardItemName, view.everyClearRewardItemCount, view.everyClearRewardCreatureXID,
            view.everyClearRewardRecipeIndex, view.everyClearRewardRecipeName, view.everyClearRewardXTitleIndex, view.everyClearRewardXTitleName, view.everyClearRewardVellin);

    /// <summary>What the boss had.</summary>
    public static KorvoRewardParameter? GetBossDropRewardItem(KorvoDungeonResultViewParameter view) => view.enableFlag == 0 ? null
        : GetReward(view.bossDropRewardItemIndex, view.bossDropRewardItemName, view.bossDropRewardItemCount, view.bossDropRewardCreatureXID,
            view.bossDropRewardRecipeIndex, view.bossDropRewardRecipeName, view.bossDropRewardXTitleIndex, view.bossDropRewardXTitleName, view.bossDropRewardVellin);

    /// <summary>What else the party has found, in the order of the item lists.</summary>
    public static KorvoRewardParameter[]? GetNormalRewardItems(KorvoDungeonDeathPenaltyParameter param) => param.enableFlag == 0 ? null :
    [
        .. param.itemBagIndex.Index().Where(slot => slot.Item != 0).Select(slot =>
        {
            var found = ItemReward(slot.Item, (short)(param.itemBagFlags[slot.Index] >> ItemFlag.CountShift));
            for (int at = 0; at < KorvoRewardParameter.NS; at++) found.itemName[at] = param.itemBagName[slot.Index, at];
            return found;
        }).OrderBy(found => Data.ReadItemDataInfo((dg.item.Index)found.itemIndex).SortId[0]),
    ];

    /// <summary>All money together, and everything else in the order in which it is shown.</summary>
    public static (int Money, KorvoRewardParameter[] Finds) CountFinds(KorvoDungeonResultViewParameter view, KorvoDungeonDeathPenaltyParameter param)
    {
        KorvoRewardParameter?[] all = [GetEveryClearRewardItem(view), GetBossDropRewardItem(view), .. GetNormalRewardItems(param) ?? []];
        var found = all.OfType<KorvoRewardParameter>().ToLookup(reward => reward.itemIndex == ItemIndex.MONEY_EN);
        return ((view.enableFlag != 0 ? view.carryVellinCount : 0) + found[true].Sum(reward => reward.itemCount), [.. found[false]]);
    }

    /// <summary>The first that there is.</summary>
    static KorvoRewardParameter? GetReward(uint item, char[] itemName, short count, uint character, uint recipe, char[] recipeName, uint title, char[] titleName, int money)
    {
        if (item != 0) return Named(ItemReward(item, count), itemName, reward => reward.itemName);
        if (character != 0) return new() { type = (byte)Reward.Type.CREATURE, creatureIndex = Data.GetCreatureAttrParameterOnGround((int)character).index };
        if (recipe != 0) return Named(new() { type = (byte)Reward.Type.RECIPE, recipeIndex = recipe }, recipeName, reward => reward.recipeName);
        if (title != 0) return Named(new() { type = Title, xtitleIndex = title }, titleName, reward => reward.xtitleName);
        if (money < 1) return null;
        // More than an item's count can tell is shown as the most that it can.
        var vellin = ItemReward(ItemIndex.MONEY_EN, (short)Math.Min(money, short.MaxValue));
        return Named(vellin, Data.GetItemNameFromItemIndex((dg.item.Index)ItemIndex.MONEY_EN).ToCharArray(), reward => reward.itemName);
    }

    internal static KorvoRewardParameter ItemReward(uint item, short count) => new() { type = (byte)Reward.Type.ITEM, itemIndex = item, itemCount = count };

    static KorvoRewardParameter Named(KorvoRewardParameter reward, char[] name, Func<KorvoRewardParameter, char[]> place)
    {
        name.AsSpan(0, Math.Min(name.Length, place(reward).Length)).CopyTo(place(reward));
        return reward;
    }
}
