/*
 * Takes a UiaPlayer through the cycle of saving and loading. ToKeyValueDict gives the sections
 * that differ from what was last uploaded, AtServer turns them into a server's answer, and
 * SetPlayer reads that into a fresh player. MarkUploaded then tells the player which content has
 * arrived. The tests also cover answers with another version, with damaged sections and with
 * missing ones.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.PlayerData;

namespace Quorlane.Tests;

/// <summary>Tests the player's record, and which parts of it are sent to the server.</summary>
public sealed class PlayerRecordTests : GameDataTest
{
    /// <summary>Returns the record in the form in which the server would send it back.</summary>
    static JsonObject AtServer(UiaPlayer player) => new(player.ToKeyValueDict().Select(section => KeyValuePair.Create(section.Key, (JsonNode?)section.Value.DeepClone())));

    static UiaPlayer Load(JsonObject saved)
    {
        // Writing the record as text and parsing it again gives the player nodes that it does not
        // share with the caller.
        var player = new UiaPlayer();
        player.SetPlayer(new(JsonNode.Parse(saved.ToJsonString())));
        return player;
    }

    [Fact]
    public void Only_what_has_changed_is_saved()
    {
        var player = new UiaPlayer();
        player.Begin(30);
        var saved = AtServer(player);
        Assert.Equal("5", (string?)saved["player_main"]!["data_version"]);

        var loaded = Load(saved);
        Assert.True(loaded.IsRegisterd);
        Assert.Equal(30, loaded.Stamina.Max);
        Assert.Empty(loaded.ToKeyValueDict());

        loaded.PlayerItemBag.SetName(1, "one");
        var sent = loaded.ToKeyValueDict();
        Assert.Equal("""{"1":"one"}""", sent["player_item_bag"].ToJsonString());
        loaded.PlayerItemBag.SetName(1, "two");
        loaded.MarkUploaded(sent);
        // The name became "two" after "one" had been collected for sending. MarkUploaded must
        // therefore count just the sent content as saved, or the later change would be lost.
        Assert.Equal("""{"1":"two"}""", Assert.Single(loaded.ToKeyValueDict()).Value.ToJsonString());
    }

    [Theory]
    [InlineData(null, UiaPlayer.PlayerDataStatus.EMPTY)]
    [InlineData("4", UiaPlayer.PlayerDataStatus.UNKNOWN)]
    [InlineData("5.0", UiaPlayer.PlayerDataStatus.UNKNOWN)]
    [InlineData("5", UiaPlayer.PlayerDataStatus.REGISTERD)]
    public void Data_of_another_version_is_not_read(string? version, UiaPlayer.PlayerDataStatus status)
    {
        // The version is compared as text, so "5.0" is not "5". Without any version the record
        // counts as empty, not as unknown.
        var player = Load(new() { ["player_main"] = new JsonObject { ["data_version"] = version }, ["player_item_bag"] = new JsonObject { ["0"] = "one" } });
        Assert.Equal((status, status == UiaPlayer.PlayerDataStatus.REGISTERD), (player.DataStatus, player.PlayerItemBag.GetName(0) == "one"));
    }

    [Theory]
    [InlineData("player_item_bag", "5")]
    [InlineData("player_main", """{"stamina":{"max":"many"},"data_version":"5"}""")]
    [InlineData("player_main", "{}")]
    public void What_does_not_fit_is_not_taken(string name, string damaged)
    {
        var saved = AtServer(new());
        saved[name] = JsonNode.Parse(damaged);
        saved["moneystorage"] = new JsonObject();
        var player = new UiaPlayer();
        // A section of the wrong kind makes the whole load fail. The status must then be UNKNOWN,
        // so that the player does not pass for a registered one.
        Assert.Throws<JsonException>(() => player.SetPlayer(new(saved)));
        Assert.Equal(UiaPlayer.PlayerDataStatus.UNKNOWN, player.DataStatus);
    }

    [Fact]
    public void What_is_missing_is_as_new_and_goes_with_the_next_save()
    {
        var saved = AtServer(new());
        saved.Remove("player_item_bag");
        // The missing section keeps its fresh content, which the server does not have yet, so it
        // alone is reported as changed.
        Assert.Equal("player_item_bag", Assert.Single(Load(saved).ToKeyValueDict()).Key);
    }
}
