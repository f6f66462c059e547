using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.dg.dungeon.DifficultyMode;

namespace Quorlane.Client;

// Worlds with their areas and dungeons. Summaries of all areas and dungeons are read once, when the game starts.
public sealed partial class GameData
{
    const int AreaIndexMax = 1024, DungeonIndexMax = 1024, WorldIndexMax = 32;

    /// <summary>To enter the dungeon, the player must have cleared TargetArea at TargetDifficulty; NONE if there is no such condition.</summary>
    public sealed record JCostSummary(dg.dungeon.Index DungeonIndex, world.area.Index TargetArea, dg.dungeon.DifficultyMode TargetDifficulty);

    world.Index[] worldIndexListCache_ = [];
    KorvoWorldAreaSummaryResult[] worldAreaSummary_ = [];
    KorvoDungeonSummaryResult[] dungeonSummary_ = [];
    JCostSummary[] jCostSummary_ = [];
    List<dg.dungeon.Index> senarioDungeonIndexList_ = [];

    public world.Index[] GetWorldIndexList() => worldIndexListCache_;
    public KorvoDungeonSummaryResult[] GetDungeonSummary() => dungeonSummary_;
    public JCostSummary[] GetJCostSummary() => jCostSummary_;

    /// <summary>Returns the dungeons of the main story in the order of the story.</summary>
    public List<dg.dungeon.Index> GetSenarilDungeonIndexList() => senarioDungeonIndexList_;

    public void InitWorldCache()
    {
        // Each callSite is a number that only tells the game core which code has sent the message.
        worldIndexListCache_ = ReadIndexes<world.Index>(MsgV8.ReadWorldIndexList, callSite: 178, WorldIndexMax);
        worldAreaSummary_ = ReadList<KorvoWorldAreaSummaryResult>(MsgV8.ReadWorldAreaSummary, callSite: 179, Const.ArrayLimit.WorldAreaIndex);
        dungeonSummary_ = ReadList<KorvoDungeonSummaryResult>(MsgV8.ReadDungeonSummary, callSite: 179, Const.ArrayLimit.DungeonIndex);

        // The main story takes place in the areas of this world.
        var areas = GetAreaIndexList((world.Index)Const.WorldIndex.TOKYO).Select(GetWorldAreaDataInfo);
        var storyAreas = areas.Where(area => area.IsInSeason).OrderBy(area => area.KeyNumber);
        senarioDungeonIndexList_ = [.. storyAreas.SelectMany(ReadStory)];
        // "JCost" means the conditions for entering a dungeon. ReadEntryConditions returns null for rows that cannot be used.
        jCostSummary_ = [.. ReadDungeonJCostIndexList().Select(ReadEntryConditions).OfType<JCostSummary>()];
    }

    public world.area.Index[] GetAreaIndexList(world.Index idx) =>
        [.. worldAreaSummary_.Where(area => area.worldIndex == (uint)idx).Select(area => (world.area.Index)area.areaIndex)];

    public dg.dungeon.Index[] GetDungeonIndexList(world.area.Index idx, dg.dungeon.DifficultyMode difficulty) =>
        [.. dungeonSummary_.Where(dungeon => dungeon.areaIndex == (uint)idx && Difficulty(dungeon) == difficulty)
            .Select(dungeon => (dg.dungeon.Index)dungeon.dungeonIndex)];

    public KorvoDungeonSummaryResult[] GetDungeonIndexListByWorld(world.Index idx)
    {
        var areas = GetAreaIndexList(idx).ToHashSet();
        return [.. dungeonSummary_.Where(dungeon => areas.Contains((world.area.Index)dungeon.areaIndex))];
    }

    public world.DataInfo GetWorldDataInfo(world.Index index) => Read<world.DataInfo>(MsgV8.ReadWorldDataInfo, callSite: 177, (int)index);
    public world.area.DataInfo GetWorldAreaDataInfo(world.area.Index index) =>
        Read<world.area.DataInfo>(MsgV8.ReadWorldAreaDataInfo, callSite: 179, (int)index);
    public world.area.DataInfo[] GetWorldAreaDataInfoList(world.Index index) =>
        [.. ReadIndexes<world.area.Index>(MsgV8.ReadWorldAreaIndexList, callSite: 2178, AreaIndexMax, (int)index).Select(GetWorldAreaDataInfo)];

