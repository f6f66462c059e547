/*
 * Answers questions of the client only after the world behind them has changed. The theory
 * prepares one shared situation, picks a question by the text in `deed`, waits for its dialog,
 * moves both clocks a day on and then lets `Buy` give the answers and return what the player was
 * told. The question must be open before the clocks move, because the test is about a reason that
 * disappears between question and answer. The checks at the end cover the price as well as the
 * state of errand and patient.
 */
using Quorlane.BackendService;
using Quorlane.Client.Characters;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests questions that the player answers late. Meanwhile, the reason for the question can disappear.</summary>
public sealed class LateAnswerTests : ShopTest
{
    /// <summary>
    /// The test hands out no DISCHARGE_ONE itself, so this is the number that the player owns from
    /// the start and must still own at the end.
    /// </summary>
    const int NotesOfNewcomers = 3;
    const string Return = "done / パーティを呼びもどしますか？", Stop = "done / おつかいをやめますか？ / おかえり！", Well = "退院しました";

    static readonly dg.dungeon.Index dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>("D11001");
    static readonly world.area.Index school = (world.area.Index)Key<world.area.Index>("SCHOOL");

    /// <summary>
    /// When the question opens, one party is on an errand and a character is in hospital. The player answers a day later, when both are over.
    /// </summary>
    /// <param name="answers">The answers of a player who agrees to everything.</param>
    [Theory]
    [InlineData("call home for jewels", "1", Return)]
    [InlineData("call off", "0", Stop)]
    [InlineData("call off for another party", "0 1 0 0", "done / ほかのパーティが、おつかいの途中です / すぐに帰ってきてもらいますか？ / おつかいをやめますか？ / おつかいをやめます / おかえり！")]
    [InlineData("discharge one", "1", $"done / 早めに退院 / {Well}")]
    [InlineData("discharge all", "1", $"done / みんなで退院 / {Well}")]
    [InlineData("discharge those who shall go", "0", $"done / 仲間が、みんな休んでいます / {Well}")]
    [InlineData("buy another line-up", "0", "refused / 品がえをしますか？ / 期間が終わりました")]
    public void Nobody_pays_for_what_the_day_brings_or_loses_it(string deed, string answers, string told)
    {
        Earn(30);
        Player.Receive(new(Rules.RewardSort.Item, "DISCHARGE_ALL", 3));
        Player.Parties.All[0].Members = [.. Player.Characters.Select(friend => friend.Id).Take(3)];
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, school, 0));
        // The new character comes after the errand has begun, so the last character in the list is
        // not one of the three travellers and can be the patient.
        Player.Receive(new(Rules.RewardSort.Character, "polka", 1, 1));
        var patient = Player.Characters.Last();
        Player.Parties.All[1].Members = [patient.Id, 0, 0];
        // The stay ends 20 minutes from now, so it still lasts when the question opens and is long
        // over a day later.
        patient.HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddMinutes(20).ToUnixTimeSeconds();
        Data.InitializeParameter();
        WaitForSuccess(Online.GetPaymentProductDailyShop());
        var product = Online.GetMagicStoneProductsByPaymentLabel(SkConst.EPaymentLabel.ITEM_LIST_UPDATE);
        WaitForSuccess(product);

        // The question starts here and not inside `Buy`, so that time can pass while its dialog is
        // open.
        var question = deed switch
        {
            "call home for jewels" => GroundDispatchUtil.ImmediatelyComplete(0),
            "call off" => GroundDispatchUtil.Cancel(0).AsPromise(),
            "call off for another party" => GroundDispatchUtil.OpenReturnConfirmDialog(0, school, dungeon),
            "discharge one" => HospitalLeave.OnExcuteLeavingHospital(Roster.Last()),
            "discharge all" => HospitalLeave.OfferToAll().AsPromise(),
            "discharge those who shall go" => StandIns.HelpToGetParty(dungeon).AsPromise(),
            _ => Online.PaymentPurchase(product.Value!, 1),
        };
        for (int i = 0; i < 100 && Scenes.FindComponent<CommonDialog>() == null; i++) Frames();
        // The requests and the client each have their own idea of the time, so both must move by
        // the same day, which is 86,400 seconds for the offset.
        Requests.Running!.Clock = () => Fate.UtcNow.AddDays(1);
        Online.BrennikTimeOffset += 24 * 60 * 60;

        Assert.Equal(told, Buy(() => question, [.. answers.Split(' ').Select(int.Parse)]));
        Assert.Equal((30, NotesOfNewcomers, 3), (JewelsAtServer, Player.CountOf("DISCHARGE_ONE"), Player.CountOf("DISCHARGE_ALL")));
        bool isErrand = deed.StartsWith("call"), isDischarge = deed.StartsWith("discharge");
        // After an errand question the party is back and its result is ready to be shown. After
        // the other questions nobody has fetched the party, so it still counts as away.
        Assert.Equal((!isErrand, isErrand), (GroundDispatchUtil.IsAway(0), GroundDispatchUtil.ReadDungeonResultView().enableFlag != 0));
        // Only a discharge sets the time to 0. Otherwise the time that has passed remains in
        // place.
        Assert.Equal(isDischarge, patient.HospitalUntil == 0);
    }
}
