using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The player's progress in dungeons, and data about their floors and rewards.
public sealed partial class GameData
{
    /// <summary>Tells the game core that the states of many dungeons will be read. Call <see cref="EndReadingDungeonTotalState"/> after reading them.</summary>
    public void BeginReadingDungeonTotalState(uint[] list) => Send(MsgV8.BeginReadingDungeonTotalState, callSite: 3014, list);
    public void EndReadingDungeonTotalState() => Send(MsgV8.EndReadingDungeonTotalState, callSite: 3016);
    public KorvoDungeonTotalState GetDungeonTotalState(dg.dungeon.Index index) =>
        Read<KorvoDungeonTotalState>(MsgV8.ReadDungeonTotalState, callSite: 184, (int)index);

    /// <summary>Returns bit flags for the story scenes that the player has seen in a dungeon; null if the game core does not answer.</summary>
    public uint? ReadDungeonBookState(dg.dungeon.Index index)
    {
        uint[] word = [(uint)index];
        return Send(MsgV8.ReadDungeonBookState, callSite: 215, word) > 0 ? word[0] : null;
    }

    /// <summary>Changes one of the values that describe the player's progress in a dungeon.</summary>
    /// <param name="method">The value to change, one of <see cref="ModifyDungeonBookStateMethod"/>.</param>
    public void ModifyDungeonBookState(dg.dungeon.Index index, int val, int method) =>
        Send(MsgV8.ModifyDungeonBookState, callSite: 184, (int)index, val, method);
    public void ModifyDungeonState(dg.dungeon.Index index, int val) => Send(MsgV8.ModifyDungeonState, callSite: 4184, (int)index, val);

    public KorvoWorldAreaBookState ReadWorldAreaBookState(world.area.Index index) =>
        Read<KorvoWorldAreaBookState>(MsgV8.ReadWorldAreaBookState, callSite: 179, (int)index);
    public void ModifyWorldAreaBookState(world.area.Index index, KorvoWorldAreaBookState obj) =>
        Send(MsgV8.ModifyWorldAreaBookState, callSite: 179, obj, (int)index);

    /// <summary>Returns how many keys the player has. Some dungeons cost keys to enter.</summary>
    public int ReadUnlockKeyCount() => _UnlockKeyCount ??= Send(MsgV8.ReadUnlockKeyCount, callSite: 152);
    public KorvoDungeonNeedUnlockKeyCountResult ReadDungeonNeedUnlockKeyCount(dg.dungeon.Index index) =>
        Read<KorvoDungeonNeedUnlockKeyCountResult>(MsgV8.ReadDungeonNeedUnlockKeyCount, callSite: 3019, (int)index, GetNowQelTime());

    public KorvoDungeonFloorStageMapParameter ReadDungeonFloorStageMap(dg.dungeon.Index index) =>
        Read<KorvoDungeonFloorStageMapParameter>(MsgV8.ReadDungeonFloorStageMap, callSite: 3011, (int)index);
    public KorvoDungeonFloorStageRewardResult ReadDungeonFloorStageReward(dg.dungeon.Index index) =>
        Read<KorvoDungeonFloorStageRewardResult>(MsgV8.ReadDungeonFloorStageReward, callSite: 3014, (int)index);
    public KorvoDungeonBonusParameter ReadDungeonBonus(dg.dungeon.Index index) =>
        ReadOrFail<KorvoDungeonBonusParameter>(MsgV8.ReadDungeonBonus, callSite: 3012, (int)index);
    public KorvoRewardParameter ReadRewardDataInfoEx(dg.reward.Index index) =>
        Read<KorvoRewardParameter>(MsgV8.ReadRewardDataInfoEx, callSite: 3012, (int)index);

    /// <summary>Returns the highest difficulty among the dungeons that the player has cleared.</summary>
    public int GetClearDungeonDifficulty() => Send(MsgV8.ReadClearDungeonDifficulty, callSite: 186);

    public dg.terrain.DataInfo GetTerrainDataInfo(dg.terrain.Index index) =>
        Read<dg.terrain.DataInfo>(MsgV8.ReadTerrainDataInfo, callSite: 2929011, (int)index);
    public string GetTerrainName(dg.terrain.Index index) =>
        new XString.ID((MESSAGE_MD_DATABASE_TERRAIN_NAME)GetTerrainDataInfo(index).MessageId).GetString();

    /// <summary>Returns 0 until the player has cleared the main story, 1 after that, and 2 once he has entered the endless tower.</summary>
    public int ReadBabelDramaEnable() => Send(MsgV8.ReadBabelDramaEnable, callSite: 3324, new KorvoBabelDramaResult(), GetNowQelTime());
}
