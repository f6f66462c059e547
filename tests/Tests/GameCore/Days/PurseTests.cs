/*
 * Checks the amounts that belong to the player: money, draw points, experience and what each level
 * brings, and the rewards that change them. The tests act through Data as the client does, or set
 * Player directly, and then read the same value by more than one way. Limits get special
 * attention: amounts stop at zero or at a maximum, a refused payment takes nothing, and items
 * beyond the room are lost with a flag.
 */
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests money, points and the level of the player.</summary>
public sealed class PurseTests : GameDataTest
{
    /// <summary>
    /// The player starts with 500, as 300 more make 800. Taking 501 stops at 0 and not at -1, and
    /// adding int.MaxValue must stop at the maximum without overflowing.
    /// </summary>
    [Theory]
    [InlineData(300, 800)]
    [InlineData(-200, 300)]
    [InlineData(-501, 0)]
    [InlineData(int.MaxValue, GameCore.Player.MaxMoney)]
    public void Money_changes_within_its_bounds(int amount, int left)
    {
        Data.AddMoney(amount);
        Assert.Equal((left, left), (Data.GetMoney(), Data.GetMoneyForLog()));
        Restart();
        Assert.Equal(left, Data.GetMoneyForLog());
        Assert.Equal(0, Data.GetGarakutaPoint());
    }

    /// <summary>
    /// A draw costs 100 points, so two of them leave 50 of 250. Three would need 300 and are
    /// refused without taking anything. For int.MaxValue draws the price does not fit into an int
    /// and must not wrap round to an affordable one.
    /// </summary>
    [Theory]
    [InlineData(250, 2, 0, 50)]
    [InlineData(250, 3, (int)ResultCode.PayRestructurePointError_ShortPoint, 250)]
    [InlineData(250, int.MaxValue, (int)ResultCode.PayRestructurePointError_ShortPoint, 250)]
    [InlineData(250, -1, (int)ResultCode.PayRestructurePointError_Internal, 250)]
    public void Draws_are_paid_with_points(int points, int draws, int code, int left)
    {
        Assert.Equal(points, Data.AddRestructurePoint(points));
        // The tuple is evaluated from left to right, so the payment is made before the remaining
        // points are read.
        Assert.Equal((code, left), (Data.CalcRestructurePoint(draws), Data.GetRestructurePointForUse()));
        Data.AddRestructurePoint(-left);
        Assert.Equal((0, 0), (Data.GetRestructurePoint(), Data.GetRestructurePointForUse()));
    }

    /// <summary>
    /// Experience of 120 is the last of level 1, and 121 begins level 2. The last number is the
    /// next level at which the bag grows: 5 at first, since level 5 raises it from 20 to 21, and 0
    /// when it grows no more. Huge experience stops at level 201.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 121, 20, 20, 20, 5)]
    [InlineData(120, 1, 0, 121, 20, 20, 20, 5)]
    [InlineData(121, 2, 121, 265, 21, 21, 20, 5)]
    [InlineData(630, 5, 630, 855, 22, 22, 21, 10)]
    [InlineData(int.MaxValue, 201, 3108700, GameData.UserExperienceMax, 120, 100, 40, 0)]
    public void The_player_s_level_brings_stamina_friends_and_room(
        int experience, int level, int from, int next, int stamina, int friends, int bag, int bagGrowsAt)
    {
        Player.Purse.Experience = experience;
        var told = Data.GetUserLevelParameter();
        Assert.Equal((level, from, next), (told.level, told.experienceCurrentLevel, told.experienceNextLevel));
        Assert.Equal((stamina, friends, bag, bagGrowsAt), (told.stamina, told.friendCount, told.itemBagUsefulSize, told.itemBagNextLevel));
        Assert.Equal((bag, level), (GameCore.Journeys.Departure.BagSize(Player), Data.GetUserLevel()));
        // The table row for this level must agree with what the player was told, as the client
        // reads both.
        var row = Client.GameData.Read<dg.user.level.DataInfo>(KorvoConst.MsgV8.ReadUserLevelDataInfo, 7, level);
        Assert.Equal(((uint)stamina, (uint)from), (row.Stamina, row.Experience));
    }

    [Theory]
    [InlineData("POTION_RESURRECTION_X5", "お目ざめの薬", 5, 0, 0, 0)]
    [InlineData("TUTORIAL_STARTER_MEMBER_1", "ミナト", 0, 1, 0, 0)]
    [InlineData("TUTORIAL_CREATE_RECIPE", "門番の大盾の作り方", 0, 0, 0, 0)]
    [InlineData("MAGIC_STONE_X1", "", 0, 0, 1, 0)]
    [InlineData("ITEM_INC_10", "", 0, 0, 0, 10)]
    public void Rewards_are_announced_as_they_will_be_given(string reward, string name, int items, int friends, int jewels, int room)
    {
        // The save is compared before and after, because announcing a reward must not give it.
        string before = Saved;
        var told = Data.ReadRewardDataInfoEx((dg.reward.Index)Key<dg.reward.Index>(reward));
        Assert.Equal((name, items, friends), (KorvoV8.GetStringByKorvoCharArray(told.name), told.itemCount, told.creatureCount));
        Assert.Equal((jewels, room, before), (told.magicCount, told.warehouseCount, Saved));
    }

    [Fact]
    public void What_fits_nowhere_is_lost()
    {
        var potions = (dg.reward.Index)Key<dg.reward.Index>("POTION_RESURRECTION_X5");
        Assert.Equal(0, Data.GiftRewardByIndex(potions).itemLostFlag);
        // This asks for as many items as the store can hold although some are there already. The
        // surplus is dropped, and the store ends up exactly full.
        Player.Receive(new(Rules.RewardSort.Item, "POTION_HEAL_1", GameData.ItemGlobalMax));
        Assert.Equal(1, Data.GiftRewardByIndex(potions).itemLostFlag);
        Assert.Equal(GameData.ItemGlobalMax, Player.Items.Count);
        Restart();
    }

    /// <summary>An amount of money can be too large for the field that holds the number of items. So it has a field of its own.</summary>
    [Fact]
    public void Money_is_told_as_money_and_nothing_as_a_refusal()
    {
        var gift = GameCore.Growth.Gift.Describe(Player, new(Rules.RewardSort.Item, "MONEY_EN", 50_000));
        Assert.Equal((50_000, 0u, 0), (gift.vellin, gift.itemIndex, gift.itemCount));
        // A reward index that cannot be given must end in an exception that carries the result -1,
        // and not in an empty gift.
        Assert.Contains("result = -1", Assert.Throws<InvalidOperationException>(() => Data.GiftRewardByIndex((dg.reward.Index)77)).Message);
    }

    [Fact]
    public void Every_number_that_balances_the_game_is_there()
    {
        // The entry stands in both tuples only so that a failure names the number that is missing.
        Assert.All(Enum.GetValues<dg.probability.Index>(), entry => Assert.NotEqual((entry, 0), (entry, Data.GetReadProbabilityValue(entry).count)));
        // Dates are stored among these numbers in packed form, so the int is cast to uint before
        // it is converted.
        Assert.Equal(new DateTime(2020, 1, 1), ABS_UTIL.QelDateTimeToSystem((uint)Number(dg.probability.Index.FD_OPEN_DATE)));
        Assert.Equal(RecipeIndex.GUARDIAN_ARMS_02_00, Number(dg.probability.Index.TUTORIAL_CRAFT_ITEM));

        int Number(dg.probability.Index entry) => Data.GetReadProbabilityValue(entry).intValue[0];
    }
}
