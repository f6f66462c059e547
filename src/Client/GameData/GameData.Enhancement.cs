using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// How equipment grows. Each step can be checked before; whether it is possible stands in the result that comes back.
public sealed partial class GameData
{
    const int Awakening = 1, SkillLevel = 30;

    // One level more.
    public KorvoItemEnhanceLevelResult CheckItemEnhanceLevel(int xid) =>
        Read<KorvoItemEnhanceLevelResult>(MsgV8.CheckItemEnhanceLevel, 1111, xid);
    public KorvoItemEnhanceLevelResult ExecuteItemEnhanceLevel(int xid) =>
        Read<KorvoItemEnhanceLevelResult>(MsgV8.ExecuteItemEnhanceLevel, 1111, xid);

    // As many levels as materials and money allow.
    public KorvoItemEnhanceLevelExResult CheckItemEnhanceLevelEx(int xid) =>
        Read<KorvoItemEnhanceLevelExResult>(MsgV8.CheckItemEnhanceLevelEx, 19111, xid, ReadItemEnhanceEnableLevel(xid, 19101));
    public KorvoItemEnhanceLevelExResult ExecuteItemEnhanceLevelEx(int xid) =>
        Read<KorvoItemEnhanceLevelExResult>(MsgV8.ExecuteItemEnhanceLevelEx, 124111, xid, ReadItemEnhanceEnableLevel(xid, 19103));

    /// <summary>More than one level is possible.</summary>
    public bool IsEnableItemEnhanceLevelEx(int xid, int level) => ReadItemEnhanceEnableLevel(xid, 19101) - level > 1;

    public xd.ItemEnhanceLvCost.DataInfo ReadItemEnhanceLvCostDataInfo(xd.ItemEnhanceLvCost.Index index) =>
        Read<xd.ItemEnhanceLvCost.DataInfo>(MsgV8.ReadItemEnhanceLvCostDataInfo, 1222, (int)index);

    // A crystal raises the highest level.
    public KorvoItemEnhanceMaxLevelResult CheckItemEnhanceMaxLevel(int xid, int crystal) =>
        Read<KorvoItemEnhanceMaxLevelResult>(MsgV8.CheckItemEnhanceMaxLevel, 11181, xid, crystal);
    public KorvoItemEnhanceMaxLevelResult ExecuteItemEnhanceMaxLevel(int xid, int crystal_xid) =>
        Read<KorvoItemEnhanceMaxLevelResult>(MsgV8.ExecuteItemEnhanceMaxLevel, 11112, xid, crystal_xid);
    public KorvoItemEnhanceMaxLevelXIDList ReadItemEnhanceMaxLevelCrystalXIDList(int base_xid) =>
        Read<KorvoItemEnhanceMaxLevelXIDList>(MsgV8.ReadItemEnhanceMaxLevelCrystalXIDList, 29292, base_xid);

    // By awakening an item becomes another, or the skill grows that came with it.
    public KorvoItemEnhanceAwakeResult GetCheckAwakeItemInfo(int itemXid, dg.terrain.Index terrainIndex) =>
        Read<KorvoItemEnhanceAwakeResult>(MsgV8.CheckItemEnhanceAwake, 1029213, itemXid, (int)terrainIndex);
    public KorvoItemEnhanceAwakeResult ExecuteAwakeItemInfo(int itemXid, dg.terrain.Index terrainIndex) =>
        Read<KorvoItemEnhanceAwakeResult>(MsgV8.ExecuteItemEnhanceAwake, 1029213, itemXid, (int)terrainIndex);
    public xd.ItemEnhanceAwakeSeal.DataInfo ReadItemEnhanceAwakeSealDataInfo(xd.ItemEnhanceAwakeSeal.Index sealIndex) =>
        Read<xd.ItemEnhanceAwakeSeal.DataInfo>(MsgV8.ReadItemEnhanceAwakeSealDataInfo, 130498490, (int)sealIndex);

    // Junk points raise the level too.
    public KorvoLevelupItemResult GetCheckLevelupItemInfo(int itemXid, int addLevel) =>
        Read<KorvoLevelupItemResult>(MsgV8.CheckLevelupItem, 3820, itemXid, addLevel);
    public KorvoLevelupItemResult ExecuteLevelupItem(int itemXid, int addLevel) =>
        Read<KorvoLevelupItemResult>(MsgV8.ExecuteLevelupItem, 3820, itemXid, addLevel);

    // The items for which a step is possible.
    public List<KorvoItemEnhanceXID> ReadItemEnhanceLevelEnhanceXIDList(int flag) => ReadCandidates(MsgV8.ReadItemEnhanceLevelXIDList, 9292, flag);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceMaxLevelXIDList(int flag) => ReadCandidates(MsgV8.ReadItemEnhanceMaxLevelXIDList, 92892, flag);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceLevelAwakeXIDList(int flag) =>
        ReadCandidates(MsgV8.ReadItemEnhanceAwakeXIDList, 9292922, flag, Awakening);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceSkillLevelXIDList(int flag) =>
        ReadCandidates(MsgV8.ReadItemEnhanceAwakeXIDList, 9092, flag, SkillLevel);

    /// <summary>The highest level that materials and money allow.</summary>
    static int ReadItemEnhanceEnableLevel(int xid, int from) => Send(MsgV8.ReadItemEnhanceEnableLevel, from, xid);

    static List<KorvoItemEnhanceXID> ReadCandidates(MsgV8 message, int from, int flag, int kind = 0) =>
        [.. ReadList<KorvoItemEnhanceXID>(message, from, Const.GameData.ItemGlobalMax, flag, kind).Where(item => item.itemXID != 0)];
}
