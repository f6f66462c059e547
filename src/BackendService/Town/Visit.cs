using System.Text.Json.Nodes;
using Quorlane.Rules;

namespace Quorlane.BackendService.Town;

/// <summary>A visit of a simulated player, who plays for a while. The resident sends the same requests as the game of a real player.</summary>
sealed class Visit(Session game, Resident resident, DateTime at)
{
    /// <summary>The name of the section in which a resident keeps notes.</summary>
    const string Diary = "base";
    /// <summary>The name of the entry in the notes that tells since when the resident plays, in Unix seconds.</summary>
    const string Since = "grows_since";
    /// <summary>
    /// The name of the entry in the notes that lists the IDs of all players who got a friend request from the resident. No player gets a second one.
    /// </summary>
    const string Asked = "asked";
    /// <summary>The name of the section with the data that other players see.</summary>
    public const string Shown = "public_data";

    /// <summary>The chance in percent that the resident sends a friend request during a visit.</summary>
    const int FindFriendChance = 40;
    /// <summary>The chance in percent that the resident borrows a friend's character during a visit.</summary>
    const int BorrowChance = 50;
    /// <summary>The chance in percent that the resident tries to rescue a party during a visit.</summary>
    const int RescueChance = 20;
    /// <summary>The chance in percent that the resident shows another profile text than the usual one after a visit.</summary>
    const int NewTextChance = 30;
    /// <summary>The resident sends friend requests only to players whose level differs from the resident's own by at most this number.</summary>
    const int MaxLevelDistance = 12;
    const int RowsOnPage = 30;

    static readonly Lazy<Level[]> levels = new(() => TableReader.Read<Level>("levels"));

    static readonly Lazy<ILookup<string, string>> notes = new(() => TableReader.Read<Note>("server/profile_notes").ToLookup(note => note.When, note => note.Text));

    readonly Random chance = resident.ChanceAt(at);
    readonly Rescues rescues = new(game, resident, at, resident.ChanceAt(at.AddTicks(1)));
    readonly SecretPlaces secretPlaces = new(game, resident, at, resident.ChanceAt(at.AddTicks(2)));

    long Time => new DateTimeOffset(at).ToUnixTimeSeconds();

    /// <summary>Simulates one visit, and saves the resident's data.</summary>
    public void Play()
    {
        int id = (int)game.Ask("CreatePlayer")["player_id"]!;
        var savedData = game.Ask("LoadPlayerData", new { names = new[] { Diary, Rescues.Call, Shown } })["player"]!;
        var diary = savedData[Diary]?.DeepClone().AsObject() ?? new JsonObject { [Asked] = new JsonArray() };
        diary[Since] ??= FindFirstDay(diary, savedData);
        int days = (int)((Time - (long)diary[Since]!) / TimeSpan.SecondsPerDay);
        int level = resident.LevelAfter(days);

        bool isRescued = ReadMessages();
        AnswerRequests();
        if (chance.Next(100) < FindFriendChance) LookForFriend(diary[Asked]!.AsArray(), level);
        if (chance.Next(100) < BorrowChance) BorrowCharacter();
        if (chance.Next(100) < RescueChance) rescues.RescuePlayer(choosesLongestAway: true);
        secretPlaces.Share(level);
        new GuildLife(game, resident, diary).CatchUp(at);
        var lastCall = isRescued ? null : savedData[Rescues.Call];
        var call = rescues.Fall(lastCall, level);
        bool isWaiting = (int?)call["state"] == Rescues.OpenState;
        string profileText = ChooseProfileText(isWaiting, isRescued);

        game.Ask("SavePlayerData", new
        {
            data = new JsonObject
            {
                [Shown] = resident.PublicData(id, profileText, days, at), [Rescues.Call] = call, [SecretPlaces.Wishes] = secretPlaces.Wish(), [Diary] = diary,
            },
            // The request could also receive presents, but a resident leaves them.
            inventoryIds = Array.Empty<long>(),
        });
        game.TryAsk("SetFriendsLimit", new { friendLimit = FriendsAt(level) });
    }

    /// <summary>
    /// Returns the time since when a resident plays, if the notes do not contain it yet. In an older version, beginners made faster progress, so the time is
    /// chosen so that the resident keeps the current level.
    /// </summary>
    long FindFirstDay(JsonObject diary, JsonNode savedData)
    {
        int presentLevel = (int?)savedData[Shown]?["home_level"] ?? 0;
        long dateForLevel = Time - resident.DaysTo(presentLevel) * TimeSpan.SecondsPerDay;
        long dateOfOlderVersion = (long?)diary["since"] ?? Time;
        return Math.Min(dateOfOlderVersion, dateForLevel);
    }

