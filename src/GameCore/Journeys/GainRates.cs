using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.DungeonBoost;

namespace Quorlane.GameCore.Journeys;

/// <summary>What a run can bring more of. School is the player's own experience, and thanks are for rescuers.</summary>
enum Gain { Money, Treasure, Experience, School, EventPoints, Thanks }

/// <summary>Something that makes the next run bring more.</summary>
sealed record BoostItem(string Code, Gain Gives, int More)
{
    public static IReadOnlyList<BoostItem> All { get; } = TableReader.Read<BoostItem>("boost-items");

    /// <summary>Towers are the same for everybody, and treasure is only where a boss has some that it does not always leave.</summary>
    public bool Helps(Dungeon dungeon, bool isRescue = false) =>
        !dungeon.IsTower() && (Gives != Gain.Treasure || dungeon is { BossDrop: not null, BossDropRate: < 100 } && !isRescue);
}

/// <summary>How much a run brings, by what is on in its area and by what the party uses up for it.</summary>
/// <param name="date">As the client's clock has it.</param>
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

    /// <summary>In percent of what is usual.</summary>
    public int this[Gain gain] => dungeon.IsTower() ? 100
        : 100 + Boosts.Of(dungeon.Data()!.AreaId, date, EffectsOf(gain)) + items.Where(item => item.Gives == gain).Sum(item => item.More);
}
