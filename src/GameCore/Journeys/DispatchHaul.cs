using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.DungeonBoost;

namespace Quorlane.GameCore.Journeys;

/// <summary>What a party has brought home from a dispatch: a visit to a dungeon that takes some time and is not played.</summary>
sealed record DispatchHaul(Dungeon Dungeon, int Money, int MoneyRate, IReadOnlyList<ItemType> Finds, bool HasTreasure)
{
    /// <summary>Returns how many items a party finds on a dispatch. Members find more at high levels and in their own terrain.</summary>
    public static int CountItems(Dungeon dungeon, IEnumerable<Adventurer> members) => members.Sum(member =>
    {
        int itemsForLevel = Math.Clamp(member.Level * 2 / Math.Max(1, dungeon.Level), 0, 2);
        return member.Species.Home == dungeon.Terrain ? itemsForLevel + 1 : itemsForLevel;
    });

    /// <summary>Creates a dispatch. Only the boosts of the departure day count for it, even if it ends on another day.</summary>
    public static Dispatch CreateDispatch(KorvoDeliveryDungeonParameter request, Dungeon dungeon, IEnumerable<Adventurer> members)
    {
        return new(request.dateTime, request.parameter0, request.parameter1, (ulong)Fate.Dice().NextInt64(), CountItems(dungeon, members),
            MoreFinds: BoostOf(EffectIndex.BOOST_QUEST_ITEM), MoreTreasure: BoostOf(EffectIndex.BOOST_QUEST_DROP),
            MoneyRate: new GainRates(dungeon, request.dateTime, [])[Gain.Money]);

        int BoostOf(EffectIndex effect) => Boosts.PercentOf(dungeon.Data()!.AreaId, request.dateTime, effect);
    }

    /// <summary>Returns what a party brings home from a dispatch. The result is always the same for the same dispatch.</summary>
    public static DispatchHaul Of(Dispatch dispatch, Dungeon dungeon)
    {
        var dice = Dice.For(dispatch.Seed, purpose: 0);
        var finds = DrawFinds(dispatch, dungeon, dice);
        string? certainFind = MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(dungeon.Data()!.DeliveryItem);
        if (certainFind != null) finds.Insert(0, GameTables.Shared.Items[certainFind]);
        bool hasTreasure = dungeon.BossDrop != null && dice.Chance(TreasureChance(dispatch, dungeon));
        int moneyPerFloor = 20 + 5 * dungeon.Level;
        int money = dungeon.Floors * moneyPerFloor * dispatch.MoneyRate / 100;
        return new(dungeon, money, dispatch.MoneyRate, finds, hasTreasure);
    }

    static List<ItemType> DrawFinds(Dispatch dispatch, Dungeon dungeon, Dice dice)
    {
        // Find out how deep the dungeon is, because each type of item is only found from a certain depth on.
        int greatestDepth = GameTables.Shared.Stages.Where(stage => stage.Dungeon == dungeon).Max(stage => stage.Depth);
        var possibleFinds = GameTables.Shared.Items.Where(type => type.IsCarried && type.Depth <= greatestDepth).ToArray();
        // The client's record has room for this many items.
        const int PlacesInRecord = KorvoDungeonDeathPenaltyParameter.BAG;
        // Leave one place for the item that some dungeons give to every dispatch.
        const int MostRandomFinds = PlacesInRecord - 1;
        int countWithoutBoosts = dispatch.Worth;
        int boostPercent = 100 + dispatch.MoreFinds;
        int count = Math.Min(countWithoutBoosts * boostPercent / 100, MostRandomFinds);
        return [.. Enumerable.Range(0, count).Select(_ => dice.Pick(possibleFinds, weight: type => type.Found)!)];
    }

    /// <summary>Returns the chance of a treasure in percent. It grows with the number of items that the party finds.</summary>
    static int TreasureChance(Dispatch dispatch, Dungeon dungeon)
    {
        // If the party finds this many items, a treasure is as likely as in a run that the player plays.
        const int ItemsForSameChance = 10;
        int boostPercent = 100 + dispatch.MoreTreasure;
        int itemsWithoutBoosts = dispatch.Worth;
        return dungeon.BossDropRate * itemsWithoutBoosts * boostPercent / ItemsForSameChance / 100;
    }

    public IEnumerable<(RewardReason Reason, Award Reward)> EarnedRewards
    {
        get
        {
            if (Dungeon.Every != null) yield return (RewardReason.EveryClear, Dungeon.Every);
            if (HasTreasure) yield return (RewardReason.BossDrop, Dungeon.BossDrop!);
        }
    }

    /// <summary>The rewards that the player has received, by their reasons. Empty until <see cref="GiveTo"/> is called.</summary>
    public IReadOnlyDictionary<RewardReason, KorvoGiftRewardResult> ReceivedRewards => receivedRewards;
    readonly Dictionary<RewardReason, KorvoGiftRewardResult> receivedRewards = [];

    public void GiveTo(Player player)
    {
        player.AddMoney(MoneySlot.Money, Money);
        foreach (var find in Finds) player.Receive(new(RewardSort.Item, find.Code, find.Bunch.Low));
        foreach (var (reason, reward) in EarnedRewards) receivedRewards[reason] = Gift.Give(player, reward);
    }
}
