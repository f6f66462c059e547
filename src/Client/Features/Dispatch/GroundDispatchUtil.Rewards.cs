using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Features.Dispatch;

// What a party has brought home. The game core keeps it until the next party comes home or a run begins.
public static partial class GroundDispatchUtil
{
    const byte Title = 9;

    public static KorvoDungeonResultViewParameter ReadDungeonResultView() => Data.ReadDungeonResultView();
    public static KorvoDungeonDeathPenaltyParameter ReadDungeonDeathPenalty() => Data.ReadDungeonDeathPenalty();

    /// <summary>Returns the reward that a party gets every time it clears the dungeon; null if it got none this time.</summary>
    public static KorvoRewardParameter? GetEveryClearRewardItem(KorvoDungeonResultViewParameter view)
    {
        if (view.enableFlag == 0 || view.everyClearRewardStatus != RewardStatus.NormalGet) return null;
        return GetReward(
            item: view.everyClearRewardItemIndex, itemName: view.everyClearRewardItemName, count: view.everyClearRewardItemCount,
            character: view.everyClearRewardCreatureXID,
            recipe: view.everyClearRewardRecipeIndex, recipeName: view.everyClearRewardRecipeName,
            title: view.everyClearRewardXTitleIndex, titleName: view.everyClearRewardXTitleName,
            money: view.everyClearRewardVellin);
    }

    /// <summary>Returns what the boss has dropped; null if there was nothing.</summary>
    public static KorvoRewardParameter? GetBossDropRewardItem(KorvoDungeonResultViewParameter view)
    {
        if (view.enableFlag == 0) return null;
        return GetReward(
            item: view.bossDropRewardItemIndex, itemName: view.bossDropRewardItemName, count: view.bossDropRewardItemCount,
            character: view.bossDropRewardCreatureXID,
            recipe: view.bossDropRewardRecipeIndex, recipeName: view.bossDropRewardRecipeName,
            title: view.bossDropRewardXTitleIndex, titleName: view.bossDropRewardXTitleName,
            money: view.bossDropRewardVellin);
    }

    /// <summary>Returns what the party has found, sorted as in the item lists; null if no errand has a result to show.</summary>
    public static KorvoRewardParameter[]? GetNormalRewardItems(KorvoDungeonDeathPenaltyParameter param)
    {
        // The flag is 0 if the game core has no result to show.
        if (param.enableFlag == 0) return null;
        var rewards = new List<KorvoRewardParameter>();
        // After an errand, the "death penalty" record contains the items that the party has found.
        foreach (var (slot, item) in param.itemBagIndex.Index())
        {
            if (item == 0) continue;
            short count = (short)(param.itemBagFlags[slot] >> ItemFlag.CountShift);
            var reward = ItemReward(item, count);
            for (int letter = 0; letter < reward.itemName.Length; letter++) reward.itemName[letter] = param.itemBagName[slot, letter];
            rewards.Add(reward);
        }
        return [.. rewards.OrderBy(PositionInItemList)];

        static uint PositionInItemList(KorvoRewardParameter reward) => Data.ReadItemDataInfo((dg.item.Index)reward.itemIndex).SortId[0];
    }

    /// <summary>Returns the sum of all money, and all other rewards in the order in which they are shown.</summary>
    public static (int Money, KorvoRewardParameter[] Finds) CountFinds(KorvoDungeonResultViewParameter result, KorvoDungeonDeathPenaltyParameter bag)
    {
        // "bag" contains the items that the party has found and brought home.
        KorvoRewardParameter?[] possibleRewards = [GetEveryClearRewardItem(result), GetBossDropRewardItem(result), .. GetNormalRewardItems(bag) ?? []];
        var rewards = possibleRewards.OfType<KorvoRewardParameter>().ToArray();
        bool hasResult = result.enableFlag != 0;
        int carriedMoney = hasResult ? result.carryVellinCount : 0;
        int rewardedMoney = rewards.Where(IsMoney).Sum(reward => reward.itemCount);
        return (carriedMoney + rewardedMoney, [.. rewards.Where(reward => !IsMoney(reward))]);

        static bool IsMoney(KorvoRewardParameter reward) => reward.itemIndex == ItemIndex.MONEY_EN;
    }

    /// <summary>Returns the reward that the arguments describe: an item, a character, a recipe, a title or money; null if all are 0.</summary>
    static KorvoRewardParameter? GetReward(
        uint item, char[] itemName, short count, uint character, uint recipe, char[] recipeName, uint title, char[] titleName, int money)
    {
        // WithName copies the name into the reward. The last argument selects the field for the name.
        if (item != 0) return WithName(ItemReward(item, count), itemName, reward => reward.itemName);
        // "character" is the ID of the new character. The reward needs its table index.
        if (character != 0) return new() { type = (byte)Reward.Type.CREATURE, creatureIndex = Data.GetCreatureAttrParameterOnGround((int)character).index };
        if (recipe != 0) return WithName(new() { type = (byte)Reward.Type.RECIPE, recipeIndex = recipe }, recipeName, reward => reward.recipeName);
        if (title != 0) return WithName(new() { type = Title, xtitleIndex = title }, titleName, reward => reward.xtitleName);
        if (money < 1) return null;
        // The count of a reward is a 16-bit number, so limit higher amounts of money to its maximum.
        var moneyReward = ItemReward(ItemIndex.MONEY_EN, (short)Math.Min(money, short.MaxValue));
        string nameOfMoney = Data.GetItemNameFromItemIndex((dg.item.Index)ItemIndex.MONEY_EN);
        return WithName(moneyReward, nameOfMoney.ToCharArray(), reward => reward.itemName);
    }

    internal static KorvoRewardParameter ItemReward(uint item, short count) => new() { type = (byte)Reward.Type.ITEM, itemIndex = item, itemCount = count };

    static KorvoRewardParameter WithName(KorvoRewardParameter reward, char[] name, Func<KorvoRewardParameter, char[]> nameOf)
    {
        char[] target = nameOf(reward);
        name.AsSpan(0, Math.Min(name.Length, target.Length)).CopyTo(target);
        return reward;
    }
}
