/*
 * Checks how deeds turn into mission points, when a reward can be taken, and what becomes of
 * titles, bingo cards and gifts that the server has to give. Points come in through the
 * Data.MissionProgress methods, through messages, or directly through Player.Missions.Note. State,
 * CheckMissionReward and GiftMissionReward then show the result. A reward is refused with
 * NotRiseYet before the points are reached and with Closed after it was taken. BeginDay opens
 * daily and yearly missions again, and many tests call Restart before they check, so that the
 * progress must outlive it.
 */
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests missions and their rewards over several days.</summary>
public sealed class MissionTests : DaysTest
{
    static int Id(string mission) => (int)MasterTables.Shared.Key<xd.MissionItem.Index>(mission);

    /// <summary>
    /// Asks for all missions of the moment and picks one by its number. The result is null if the
    /// mission does not exist for this player now. The array begins with null entries, so the
    /// search must stop at the returned count.
    /// </summary>
    static KorvoMissionStateParameter? State(string mission, int mode = ReadMissionStateMode.Normal)
    {
        var states = new KorvoMissionStateParameter[Const.GameData.MissionIndexMax];
        int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionState, here, states, mode, GameData.GetNowQelTime());
        return states.Take(count).FirstOrDefault(state => state.xid == Id(mission));
    }

    /// <summary>
    /// A title and a monster can have the same code, but only the title can be a reward. So each mission must find a reward that the game can give.
    /// </summary>
    [Fact]
    public void Every_mission_gives_something() => Assert.Empty(
        MasterTables.Shared.Rows<xd.MissionItem.DataInfo>().Where(mission => MissionBoard.GiftOf(mission) == null).Select(MissionBoard.CodeOf));

    /// <summary>
    /// Pairs a deed with the points that it must bring. The deeds are delegates, so they run inside
    /// the test and not while this list is built. An eleven-fold draw counts as 10, and 30
    /// followers stop at the goal of 5. For friends_3 the kinds of characters count and not the
    /// copies, so three of practice_3 add one point. Experience of 700 lies in level 5, hence 5
    /// points, and a negative guest count adds nothing.
    /// </summary>
    public static TheoryData<string, Action, int> Deeds => new()
    {
        { "daily_login", () => Data.MissionProgressLogin(false), 1 },
        { "friend_request", () => Data.MissionProgressFriendApply(), 1 },
        { "profile", () => Data.MissionProgressProfileApply(), 1 },
        { "presents_10", () => Data.MissionProgressPresentBox(), 1 },
        { "draws_30", () => Data.MissionProgressGachaSingle(), 1 },
        { "draws_30", () => Data.MissionProgressGachaEleven(), 10 },
        { "followers_5", () => Data.MissionProgressWriteFriendCount(3), 3 },
        { "followers_5", () => Data.MissionProgressWriteFriendCount(30), 5 },
        { "lend_1", () => Bind.KorvoCall_EdiAPI_V8(MsgV8.MissionProgress_GuestApply, here), 1 },
        { "friend_room", () => Data.MissionProgressFriendCount(), 1 },
        { "friends_30", () => Data.MissionProgressWriteMaxFriendCount(25), 25 },
        { "free_draw_10", () => Data.MissionProgressFreeGacha(), 1 },
        { "friends_3", () => Player.Books.Characters["minato_awake"] = true, 2 },
        { "friends_3", () => Player.Receive(new(RewardSort.Character, "practice_3", 3)), 2 },
        { "level_10", () => Player.Purse.Experience = 700, 5 },
        { "support_30", () => Data.MissionProgressAddChosenGuestCounter(4), 4 },
        { "support_30", () => Data.MissionProgressAddChosenGuestCounter(-4), 0 },
    };

    [Theory, MemberData(nameof(Deeds))]
    public void What_the_player_does_counts(string mission, Action deed, int points)
    {
        deed();
        Restart();
        Assert.Equal(points, State(mission)!.nowPoint);
    }

    [Fact]
    public void What_a_party_did_in_a_dungeon_counts_when_it_is_home()
    {
        // This mission gives points for a guild, so it does not exist for players without one.
        Assert.Null(State("daily_duty"));
        Data.JoinGuild();
        var wish = new KorvoEnterDungeonParameter { dungeonIndex = Const.DungeonIndex.D11001, floorIndex = 1, dateTime = GameData.GetNowQelTime() };
        "0123456789abcdef0123".CopyTo(wish.passPhrase);
        // A result of 0 means that the dungeon was entered. Runs.Play is used without a null check
        // below, so this must hold first.
        Assert.Equal(0, Bind.KorvoCall_EdiAPI_V8(MsgV8.EnterDungeon, here, wish));
        var run = EntryPoints.Core.Runs.Play!.Run;
        run.Tally.Defeats = 12;
        for (int meal = 0; meal < 2; meal++) run.Tally.CountDeed(xd.MissionItem.Type.Eat);
        // The deeds must survive saving and loading the run, or meals eaten before an interruption
        // would be lost to the missions.
        Assert.Equal(run.Tally.Deeds, Run.Load(GameTables.Shared, run.Save()).Tally.Deeds);
        run.End(Outcome.Clear);
        // Ending the run books nothing yet. The points reach the missions only with the
        // ExitDungeon message.
        Assert.Equal("0 0 0 0 0 0", Points());
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ExitDungeon, here);
        Restart();
        // In the order of the codes: one entry, one clear, two meals, 12 defeats for the guild
        // duty and one first clear. The last mission asks for something else and stays at 0.
        Assert.Equal("1 1 2 12 1 0", Points());

        static string Points() => string.Join(' ', new[] { "daily_enter", "daily_clear", "daily_food", "daily_duty", "first_clear", "lamps_clear" }
            .Select(mission => State(mission)!.nowPoint));
    }

    [Fact]
    public void A_daily_mission_gives_its_reward_once_a_day()
    {
        int login = Id("daily_login");
        Assert.Equal((int)ResultCode.MissionRewardError_NotRiseYet, Data.CheckMissionReward(login));
        Data.MissionProgressLogin(false);
        Assert.Equal(1, Badges());
        Assert.Equal(0, Data.GiftMissionReward(login, out var gift));
        Assert.Equal("おにぎり", KorvoV8.GetStringByKorvoCharArray(gift.itemName));
        // The gift names the id of the new item, and the player must really own an item with that
        // id.
        Assert.NotNull(Player.Items.Find((int)gift.itemXID));
        // Beginning the same day again must not reopen the mission.
        BeginDay(1);
        Restart();
        Assert.Equal((int)ResultCode.MissionRewardError_Closed, Data.GiftMissionReward(login, out gift));
        // A refused gift is marked as empty, and a reward that was taken no longer counts for the
        // badge.
        Assert.Equal((1, 0), (gift.nothingGift, Badges()));
        BeginDay(2);
        // The new day opens the mission again but also clears its point, so another login is
        // needed.
        Assert.Equal((int)ResultCode.MissionRewardError_NotRiseYet, Data.CheckMissionReward(login));
        Data.MissionProgressLogin(false);
        Assert.Equal(0, Data.CheckMissionReward(login));

        static int Badges()
        {
            var badges = new KorvoMissionAttentionNumberResult();
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionStateAttentionNumber, here, badges, GameData.GetNowQelTime());
            return badges.missionCount;
        }
    }

    /// <summary>
    /// The mission returns each year, also for a player who was last here during the previous event. If the clock goes back by some days, the player
    /// cannot get the reward again.
    /// </summary>
    [Fact]
    public void A_yearly_mission_gives_its_reward_once_a_year()
    {
        Player.Missions.Note(xd.MissionItem.Type.Clear, 3);
        Assert.Equal(0, Data.GiftMissionReward(Id("new_year_clear"), out _));
        // The clock goes back to December and then forward to 5 January. The mission must stay
        // closed through both steps.
        BeginDay(25, month: 12, year: 2026);
        BeginDay(5);
        Assert.Equal((int)ResultCode.MissionRewardError_Closed, Data.CheckMissionReward(Id("new_year_clear")));
        // NotRiseYet instead of Closed shows two things: the mission is open again, and the three
        // clears of the last event do not count for the new one.
        BeginDay(2, year: 2028);
        Assert.Equal((int)ResultCode.MissionRewardError_NotRiseYet, Data.CheckMissionReward(Id("new_year_clear")));
    }

    /// <summary>The client may report the login before the game core has begun the new day. The login must still count for this day.</summary>
    [Fact]
    public void A_login_counts_for_the_day_that_it_begins()
    {
        // BeginDay is left out on purpose here, so the missions still have the old date when the
        // login arrives. A point booked on that date would be gone when State reads the new day.
        UiaData.Instance.BrennikTimeOffset += 24 * 60 * 60;
        Data.MissionProgressLogin(false);
        Assert.Equal(1, State("daily_login")!.nowPoint);
    }

    /// <summary>
    /// Midnight has passed while the player was in the workshop, and the missions still have yesterday's date. The item must count for today.
    /// </summary>
    [Fact]
    public void What_is_made_counts_for_the_day_on_which_it_was_made()
    {
        // The day of a packed date begins at bit 8, so this sets the date of the missions back by
        // one day while the clock stays.
        Player.Missions.Date -= 1 << 8;
        var recipe = MasterTables.Shared.Row<xd.SynthItemRecipe.DataInfo>(Key<xd.SynthItemRecipe.Index>("ARMOR_02_00"))!;
        Player.AddMoney(MoneySlot.Money, (int)recipe.vellinCount);
        Player.AddMoney(MoneySlot.Junk, (int)recipe.garbageCount);
        // The player gets exactly what the recipe costs. Unused places of the material list have
        // index 0 and are skipped.
        foreach (var (material, count) in recipe.materialIndex.Zip(recipe.materialCount).Where(part => part.First != 0)) Data.SetHomeItem(material, (ushort)count);
        Assert.Equal(ResultCode.NoError, Data.ExecuteCreateSynthItem((int)recipe.index));
        Assert.Equal(1, State("daily_craft")!.nowPoint);
    }

    /// <summary>
    /// Each step adds the states of the eight lines and then the number of rewards taken. The third
    /// deed completes a line, so its state is 1 and two rewards follow, one for the square and one
    /// for the line. At the fourth deed this line already shows 3.
    /// </summary>
    [Fact]
    public void A_bingo_card_rewards_its_squares_and_lines_and_gives_way_to_the_next()
    {
        string lines = "";
        var first = ReadCards()[0];
        foreach (var deed in new[] { xd.MissionItem.Type.Enter, xd.MissionItem.Type.Eat, xd.MissionItem.Type.Craft, xd.MissionItem.Type.Defeat })
        {
            Player.Missions.Note(deed, 20);
            Restart();
            lines += $"{Join(ReadCards()[0].hitLineState)} {ReceiveAllRewards()} ";
        }
        Assert.Equal("00000000 1 00000000 1 10000000 2 30000000 1 ", lines);
        foreach (var deed in Enum.GetValues<xd.MissionItem.Type>()) Player.Missions.Note(deed, 20);
        // Now the other seven lines are complete as well and wait for their rewards, while the
        // first keeps its 3.
        Assert.Equal("31111111", Join(ReadCards()[0].hitLineState));
        Send(MsgV8.StepMissionBingo, null, first.groupIndex);
        // The card must not give way while rewards are still waiting on it.
        Assert.Equal(first.groupIndex, ReadCards()[0].groupIndex);
        // Five squares were still open and seven lines are new, which makes 12.
        Assert.Equal(12, ReceiveAllRewards());
        Assert.Equal("73333333", Join(ReadCards()[0].hitLineState));
        Send(MsgV8.StepMissionBingo, null, first.groupIndex);
        Restart();
        var second = ReadCards()[0];
        Assert.NotEqual(first.groupIndex, second.groupIndex);
        // Deeds from before the second card must not count for it.
        Assert.Equal(0, Data.ReadBingoMissionStates()[second.boardXid[0]].nowPoint);

        static int Send(MsgV8 message, object? load, uint group) =>
            Bind.KorvoCall_EdiAPI_V8(message, here, load, (int)group, GameData.GetNowQelTime());
        static string Join(byte[] states) => string.Concat(states);

        static KorvoMissionBingoState[] ReadCards()
        {
            var cards = new KorvoMissionBingoState[Const.ArrayLimit.MissionBingoState];
            return cards[..Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionBingoState, here, cards)];
        }

        // Receives all rewards as the screen does: first for the squares, and then for the new lines, which are marked afterwards. Returns the number
        // of rewards.
        static int ReceiveAllRewards()
        {
            var card = ReadCards()[0];
            // Trying each square is enough: one that is unfinished or already rewarded returns an
            // error code and is not counted.
            int taken = card.boardXid.Count(square => Data.GiftMissionReward((int)square, out _) == 0);
            // States above 1 are lines whose rewards were taken, and 1 is a newly completed line.
            // Line rewards go by the number of lines and not by their place. With "31111111" one
            // is skipped and the next seven are taken.
            int start = card.hitLineState.Count(state => state > 1), news = card.hitLineState.Count(state => state == 1);
            foreach (uint step in card.lineXid.Skip(start).Take(news))
            {
                Assert.Equal(0, Data.GiftMissionReward((int)step, out _));
                taken++;
            }
            // Without a new line the marks stay as they are. Otherwise the first line would change
            // from 3 to 7 too early.
            if (news == 0) return taken;
            var mark = new KorvoMarkMissionBingoState();
            // A new line goes from 1 to 3, and one marked earlier from 3 to 7. Other states are
            // kept, so an incomplete line stays 0.
            for (int line = 0; line < 8; line++) mark.hitLineState[line] = card.hitLineState[line] switch { 1 => 3, 3 => 7, var state => state };
            Send(MsgV8.WriteMarkMissionBingoState, mark, card.groupIndex);
            return taken;
        }
    }

    [Fact]
    public void The_player_goes_by_the_highest_title_of_its_kind()
    {
        int Title(string code) => (int)MasterTables.Shared.Key<xd.XTitle.Index>(code);
        Assert.Null(Data.GetCurrentXTitle());
        // The player does not own this title, so the choice must have no effect.
        Data.ModifyCurrentXTitle(Title("MASTER"));
        Assert.Null(Data.GetCurrentXTitle());
        Data.ModifyCurrentXTitle(Title("BEGINNER"));
        Player.Missions.Note(xd.MissionItem.Type.Clear, 10);
        Assert.Equal(0, Data.GiftMissionReward(Id("title_keeper"), out var gift));
        Assert.Equal((Title("WARDEN"), 0), (gift.xtitleIndex, gift.xtitleResult));
        Restart();
        // No title was chosen after the gift. The player had chosen BEGINNER, and the name shown
        // now is that of the higher title just received.
        Assert.Equal("一人前の弁守り", KorvoV8.GetStringByKorvoCharArray(Data.GetCurrentXTitle()!.name));
        Data.ModifyCurrentXTitle(0);
        Assert.Equal(xd.XTitle.Index.NONE, Data.GetCurrentXTitleIndex());
    }

    [Fact]
    public void Gifts_of_the_server_are_kept_until_it_has_given_them()
    {
        Player.Receive(new(RewardSort.Jewels, "", 2020));
        Player.Receive(new(RewardSort.GuildPoints, "", 5));
        Restart();
        // The 2020 jewels are split into parts of at most 999, and each value holds a running
        // number times 1000 plus its part: 1999, 2999 and 3022 stand for 999 + 999 + 22.
        Assert.Equal([1999u, 2999u, 3022u], Keys());
        // Despite its name, the read leaves the gifts in place, and only ClearBrennikGiftItem
        // removes one. The others keep their numbers, so the client can still tell them apart.
        Data.ClearBrennikGiftItem(Data.ReadAndClearBrennikGiftItemForMagics()[1]);
        Restart();
        Assert.Equal([1999u, 3022u], Keys());
        // Guild points are kept apart from the jewels, and their value is the plain amount.
        Assert.Equal(5u, Data.ReadAndClearBrennikGiftItemForGuildPoints().Single().value);

        static IEnumerable<uint> Keys() => Data.ReadAndClearBrennikGiftItemForMagics().Select(gift => gift.value);
    }

    [Fact]
    public void A_reward_waits_until_there_is_room_for_it()
    {
        Data.MissionProgressLogin(false);
        while (Player.FreeRoomForItems > 0) Player.Receive(new(RewardSort.Item, "FOOD_RICE_1"));
        int count = Player.Items.Count;
        // The refusal must not use up the mission, because the same reward is taken two steps
        // later.
        Assert.Equal((int)ResultCode.MissionRewardError_ItemWarehouseOver, Data.GiftMissionReward(Id("daily_login"), out _));
        // Removes an item that nobody wears, so that no equipment is left pointing to a missing
        // item.
        Player.Items.Remove(Player.Items.First(item => Player.WearerOf(item.Id) == null));
        Assert.Equal(0, Data.GiftMissionReward(Id("daily_login"), out _));
        // One item went and the reward took its place, so the store is exactly full again.
        Assert.Equal(count, Player.Items.Count);
    }
}
