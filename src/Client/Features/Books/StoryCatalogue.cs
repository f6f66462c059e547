using Quorlane.Client.Script;

namespace Quorlane.Client.Features.Books;

/// <summary>An area of the story catalogue. Each inner list has the scenes of one dungeon.</summary>
public sealed record CatalogArea(world.area.DataInfo Area, List<List<ScenarioEvent>> Dungeons);

/// <summary>Finds the story scenes that the player has seen and can see again.</summary>
public static class StoryCatalogue
{
    static GameData Data => GameData.Instance;

    /// <summary>Returns a list of areas for each tab of the catalogue: the main story, events, side stories, and the tower.</summary>
    public static List<CatalogArea>[] Read()
    {
        var fairs = AreasOf(Const.WorldIndex.EVENT).Where(area => area is { IsEnable: true, IsEvent: true }).ToLookup(area => area.IsBabel);
        return [MainStory(), Beside(fairs[false]), Beside(AreasOf(Const.WorldIndex.SUB_SCENARIO).Where(area => area.IsStarted)), Beside(fairs[true])];
    }

    /// <summary>
    /// Returns the areas in the order of the story. An area is listed again when the story comes back to it. Scenes of dungeons that the player has not
    /// cleared are left out.
    /// </summary>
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

    /// <summary>Splits a list into groups of neighbours that have the same key.</summary>
    static List<List<T>> Runs<T, TKey>(IEnumerable<T> all, Func<T, TKey> keyOf)
    {
        var runs = new List<List<T>>();
        foreach (var one in all)
            if (runs.Count > 0 && Equals(keyOf(runs[^1][0]), keyOf(one))) runs[^1].Add(one);
            else runs.Add([one]);
        return runs;
    }
}
