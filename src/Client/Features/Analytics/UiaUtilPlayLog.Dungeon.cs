using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog.EPlayLog;
using static Quorlane.Records.NativeLoggerConst;

namespace Quorlane.Client.Features.Analytics;

// Log entries about runs. The game core records each event as a line of text.
public sealed partial class UiaUtilPlayLog
{
    /// <summary>The number of stars with which a run counts as completed.</summary>
    const int Completed = 3;

    /// <summary>Returns the log entries for a recorded event; none if the line is damaged or of an unknown kind.</summary>
    /// <param name="seqNo">The position among the lines that were fetched together.</param>
    internal List<UsageLog> CreateDungeonLogs(RunLine line, int seqNo)
    {
        try
        {
            if (line.Mode is not { } mode) return [];
            if (mode == Mode.START_DUNGEON) return CreateStartDungeon(line, seqNo);
            // Describe returns null for events that the play log does not need.
            if (Describe(line, mode, seqNo) is not (var kind, var content)) return [];
            return [Create(kind, content)];
        }
        catch (Exception problem)
        {
            DebugSystem.Warning($"A line of the run's log cannot be read: {problem.Message}");
            return [];
        }
    }

    /// <summary>Returns an entry for the start of a run, and one for each boost item that the player used for it.</summary>
    List<UsageLog> CreateStartDungeon(RunLine line, int seqNo)
    {
        // The indexes of columns in a recorded line about the start of a run.
        const int Challenge = 2, Dungeon = 3, Difficulty = 4, FirstBoostItem = 8;
        const int BoostItemCount = 4;
        const int FirstOfDeck = FirstBoostItem + BoostItemCount;
        int[] boostItems = [.. Enumerable.Range(FirstBoostItem, BoostItemCount).Select(column => line[column]).Where(item => item != 0)];
        int cost = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)line[Dungeon]).Stamina;
        int stamina = GameData.Instance.GetStamina();
        return
        [
            Create(D_DUNGEON_START, new
            {
                common_compact = Compact(line, seqNo), battle_deck = line.Deck(FirstOfDeck),
                challenge_id = line[Challenge], dungeon_id = line[Dungeon], difficulty = line[Difficulty],
                // The player has already paid the stamina, so add the cost to get the stamina from before the run.
                use_stamina = cost, before_stamina = stamina + cost, after_stamina = stamina, boost_item = boostItems,
            }),
            .. boostItems.Select(item => CreateItemLost(AcquisitionRoute.DUNGEON, (uint)item, 1)),
        ];
    }

    (EPlayLog, object)? Describe(RunLine line, int mode, int seqNo) => mode switch
    {
        Mode.BEAT_ENEMY => (D_BEAT_ENEMY, new
        {
            common_compact = Compact(line, seqNo), challenge_id = line[2], dungeon_id = line[3], finish_chara = line[4], target_id = line[5], get_exp_amount = line[6],
            drop_resource = line[7], resource_judge_level = line[8], dungeon_floor = line[9],
            chara1_exp_amount = line[10], chara2_exp_amount = line[11], chara3_exp_amount = line[12],
        }),
        Mode.STAGE_CHANGE => (D_STAGE_CHANGE, new
        {
            common_compact = Compact(line, seqNo), challenge_id = line[2], dungeon_floor_before = line[3], dungeon_floor_after = line[4],
            battle_status = line.Status(6), dungeon_id = line[5],
        }),
        Mode.CHARA_DEAD => (D_CHARA_DEAD, new
        {
            common_compact = Compact(line, seqNo), challenge_id = line[2], dungeon_id = line[9], dead_chara_id = line[3], reason = line[4], is_leader = line[5],
            finish_id = line[6], dungeon_floor = line[7], is_lose = line[8],
        }),
        Mode.GET_ITEM => (D_GET_ITEM, new
        {
            common_compact = Compact(line, seqNo), challenge_id = line[2], dungeon_floor = line[3], resource_id = line[4], resource_num = line[5],
            resource_judge_level = line[6], is_pollution = line[7], dungeon_id = line[8],
        }),
        Mode.USE_ITEM => (D_USE_ITEM, new
        {
            common_compact = Compact(line, seqNo), challenge_id = line[2], dungeon_floor = line[3], resource_id = line[4], resource_judge_level = line[5],
            is_pollution = line[6], target_id = line[7], dungeon_id = line[8],
        }),
        Mode.TRAP => (D_TRAP, new { challenge_id = line[2], dungeon_floor = line[3], chara_id = line[4], trap_id = line[5], is_friend = line[6], dungeon_id = line[7] }),
        Mode.LOSE => (D_LOSE, new
        {
            common_compact = Compact(line, seqNo), dungeon_id = line[5], challenge_id = line[2], battle_status = line.Status(6), dungeon_floor = line[3], is_rescue = line[4],
        }),
        Mode.HELP => (D_HELP, Halt(line, seqNo)),
        Mode.SAVE_DUNGEON => (D_SAVE_DUNGEON, Halt(line, seqNo)),
        Mode.RESUMPTION_DUNGEON => (D_RESUMPTION_DUNGEON, Halt(line, seqNo)),
        Mode.RESCUE => (D_RESCUE, new
        {
            common_compact = Compact(line, seqNo), battle_deck = line.Deck(8), challenge_id = line[2], rescue_user_id = line[3], is_gratitude = line[4],
            dungeon_floor = line[5], is_continue = line[6], dungeon_id = line[7],
        }),
        Mode.END_DUNGEON => (D_DUNGEON_END, new
        {
            common_compact = Compact(line, seqNo), battle_deck = line.Deck(14), challenge_id = line[2], rescue_num = line[3], is_clear = line[4], bonus_score = line[5],
            get_item = Array.Empty<int>(), clear_mission = line[7], get_kozeni = line[8], get_exp = line[9], dungeon_id = line[10],
            is_compleated = line[11] == Completed ? 1 : 0, dungeon_type = line[12], get_reconstruction_point = line[13],
        }),
        Mode.START_DISPATCH => (D_DISPATCH_START, new { common_compact = Compact(line, seqNo), battle_deck = line.Deck(4), challenge_id = line[2], dungeon_id = line[3] }),
        Mode.END_DISPATCH => (D_DISPATCH_END, new
        {
            common_compact = Compact(line, seqNo), battle_deck = line.Deck(7), challenge_id = line[2], is_clear = line[3], get_item = Array.Empty<int>(),
            get_kozeni = line[5], dungeon_id = line[6],
        }),
        _ => null,
    };

    /// <summary>Returns the content of entries about a call for help, and about a run that is interrupted or continued.</summary>
    object Halt(RunLine line, int seqNo) =>
        new { common_compact = Compact(line, seqNo), battle_deck = line.Deck(5), challenge_id = line[2], dungeon_floor = line[3], dungeon_id = line[4] };

    object Compact(RunLine line, int seqNo) => _CreateCompactCommonLogObj(seqNo, line.Seconds);
}