    /// <summary>Returns the text of the profile. At most visits, this is the text in the table of residents.</summary>
    string ChooseProfileText(bool isWaiting, bool isRescued)
    {
        if (chance.Next(100) >= NewTextChance) return resident.Profile;
        string occasion = isRescued ? "saved" : "day";
        if (isWaiting) occasion = "waits";
        string[] texts = [.. notes.Value[occasion]];
        return texts[chance.Next(texts.Length)];
    }

    /// <summary>Reads and deletes all messages, so that they do not pile up. The points in them are of no use to a resident.</summary>
    /// <returns>Whether another player has rescued the resident's party. The resident thanks the first player who reports the rescue.</returns>
    bool ReadMessages()
    {
        var messages = game.Ask("GetMessageQueues", new { criteria = new MessageCriteria(), ipp = RowsOnPage })["message_queues"]!.AsArray();
        var rescuer = messages.FirstOrDefault(message => (string?)message!["message"]!["kind"] == SkConst.IM_KIND_SUCCEED_RESCUING);
        if (rescuer != null) rescues.Thank((int)rescuer["from_player_id"]!);
        if (messages.Count > 0) game.Ask("DeleteMessageQueues", new { ids = messages.Select(message => (int)message!["id"]!) });
        return rescuer != null;
    }

    void AnswerRequests()
    {
        foreach (var request in game.Ask("GetReceivedRequests", new { page = 1, ipp = RowsOnPage })["friend_requests"]!.AsArray())
        {
            var sender = new { id = (int)request!["player"]!["id"]! };
            long sentAt = (long)request["created_at"]!;
            // Calculate the random number from the time of the request, so that the same request always gets the same answer.
            int decision = new Random((int)Crc32.Of($"{resident.Code} {sentAt}")).Next(100);
            // Ignore a request that was sent after the time of this visit. For some requests, the resident never answers.
            bool getsNoAnswer = decision < resident.Refuses / 2;
            if (sentAt > Time || getsNoAnswer) continue;
            bool isWelcome = decision >= resident.Refuses;
            bool wasAccepted = isWelcome && game.TryAsk("AcceptFriendRequest", sender) != null;
            if (!wasAccepted) game.Ask("RefuseFriendRequest", sender);
        }
    }

    /// <summary>Sends a friend request to a player of a similar level.</summary>
    /// <param name="askedPlayers">The IDs of all players that the resident has asked so far.</param>
    void LookForFriend(JsonArray askedPlayers, int level)
    {
        var askedIds = askedPlayers.Select(id => (int)id!).ToHashSet();
        var playersOfLevel = SearchPlayers(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: level - MaxLevelDistance, To: level + MaxLevelDistance));
        var newPlayer = playersOfLevel.FirstOrDefault(player => !(bool)player!["is_friend"]! && !askedIds.Contains((int)player["player_id"]!));
        if (newPlayer == null) return;
        int id = (int)newPlayer["player_id"]!;
        askedPlayers.Add(id);
        // If this player has already asked the resident, they become friends at once.
        game.TryAsk("SendFriendRequest", new { id, autoAcception = true });
    }

    /// <summary>Borrows the character of a random friend, and thanks its owner with points.</summary>
    void BorrowCharacter()
    {
        var friends = SearchPlayers(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, OnlyFriends: true));
        if (friends.Count == 0) return;
        // Borrowing needs no request of its own. Only the owner learns of it, by a message that brings thanks in the form of points.
        string thanks = new JsonObject
        {
            ["kind"] = SkConst.IM_KIND_GUEST_WORKER_POINT, ["str_val1"] = null,
            ["int_val1"] = Tuning.IntOf(dg.probability.Index.GUEST_WORKER_POINT), ["int_val2"] = 0, ["long_val1"] = 0,
        }.ToJsonString();
        int owner = (int)friends[chance.Next(friends.Count)]!["player_id"]!;
        game.Ask("SendMessageQueues", new { playerIds = new[] { owner }, message = thanks, label = SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt = "", serverDeleteFlag = false });
    }

    /// <summary>Returns up to five players who match the criteria, beginning with those who have played last.</summary>
    JsonArray SearchPlayers(PlayerSearchCriteria criteria) =>
        game.Ask("SearchForPlayer", new { criteria, names = Array.Empty<string>(), order = PlayerSearchOrder.UPDATED_DESC, page = 1, ipp = 5 })["players"]!.AsArray();

    static int FriendsAt(int level) => levels.Value[level - 1].FriendCount;

    sealed record Level(int FriendCount);
    sealed record Note(string When, string Text);
}
