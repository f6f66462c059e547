using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>How long a party that fell stays in hospital.</summary>
public sealed class HospitalTests : GameDataTest
{
    /// <param name="waited">Minutes since the call for rescue was over; none when nobody called.</param>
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
        double now = SkUtil.ToUnixTime(GameData.GetNow()), until = UiaData.Instance.GetLeaveHospitalUnixTime((dg.dungeon.Index)Key<dg.dungeon.Index>(fallenIn));
        Assert.Equal(minutes, until == 0 ? 0 : Math.Round((until - now) / 60));
    }
}
