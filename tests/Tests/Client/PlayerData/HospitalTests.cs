using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.Rules;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests how long the members of a fallen party stay in hospital.</summary>
public sealed class HospitalTests : ShopTest
{
    /// <param name="waited">How many minutes ago the call for rescue ended; negative if it would still last, and null if the party has not called.</param>
    [Theory]
    [InlineData(null, "D11001", 20)]
    [InlineData(-5, "D11001", 20)]
    [InlineData(8, "D11001", 12)]
    [InlineData(8, "D11002", 20)]
    [InlineData(21, "D11001", 0)]
    public void Who_has_waited_for_rescue_in_vain_stays_shorter(int? waited, string fallenIn, int minutes)
    {
        var request = UiaData.Instance.Player.RescueRequest;
        if (waited is { } since) request.SetRescueInfo(new() { dungeonIndex = Key<dg.dungeon.Index>("D11001") }, new SkJsonNode(new JsonObject
        {
            ["shared_resource"] = new JsonObject { ["id"] = 5, ["expired_at"] = SkUtil.ToUnixTime(GameData.GetNow().AddMinutes(-since)) },
        }));
        request.Cancel(resetHospitalization: false);
        double now = SkUtil.ToUnixTime(GameData.GetNow()), until = UiaData.Instance.TakeLeaveHospitalUnixTime((dg.dungeon.Index)Key<dg.dungeon.Index>(fallenIn));
        Assert.Equal(minutes, until == 0 ? 0 : Math.Round((until - now) / 60));
    }

    /// <param name="ill">How many characters must stay in hospital. There is also one who may leave already.</param>
    [Theory]
    [InlineData(5, 1, 1)]
    [InlineData(5, 0, 2)]
    [InlineData(0, 0, 2)]
    public void One_item_for_all_brings_everybody_home(int ill, int answer, int left)
    {
        foreach (string friend in (string[])["polka", "sen", "rivet", "kaede", "nagi"]) Player.Receive(new(RewardSort.Character, friend, 1, 5));
        Player.Receive(new(RewardSort.Item, "DISCHARGE_ALL", 2));
        foreach (var (number, patient) in Player.Characters.Take(ill + 1).Index()) patient.HospitalUntil = number == 0 ? 1 : int.MaxValue;
        Data.UpdatePartyWarehouse(false);
        var home = HospitalLeave.OfferToAll().AsPromise();
        for (int i = 0; i < 100 && Scenes.FindComponent<CommonDialog>() == null; i++) Frames(1);
        Scenes.FindComponent<CommonDialog>()!.Close(answer);
        Frames(60);
        Assert.Equal((true, answer == 1, left), (home.IsResolved, home.Value, Data.GetDischargeAllCount()));
        Assert.Equal(answer == 1 ? 0 : ill, Player.Characters.Count(character => character.HospitalUntil != 0));
    }
    /// <summary>The first save fails. At the second attempt, the character has already left, and this must be saved.</summary>
    [Fact]
    public void Whoever_is_well_again_leaves_although_the_server_stumbles()
    {
        var patient = Player.Characters.First();
        patient.HospitalUntil = 1;
        Data.UpdatePartyWarehouse(false);
        WaitFor(Online.SaveGameDataJSONtoServer());
        bool stumbles = true;
        Requests.Running!.TestHook = place =>
        {
            if (!stumbles || place != "within" || patient.HospitalUntil != 0) return;
            stumbles = false;
            throw new RefusedException("INTERNAL_SERVER_ERROR");
        };
        Assert.StartsWith("done / ", Buy(Online.UpdateHospitalizationStatus));
        var unsaved = new NaReadGameDataJSONStringEx();
        unsaved.Exec();
        Assert.Empty(unsaved.Sections);
    }
}
