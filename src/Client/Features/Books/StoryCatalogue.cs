using Quorlane.Client.Script;

namespace Quorlane.Client.Features.Books;

/// <summary>An area with the scenes that the player can see again there, those of each dungeon together.</summary>
public sealed record CatalogArea(world.area.DataInfo Area, List<List<ScenarioEvent>> Dungeons);

/// <summary>All scenes that the player has seen, a list of areas for each tab of the catalogue.</summary>
public static class StoryCatalogue
{
    static GameData Data => GameData.Instance;

    /// <summary>The main story, then what happens at feasts, by the way, and in the tower.</summary>
    public static List<CatalogArea>[] Read()
    {
        var fairs = AreasOf(Const.WorldIndex.EVENT).Where(area => area is { IsEnable: true, IsEvent: true }).ToLookup(area => area.IsBabel);
        return [MainStory(), Beside(fairs[false]), Beside(AreasOf(Const.WorldIndex.SUB_SCENARIO).Where(area => area.IsStarted)), Beside(fairs[true])];
    }

    /// <summary>In the order in which it is told. An area to which it comes back has another line. What nights tell is known to whoever has been there.</summary>
    static List<CatalogArea> MainStory() =>
    [
        .. from run in Runs(Runs(ScenarioEvent.GetByCatalogStoryList().Where(story => PlaceOf(story).IsCleared()), story => story.dungeon_), scenes => PlaceOf(scenes[0]).AreaId)
           select new CatalogArea(Data.GetWorldAreaDataInfo((world.area.Index)PlaceOf(run[0][0]).AreaId), run)
    ];

    static List<CatalogArea> Beside(IEnumerable<world.area.DataInfo> areas) =>
        [.. areas.OrderBy(area => area.KeySort).Select(area => new CatalogArea(area, ScenesOf(area))).Where(area => area.Dungeons.Count > 0)];

    static List<List<ScenarioEvent>> ScenesOf(world.area.DataInfo area) =>
    [
        .. from dungeon in Data.GetDungeonDataInfoList(area.AreaIndex)
           where dungeon.IsCleared()
           let scenes = ScenarioEvent.GetByDungeonAll(dungeon.DungeonIndex).Where(story => story.storyno_ > 0).OrderBy(story => story.storyno_).ToList()
           where scenes.Count > 0
           select scenes
    ];

    static world.area.DataInfo[] AreasOf(uint world) => Data.GetWorldAreaDataInfoList((world.Index)world);
    static dg.dungeon.DataInfo PlaceOf(ScenarioEvent story) => Data.GetDungeonDataInfo(story.dungeon_);

    /// <summary>Puts neighbours together that have the same key.</summary>
    static List<List<T>> Runs<T, TKey>(IEnumerable<T> all, Func<T, TKey> keyOf)
    {
        var runs = new List<List<T>>();
        foreach (var one in all)
            if (runs.Count > 0 && Equals(keyOf(runs[^1][0]), keyOf(one))) runs[^1].Add(one);
            else runs.Add([one]);
        return runs;
    }
}
