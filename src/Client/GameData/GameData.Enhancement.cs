using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Ways to improve equipment. Each has a method that only checks whether it is possible.
public sealed partial class GameData
{
    const int Awakening = 1, SkillLevel = 30;

    // These methods check and carry out the raising of an item by one level.
    public KorvoItemEnhanceLevelResult CheckItemEnhanceLevel(int xid) =>
        Read<KorvoItemEnhanceLevelResult>(MsgV8.CheckItemEnhanceLevel, callSite: 1111, xid);
    public KorvoItemEnhanceLevelResult ExecuteItemEnhanceLevel(int xid) =>
        Read<KorvoItemEnhanceLevelResult>(MsgV8.ExecuteItemEnhanceLevel, callSite: 1111, xid);

    // These methods check and carry out the raising of an item by as many levels as the player's materials and money allow.
    public KorvoItemEnhanceLevelExResult CheckItemEnhanceLevelEx(int xid) =>
        Read<KorvoItemEnhanceLevelExResult>(MsgV8.CheckItemEnhanceLevelEx, callSite: 19111, xid, ReadItemEnhanceEnableLevel(xid, 19101));
    public KorvoItemEnhanceLevelExResult ExecuteItemEnhanceLevelEx(int xid) =>
        Read<KorvoItemEnhanceLevelExResult>(MsgV8.ExecuteItemEnhanceLevelEx, callSite: 124111, xid, ReadItemEnhanceEnableLevel(xid, 19103));

    /// <summary>Returns whether the player can afford to raise the item by more than one level.</summary>
    public bool IsEnableItemEnhanceLevelEx(int xid, int level) => ReadItemEnhanceEnableLevel(xid, 19101) - level > 1;

    public xd.ItemEnhanceLvCost.DataInfo ReadItemEnhanceLvCostDataInfo(xd.ItemEnhanceLvCost.Index index) =>
        Read<xd.ItemEnhanceLvCost.DataInfo>(MsgV8.ReadItemEnhanceLvCostDataInfo, callSite: 1222, (int)index);

    // These methods check and carry out the raising of the highest level that an item can reach. It uses up a crystal.
    public KorvoItemEnhanceMaxLevelResult CheckItemEnhanceMaxLevel(int xid, int crystal) =>
        Read<KorvoItemEnhanceMaxLevelResult>(MsgV8.CheckItemEnhanceMaxLevel, callSite: 11181, xid, crystal);
    public KorvoItemEnhanceMaxLevelResult ExecuteItemEnhanceMaxLevel(int xid, int crystal_xid) =>
        Read<KorvoItemEnhanceMaxLevelResult>(MsgV8.ExecuteItemEnhanceMaxLevel, callSite: 11112, xid, crystal_xid);
    public KorvoItemEnhanceMaxLevelXIDList ReadItemEnhanceMaxLevelCrystalXIDList(int base_xid) =>
        Read<KorvoItemEnhanceMaxLevelXIDList>(MsgV8.ReadItemEnhanceMaxLevelCrystalXIDList, callSite: 29292, base_xid);

    // Awakening an item for a terrain gives it a random skill. Each later awakening improves this skill.
    public KorvoItemEnhanceAwakeResult GetCheckAwakeItemInfo(int itemXid, dg.terrain.Index terrainIndex) =>
        Read<KorvoItemEnhanceAwakeResult>(MsgV8.CheckItemEnhanceAwake, callSite: 1029213, itemXid, (int)terrainIndex);
    public KorvoItemEnhanceAwakeResult ExecuteAwakeItemInfo(int itemXid, dg.terrain.Index terrainIndex) =>
        Read<KorvoItemEnhanceAwakeResult>(MsgV8.ExecuteItemEnhanceAwake, callSite: 1029213, itemXid, (int)terrainIndex);
    public xd.ItemEnhanceAwakeSeal.DataInfo ReadItemEnhanceAwakeSealDataInfo(xd.ItemEnhanceAwakeSeal.Index sealIndex) =>
        Read<xd.ItemEnhanceAwakeSeal.DataInfo>(MsgV8.ReadItemEnhanceAwakeSealDataInfo, callSite: 130498490, (int)sealIndex);

    // These methods check and carry out the raising of an item's level for junk points.
    public KorvoLevelupItemResult GetCheckLevelupItemInfo(int itemXid, int addLevel) =>
        Read<KorvoLevelupItemResult>(MsgV8.CheckLevelupItem, callSite: 3820, itemXid, addLevel);
    public KorvoLevelupItemResult ExecuteLevelupItem(int itemXid, int addLevel) =>
        Read<KorvoLevelupItemResult>(MsgV8.ExecuteLevelupItem, callSite: 3820, itemXid, addLevel);

    // Each of these methods returns the items that can be improved in one way, such as raising their level or awakening them.
    public List<KorvoItemEnhanceXID> ReadItemEnhanceLevelEnhanceXIDList(int flag) => ReadCandidates(MsgV8.ReadItemEnhanceLevelXIDList, callSite: 9292, flag);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceMaxLevelXIDList(int flag) => ReadCandidates(MsgV8.ReadItemEnhanceMaxLevelXIDList, callSite: 92892, flag);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceLevelAwakeXIDList(int flag) =>
        ReadCandidates(MsgV8.ReadItemEnhanceAwakeXIDList, callSite: 9292922, flag, Awakening);
    public List<KorvoItemEnhanceXID> ReadItemEnhanceSkillLevelXIDList(int flag) =>
        ReadCandidates(MsgV8.ReadItemEnhanceAwakeXIDList, callSite: 9092, flag, SkillLevel);

    /// <summary>Returns the highest level to which the player can afford to raise the item now.</summary>
    static int ReadItemEnhanceEnableLevel(int xid, int callSite) => Send(MsgV8.ReadItemEnhanceEnableLevel, callSite, xid);

    static List<KorvoItemEnhanceXID> ReadCandidates(MsgV8 message, int callSite, int flag, int kind = 0) =>
        [.. ReadList<KorvoItemEnhanceXID>(message, callSite, Const.GameData.ItemGlobalMax, flag, kind).Where(item => item.itemXID != 0)];
}
