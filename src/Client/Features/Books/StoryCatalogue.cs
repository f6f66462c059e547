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
        var eventAreas = AreasOf(Const.WorldIndex.EVENT).Where(area => area is { IsEnable: true, IsEvent: true }).ToList();
        var events = eventAreas.Where(area => !area.IsBabel);
        var sideStories = AreasOf(Const.WorldIndex.SUB_SCENARIO).Where(area => area.IsStarted);
        var tower = eventAreas.Where(area => area.IsBabel);
        return [MainStory(), WithScenes(events), WithScenes(sideStories), WithScenes(tower)];
    }

    /// <summary>Returns the areas in the order of the story. An area appears again whenever the story comes back to it.</summary>
    static List<CatalogArea> MainStory()
    {
        var scenes = ScenarioEvent.GetByCatalogStoryList().Where(scene => DungeonOf(scene).IsCleared());
        var dungeons = GroupNeighbours(scenes, scene => scene.dungeon_);
        var areas = GroupNeighbours(dungeons, scenesOfDungeon => DungeonOf(scenesOfDungeon[0]).AreaId);
        return areas.ConvertAll(dungeonsOfArea => new CatalogArea(AreaOf(dungeonsOfArea[0][0]), dungeonsOfArea));
    }

    static List<CatalogArea> WithScenes(IEnumerable<world.area.DataInfo> areas) =>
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
    static dg.dungeon.DataInfo DungeonOf(ScenarioEvent scene) => Data.GetDungeonDataInfo(scene.dungeon_);
    static world.area.DataInfo AreaOf(ScenarioEvent scene) => Data.GetWorldAreaDataInfo((world.area.Index)DungeonOf(scene).AreaId);

    /// <summary>Splits a list into groups of neighbours that have the same key.</summary>
    static List<List<T>> GroupNeighbours<T, TKey>(IEnumerable<T> items, Func<T, TKey> keyOf)
    {
        var groups = new List<List<T>>();
        foreach (var item in items)
        {
            bool belongsToLastGroup = groups.Count > 0 && Equals(keyOf(groups[^1][0]), keyOf(item));
            if (belongsToLastGroup) groups[^1].Add(item);
            else groups.Add([item]);
        }
        return groups;
    }
}
