using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;

namespace Quorlane.GameCore;

// Answers messages about today's events and boosts.
sealed partial class Answers
{
    public int ReadClock(in Message message) => message.Answer(new KorvoClockParameter { value = core.Clock.Now.ToUnixTimeSeconds() });

    public int ReadBoostIndexList(in Message message) => AnswerNumbers(message, Boosts.ActiveOn(message.Argument0).Select(boost => boost.index));

    /// <summary>Lists the boosts that are active in an area on a date. A boost with several effects has a record for each of them.</summary>
    public int ReadBoostExecute(in Message message)
    {
        var records = Boosts.ActiveIn(area: (uint)message.Argument1, date: message.Argument0).SelectMany(RecordsOf);
        KorvoBoostExecuteResult[] results = [.. records.Take(Const.ArrayLimit.BoostExecuteIndex)];
        message.AnswerList(results);
        return results.Length;
    }

    static IEnumerable<KorvoBoostExecuteResult> RecordsOf(xd.Boost.DataInfo boost) =>
        boost.effectIndex.Where(effect => effect != 0).Select(effect => new KorvoBoostExecuteResult
        {
            index = boost.index, areaIndex = boost.areaIndex, effectIndex = effect, parameter = (short)boost.parameter,
        });

    public int ReadOpenDailyEventExecute(in Message message)
    {
        KorvoOpenDailyEventResult[] open = [.. Openings.EventsOn(message.Argument0).Take(Const.ArrayLimit.OpenDailyEventIndex)];
        message.AnswerList(open);
        return open.Length;
    }

    /// <summary>Lists the player's boost items. Each record also says whether the item would help in the given dungeon.</summary>
    public int ReadBoostItem(in Message message)
    {
        var dungeon = ClientKeys.DungeonOf((uint)message.Argument0);
        var ownedItems = BoostItem.All.Where(item => CountOf(item.Code) > 0).Take(Const.ArrayLimit.BoostItemIndex);
        KorvoBoostItemSet[] records = [.. ownedItems.Select(Describe)];
        message.AnswerList(records);
        return records.Length;

        KorvoBoostItemSet Describe(BoostItem item)
        {
            // What the player gets more of if he uses the item, such as money or experience.
            var boostedGain = item.Gives;
            bool helpsInDungeon = dungeon != null && item.Helps(dungeon);
            return new()
            {
                index = Tables.Key<dg.item.Index>(item.Code), effectIndex = (uint)GainRates.EffectOf(boostedGain),
                count = (ushort)CountOf(item.Code), usefulFlag = (byte)(helpsInDungeon ? 1 : 0),
            };
        }
    }

    public int ReadFriendDungeonPoint(in Message message) => Player.Purse.FriendDungeonPoints;

    public int WriteFriendDungeonPoint(in Message message)
    {
        Player.Purse.FriendDungeonPoints = Math.Max(0, message.Argument0);
        return 0;
    }

    /// <summary>Does nothing. This would answer a question about an area, which the core never asks the client.</summary>
    public int WriteWorldAreaInfoProcResult(in Message message) => 0;
}
