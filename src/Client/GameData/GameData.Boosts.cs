using Quorlane.Client.Hub;
using static Quorlane.Records.KorvoConst;
using EffectIndex = Quorlane.Records.DungeonBoost.EffectIndex;

namespace Quorlane.Client;

// The current events, boosts and banners. They can begin and end at any time, so each call reads them again.
public sealed partial class GameData
{
    const int BoostIndexMax = 1024, BannerIndexMax = 1024, BoostItemsInUse = 4;

    /// <summary>Returns the name of the icon for the event points of an area.</summary>
    public string GetEventIconName(world.area.Index areaIndex)
    {
        var more = Read<xd.WorldAreaEx.DataInfo>(MsgV8.ReadWorldAreaExDataInfo, callSite: 99421, (int)areaIndex);
        return ConvertKorvoString(more.eventPointIconText) is { Length: > 0 } name ? name : "UI_EventPointIcon";
    }

    /// <summary>Returns the event areas that are open now.</summary>
    public world.area.DataInfo[] GetActiveWorldArea()
    {
        var now = GetNow();
        return [.. GetWorldAreaDataInfoList((world.Index)Const.WorldIndex.EVENT)
            .Where(area => area.IsEvent && area.StartDateTime <= now && now < area.EndDateTime && area.IsCycleActive(now.DayOfWeek))];
    }

    /// <summary>Returns the areas where players can now find dungeons and share them with friends.</summary>
    public world.area.DataInfo[] GetActiveFriendDungeonArea()
    {
        var now = GetNow();
        return [.. GetWorldAreaDataInfoList(world.Index.NONE).Where(area => area.IsValidFriendDungeon(now))];
    }

    /// <summary>Returns the first open event area that gives event points; null if there is none.</summary>
    public world.area.DataInfo? GetBoostSpecialAreaDataInfoHead() =>
        GroundMapEventArea.GetCurrentActiveAreas(GetNow()).FirstOrDefault(area => area.IsSpecialEvent);

    public xd.Boost.DataInfo[] GetActiveBoostData() =>
        [.. ReadIndexes<xd.Boost.Index>(MsgV8.ReadBoostIndexList, callSite: 940004, BoostIndexMax, GetNowQelTime()).Select(GetBoostDataInfo)];
    public xd.Boost.DataInfo GetBoostDataInfo(xd.Boost.Index index) => Read<xd.Boost.DataInfo>(MsgV8.ReadBoostDataInfo, callSite: 940005, (int)index);

    /// <summary>Returns the boosts that are active now in an area; with NONE, those of all areas.</summary>
    public KorvoBoostExecuteResult[] ReadBoostExecute(world.area.Index areaIndex) =>
        ReadList<KorvoBoostExecuteResult>(MsgV8.ReadBoostExecute, callSite: 2550032, Const.ArrayLimit.BoostExecuteIndex, GetNowQelTime(), (int)areaIndex);

    /// <summary>Returns whether an event now raises the probability of a great success when a character learns from others.</summary>
    public bool IsBoostEventInSession() =>
        ReadBoostExecute(world.area.Index.NONE).Any(boost => boost.effectIndex == (uint)EffectIndex.BOOST_MERGE_DAISEIKOU);

    public string GetBoostIndexString(EffectIndex effectIndex) => effectIndex switch
    {
        EffectIndex.BOOST_DROP or EffectIndex.BOOST_AREA_DROP => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_BOSS_DROP),
        EffectIndex.BOOST_KOZENI or EffectIndex.BOOST_AREA_KOZENI => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_MONEY),
        EffectIndex.BOOST_CHARA_EXP => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_CHARACTER_EXP),
        EffectIndex.BOOST_EVENT_POINT => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_EVENT_POINT),
        EffectIndex.BOOST_AREA_UNLOCK_KEY => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_UNLOCK_KEY),
        EffectIndex.BOOST_FRIEND or EffectIndex.BOOST_RESQUE_POINT => Words.Of(MESSAGE_MD_COMMON.BOOST_EVENT__TEXT_RECONSTRUCTION_POINT),
        EffectIndex.BOOST_GAKUEN_EXP or EffectIndex.BOOST_AREA_GAKUEN_EXP => Words.Of(MESSAGE_MD_COMMON.BOOST_EVEN__TEXTT_SCHOOL_EXP),
        _ => "",
    };

    /// <summary>Chooses the boost items that the party uses up in its next run.</summary>
    public void WriteDungeonBoostItem(world.area.Index area, dg.item.Index[] items)
    {
        if (items.Length > BoostItemsInUse) throw new ArgumentException($"invalid item size, size={items.Length}");
        var parameter = new KorvoDungeonBoostItemParameter { areaIndex = (uint)area };
        for (int i = 0; i < items.Length; i++) parameter.itemIndex[i] = (uint)items[i];
        Send(MsgV8.WriteDungeonBoostItem, callSite: 82912, parameter);
    }

    /// <summary>Returns the player's boost items, and whether each of them helps in the given dungeon.</summary>
    public KorvoBoostItemSet[] ReadBoostItem(dg.dungeon.Index dungeon)
    {
        var items = ABS_UTIL.NewArray<KorvoBoostItemSet>(Const.ArrayLimit.BoostItemIndex);
        Send(MsgV8.ReadBoostItem, callSite: 82913, items, (int)dungeon, GetNowQelTime());
        return [.. items.Where(item => item.index != 0)];
    }

    public int ReadFriendDungeonPoint() => Send(MsgV8.ReadFriendDungeonPoint, callSite: 2323);
    public void WriteFriendDungeonPoint(int pt) => Send(MsgV8.WriteFriendDungeonPoint, callSite: 2343, pt);

    public home.banner.DataInfo[] GetActiveHomeBannerArray() =>
        [.. ReadIndexes<home.banner.Index>(MsgV8.ReadHomeBannerIndexList, callSite: 940001, BannerIndexMax, GetNowQelTime()).Select(GetHomeBannerDataInfo)];
    public home.banner.DataInfo GetHomeBannerDataInfo(home.banner.Index index) =>
        Read<home.banner.DataInfo>(MsgV8.ReadHomeBannerDataInfo, callSite: 940002, (int)index);

    public KorvoOpenDailyEventResult[] ReadOpenDailyEventExecute() =>
        ReadList<KorvoOpenDailyEventResult>(MsgV8.ReadOpenDailyEventExecute, callSite: 1981, Const.ArrayLimit.OpenDailyEventIndex, GetNowQelTime());
}
