using System.Text.Json.Nodes;

namespace Quorlane.Tests;

/// <summary>Tests how accounts move from one profile to another. "ada" and "ben" play in their own profiles, and "cleo" has only opened the title.</summary>
public sealed class TakeOverTests : ServiceTest
{
    readonly Dictionary<int, string> names = [];

    public TakeOverTests()
    {
        foreach (string name in (string[])["ada", "ben"]) names[(int)As(name, "CreatePlayer")!["player_id"]!] = name;
    }

    int Ada => names.First(player => player.Value == "ada").Key;

    /// <summary>Sends a request as the game of the given profile. Returns null if the service refuses it.</summary>
    JsonNode? As(string profile, string request, object? arguments = null) =>
        Answer(request, System.Text.Json.JsonSerializer.Serialize(arguments ?? new { }), profile) is { IsGood: true } reply ? JsonNode.Parse(reply.Body) : null;

    string Error(string profile, string request, object? arguments = null) =>
        (string?)JsonNode.Parse(Answer(request, System.Text.Json.JsonSerializer.Serialize(arguments ?? new { }), profile).Body)!["error_code"] ?? "";

    /// <summary>Returns who plays in a profile: a name, "nobody", or "gone" if the account has moved to another profile.</summary>
    string PlayerOf(string profile)
    {
        var status = As(profile, "GetPlayerStatus")!;
        return (int)status["is_created"]! switch { 0 => "nobody", 2 => "gone", _ => names[(int)status["player_id"]!] };
    }

    string Play(string line)
    {
        string[] words = line.Split(' ');
        return Error(words[0], words[1] switch
        {
            "leaves" => "LinkWithFacebook", "insists" => "LinkWithFacebook", "fetches" => "UnlinkFacebook", "takes" => "CreatePlayerFromFacebook", _ => "CreatePlayerFromLine",
        }, new { isOverwritable = words[1] == "insists" });
    }

    [Theory]
    [InlineData("ada leaves, cleo takes", "", "gone ben ada")]
    [InlineData("ada leaves, ben takes", "", "gone ada nobody")]
    [InlineData("ada leaves, ben takes, ada takes", "", "ada gone nobody")]
    [InlineData("ada leaves, ada takes", "", "ada ben nobody")]
    [InlineData("cleo takes", "GAME_NOT_FACEBOOK_LINKAGE", "ada ben nobody")]
    [InlineData("ada leaves, cleo asks-elsewhere", "GAME_NOT_LINE_LINKAGE", "ada ben nobody")]
    [InlineData("ada leaves, ada fetches, cleo takes", "GAME_NOT_FACEBOOK_LINKAGE", "ada ben nobody")]
    [InlineData("ada leaves, ben fetches, cleo takes", "", "gone ben ada")]
    [InlineData("ada leaves, ben leaves, cleo takes", "FACEBOOK_USER_ID_ALREADY_EXISTS", "gone ben ada")]
    [InlineData("ada leaves, ben insists, cleo takes", "", "ada gone ben")]
    [InlineData("cleo leaves", "PLAYER_NOT_FOUND", "ada ben nobody")]
    [InlineData("ada leaves, cleo takes, ada leaves", "PLAYER_HAS_MOVED", "gone ben ada")]
    public void A_place_holds_one_account(string story, string errors, string players)
    {
        Assert.Equal(errors, string.Concat(story.Split(", ").Select(Play)));
        Assert.Equal(players, string.Join(' ', new[] { "ada", "ben", "cleo" }.Select(PlayerOf)));
    }

    /// <summary>Enters several passphrases one after another. "*" stands for the right one, and "?" for a wrong letter.</summary>
    [Theory]
    [InlineData("*", 0, "", true)]
    [InlineData(" * ", 6, "", true)]
    [InlineData("*, *", 0, " INVALID_PASSPHRASE", true)]
    [InlineData("*?", 0, "INVALID_PASSPHRASE", false)]
    [InlineData(", ?, x, y, *", 0, "INVALID_PASSPHRASE INVALID_PASSPHRASE INVALID_PASSPHRASE INVALID_PASSPHRASE ", true)]
    [InlineData("1, 2, 3, 4, 5, *", 0, "INVALID_PASSPHRASE INVALID_PASSPHRASE INVALID_PASSPHRASE INVALID_PASSPHRASE INVALID_PASSPHRASE TRANSFER_LIMIT_EXCEEDED", false)]
    [InlineData("*", 8, "EXPIRED_PASSPHRASE", false)]
    public void Words_open_once_and_stop_those_who_guess(string tries, int days, string errors, bool hasCome)
    {
        string phrase = (string)As("ada", "GetPassphrase")!["passphrase"]!;
        Now = Now.AddDays(days);
        Assert.Equal(errors, string.Join(' ', tries.Split(", ").Select(words => Try(words.Replace("*", phrase.ToLowerInvariant()).Replace('?', 'Q')))));
        Assert.Equal(hasCome ? "gone ada" : "ada nobody", $"{PlayerOf("ada")} {PlayerOf("cleo")}");
        // The database must not contain the passphrase. Another person could read it there and take the account.
        Assert.DoesNotContain(phrase, AllRows());
        Assert.DoesNotContain(phrase.Replace("-", ""), AllRows());
    }

    [Fact]
    public void New_words_replace_the_old_ones()
    {
        string phrase = (string)As("ada", "GetPassphrase")!["passphrase"]!;
        string newer = (string)As("ada", "GetPassphrase")!["passphrase"]!;
        Assert.Equal(("INVALID_PASSPHRASE", ""), (Try(phrase), Try(newer)));
    }

    string Try(string passphrase) => Error("cleo", "CreatePlayerFromPassphraseWithPlayerId", new { originalPlayerId = Ada, passphrase });
}
