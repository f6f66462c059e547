using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.DungeonBoost;

namespace Quorlane.GameCore.Journeys;

/// <summary>What boosts can increase. School is the player's own experience, and Thanks are the points for a rescue.</summary>
enum Gain { Money, Treasure, Experience, School, EventPoints, Thanks }

/// <summary>An item that the player can use up before a run to gain more from it.</summary>
/// <param name="More">By how many percent the gain increases.</param>
sealed record BoostItem(string Code, Gain Gives, int More)
{
    public static IReadOnlyList<BoostItem> All { get; } = TableReader.Read<BoostItem>("boost-items");

    /// <summary>Returns whether the item has an effect in a dungeon.</summary>
    public bool Helps(Dungeon dungeon, bool isRescue = false)
    {
        // Boost items have no effect in towers, so that all players have the same chances there.
        if (dungeon.IsTower()) return false;
        if (Gives != Gain.Treasure) return true;
        bool isTreasureUncertain = dungeon.BossDrop != null && dungeon.BossDropRate < 100;
        return isTreasureUncertain && !isRescue;
    }
}

/// <summary>Calculates the gains of a run in percent, from the boosts of the day and the items that the party uses up.</summary>
/// <param name="date">The date by the client's clock.</param>
sealed class GainRates(Dungeon dungeon, int date, IReadOnlyList<BoostItem> items)
{
    static EffectIndex[] EffectsOf(Gain gain) => gain switch
    {
        Gain.Money => [EffectIndex.BOOST_KOZENI, EffectIndex.BOOST_AREA_KOZENI],
        Gain.Treasure => [EffectIndex.BOOST_DROP, EffectIndex.BOOST_AREA_DROP],
        Gain.Experience => [EffectIndex.BOOST_CHARA_EXP],
        Gain.School => [EffectIndex.BOOST_GAKUEN_EXP, EffectIndex.BOOST_AREA_GAKUEN_EXP],
        Gain.EventPoints => [EffectIndex.BOOST_EVENT_POINT],
        _ => [EffectIndex.BOOST_RESQUE_POINT],
    };

    public static EffectIndex EffectOf(Gain gain) => EffectsOf(gain)[0];

    /// <summary>Returns the gain in percent of the usual amount.</summary>
    public int this[Gain gain]
    {
        get
        {
            if (dungeon.IsTower()) return 100;
            int fromBoosts = Boosts.PercentOf(dungeon.Data()!.AreaId, date, EffectsOf(gain));
            int fromItems = items.Where(item => item.Gives == gain).Sum(item => item.More);
            return 100 + fromBoosts + fromItems;
        }
    }
}
