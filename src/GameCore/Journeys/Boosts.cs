using Quorlane.GameCore.Data;
using static Quorlane.Records.DungeonBoost;

namespace Quorlane.GameCore.Journeys;

/// <summary>Times at which more is to be had than usual, as the table names them.</summary>
static class Boosts
{
    /// <summary>All that are on at a date, as the client has it.</summary>
    public static IEnumerable<xd.Boost.DataInfo> On(int date) => MasterTables.Shared.Rows<xd.Boost.DataInfo>()
        .Where(boost => new Period(boost.startDate, boost.endDate).IsOn(date) && Openings.IsDay((xd.Boost.DayTableIndex)boost.dayTableIndex, date))
        .OrderBy(boost => boost.priority);

    /// <summary>Those of an area, and those of the whole world. With no area, all.</summary>
    public static IEnumerable<xd.Boost.DataInfo> In(uint area, int date) =>
        On(date).Where(boost => area == 0 || boost.areaIndex == 0 || boost.areaIndex == area);

    /// <summary>How much more there is of something, in percent.</summary>
    public static int Of(uint area, int date, params EffectIndex[] effects) =>
        In(area, date).Where(boost => effects.Any(effect => boost.effectIndex.Contains((uint)effect))).Sum(boost => (int)boost.parameter);
}
