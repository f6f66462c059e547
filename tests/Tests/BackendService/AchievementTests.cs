/*
 * Claims achievement keys one at a time, receives what each brings, and compares the balance after
 * reopening the service. The sum 1039 fits 20 + 20 + 999.
 */
namespace Quorlane.Tests;

/// <summary>Tests the rewards for achievements.</summary>
public sealed class AchievementTests : ServiceTest
{
    [Theory]
    [InlineData("1020", 20)]
    [InlineData("1020 1020", 20)]
    [InlineData("1020 2020 1999", 1039)]
    [InlineData("1000 -5 x", 0)]
    public void Each_key_brings_its_amount_once(string keys, int jewels)
    {
        foreach (string key in keys.Split(' '))
        {
            var reply = Service.Answer("ClaimAchievementPrizes", $$"""{"keys":["{{key}}"]}""");
            // A refused key has no prizes to read.
            if (!reply.IsGood) continue;
            var ids = System.Text.Json.Nodes.JsonNode.Parse(reply.Body)!["achievement_prizes"]![0]!["inventory_ids"]!;
            Ask("ReceiveVirtualCurrencyFromInventory", $$"""{"ids":{{ids.ToJsonString()}}}""");
            // Receiving the same ids again must add nothing, or 1020 would bring 40.
            Ask("ReceiveVirtualCurrencyFromInventory", $$"""{"ids":{{ids.ToJsonString()}}}""");
        }
        Reopen();
        // Without any balance entry the amount counts as 0.
        Assert.Equal(jewels, (int?)Ask("GetRemainingForCurrencyIds", """{"ids":[101]}""")["balances"]!.AsArray().FirstOrDefault()?["total"] ?? 0);
    }
}