    /// <summary>Returns the table row of a dungeon. Each call returns a new object, so that screens do not share its state.</summary>
    public dg.dungeon.DataInfo GetDungeonDataInfo(dg.dungeon.Index index) => Read<dg.dungeon.DataInfo>(MsgV8.ReadDungeonDataInfo, callSite: 181, Valid(index));
    public dg.dungeon.DataInfo ReadDungeonDataInfo(dg.dungeon.Index dungeonIndex) =>
        ReadOrFail<dg.dungeon.DataInfo>(MsgV8.ReadDungeonDataInfo, callSite: 144, Valid(dungeonIndex), "EdiAPI.SendDungeonDataInfo");
    public dg.dungeon.DataInfo[] GetDungeonDataInfoList(world.area.Index index) =>
        [.. ReadIndexes<dg.dungeon.Index>(MsgV8.ReadDungeonIndexList, callSite: 180, DungeonIndexMax, (int)index)
            .Select(GetDungeonDataInfo).OrderBy(row => row.Sort[0])];

    /// <summary>Returns the dungeons that have entry conditions.</summary>
    public dg.dungeon.Index[] ReadDungeonJCostIndexList() =>
        ReadIndexes<dg.dungeon.Index>(MsgV8.ReadDungeonJCostIndexList, callSite: 206, Const.ArrayLimit.DungeonJCostIndex);
    public xd.DungeonJCost.DataInfo ReadDungeonJCostDataInfo(dg.dungeon.Index dungeonIndex) =>
        ReadOrFail<xd.DungeonJCost.DataInfo>(MsgV8.ReadDungeonJCostDataInfo, callSite: 205, Valid(dungeonIndex));

    static int Valid(dg.dungeon.Index index) =>
        index != dg.dungeon.Index.NONE ? (int)index : throw new ArgumentException("Invalid dungeonIndex == 0");

    static dg.dungeon.DifficultyMode Difficulty(KorvoDungeonSummaryResult dungeon) =>
        dg.dungeon.DataInfo.NormalizeDifficulty((dg.dungeon.DifficultyMode)dungeon.difficulty);

    /// <summary>Returns the dungeons of an area in the order of the story, without the copies for the prologue.</summary>
    IEnumerable<dg.dungeon.Index> ReadStory(world.area.DataInfo area) => GetDungeonIndexList(area.AreaIndex, DIFFICULTY_MODE_NORMAL)
        .Where(dungeon => dungeon == dg.dungeon.DataInfo.NormalizeDungeonIndex(dungeon))
        .Select(GetDungeonDataInfo).OrderBy(row => row.Sort[1]).Select(row => row.DungeonIndex);

    JCostSummary? ReadEntryConditions(dg.dungeon.Index dungeon)
    {
        try
        {
            // "JCost" means the conditions for entering a dungeon.
            var row = ReadDungeonJCostDataInfo(dungeon);
            return row.IsEnable() ? new((dg.dungeon.Index)row.index, (world.area.Index)row.areaIndex, row.GetDifficulty()) : null;
        }
        catch (Exception error) when (error is ArgumentException or InvalidOperationException or InvalidDataException)
        {
            // Log the error and leave out this row, so that one damaged row does not prevent the game from starting.
            DebugSystem.PrintError($"The conditions of dungeon {dungeon} cannot be used: {error.Message}");
            return null;
        }
    }

    /// <summary>Returns 1000 plus the recommended level if higher levels are suitable, too; 0 if the level in the dungeon's table row applies.</summary>
    public int ReadDungeonViewRightLevel(dg.dungeon.Index dungeonIndex) => Send(MsgV8.ReadDungeonViewRightLevel, callSite: 2323, (int)dungeonIndex);
}
