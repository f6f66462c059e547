using Quorlane.GameCore.Data;
using static Quorlane.Records.DungeonBoost;

namespace Quorlane.GameCore.Journeys;

/// <summary>Finds the boosts of the table: periods in which the player gains more than usual.</summary>
static class Boosts
{
    /// <summary>Returns all boosts that are active on a date. The date comes from the client.</summary>
    public static IEnumerable<xd.Boost.DataInfo> ActiveOn(int date) => MasterTables.Shared.Rows<xd.Boost.DataInfo>()
        .Where(boost => new Period(boost.startDate, boost.endDate).Includes(date))
        .Where(boost => Openings.IsDay((xd.Boost.DayTableIndex)boost.dayTableIndex, date))
        .OrderBy(boost => boost.priority);

    /// <summary>Returns the active boosts of an area, together with those that are valid everywhere. Area 0 returns all boosts.</summary>
    public static IEnumerable<xd.Boost.DataInfo> ActiveIn(uint area, int date) =>
        ActiveOn(date).Where(boost => area == 0 || boost.areaIndex == 0 || boost.areaIndex == area);

    /// <summary>Returns the sum of all active boosts of an area that have one of these effects, in percent.</summary>
    public static int PercentOf(uint area, int date, params EffectIndex[] effects) =>
        ActiveIn(area, date).Where(boost => effects.Any(effect => boost.effectIndex.Contains((uint)effect))).Sum(boost => (int)boost.parameter);
}
