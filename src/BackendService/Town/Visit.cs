using System.Text.Json.Nodes;
using Quorlane.Rules;

namespace Quorlane.BackendService.Town;

/// <summary>A visit of a simulated player, who plays for a while. He sends the same requests as the game of a real player.</summary>
sealed class Visit(Session session, Resident resident, DateTime visitTime)
{
    /// <summary>The section of the saved player data that contains the simulated player's diary: notes that only the simulation needs.</summary>
    const string DiarySection = "base";
    /// <summary>The key in the diary for the time when this simulated player began to play, in Unix seconds.</summary>
    const string StartTimeKey = "grows_since";
    /// <summary>The key in the diary for the IDs of all players who got a friend request. No player gets a second one.</summary>
    const string AskedPlayersKey = "asked";
    /// <summary>The section of the saved player data that other players see, such as the name and the level.</summary>
    public const string PublicSection = "public_data";

    /// <summary>The chance in percent that the simulated player sends a friend request each time he plays.</summary>
    const int FindFriendChance = 40;
    /// <summary>The chance in percent that the simulated player gives a friend the points for lending a character each time he plays.</summary>
    const int BorrowChance = 50;
    /// <summary>The chance in percent that the simulated player tries to rescue a party each time he plays.</summary>
    const int RescueChance = 20;
    /// <summary>The chance in percent that the simulated player shows another profile text than the usual one after a visit.</summary>
    const int NewTextChance = 30;
    /// <summary>The simulated player sends friend requests only to players whose level differs from his own by at most this number.</summary>
    const int MaxLevelDistance = 12;
    const int RowsOnPage = 30;

    static readonly Lazy<Level[]> levels = new(() => TableReader.Read<Level>("levels"));

    static readonly Lazy<ILookup<string, string>> notes = new(() => TableReader.Read<Note>("server/profile_notes").ToLookup(note => note.When, note => note.Text));

    readonly Random dice = resident.RandomAt(visitTime);
    readonly Rescues rescues = new(session, resident, visitTime, resident.RandomAt(visitTime.AddTicks(1)));
    readonly SecretPlaces secretPlaces = new(session, resident, visitTime, resident.RandomAt(visitTime.AddTicks(2)));

    long VisitTimeInSeconds => new DateTimeOffset(visitTime).ToUnixTimeSeconds();

    /// <summary>Simulates one visit, and saves the simulated player's data.</summary>
    public void Play()
    {
        // "CreatePlayer" only creates a player at the first visit. Later, it returns the same player again.
        int id = (int)session.Ask("CreatePlayer")["player_id"]!;
        var savedData = session.Ask("LoadPlayerData", new { names = new[] { DiarySection, Rescues.CallSection, PublicSection } })["player"]!;
        var diary = ReadDiary(savedData);
        int daysPlayed = (int)((VisitTimeInSeconds - (long)diary[StartTimeKey]!) / TimeSpan.SecondsPerDay);
        int level = resident.LevelAfter(daysPlayed);

        bool isRescued = ReadMessagesAndThankRescuer();
        MeetOtherPlayers(diary, level);
        var lastCallForHelp = isRescued ? null : savedData[Rescues.CallSection];
        var callForHelp = rescues.UpdateCall(lastCallForHelp, level);
        bool isWaiting = (int?)callForHelp["state"] == Rescues.OpenState;
        string profileText = ChooseProfileText(isWaiting, isRescued);

        Save(new JsonObject
        {
            [PublicSection] = resident.PublicData(id, profileText, daysPlayed, visitTime),
            [Rescues.CallSection] = callForHelp,
            [SecretPlaces.WantedSection] = secretPlaces.ListWantedPlaces(),
            [DiarySection] = diary,
        });
        session.TryAsk("SetFriendsLimit", new { friendLimit = FriendsAt(level) });
    }

    /// <summary>Returns the notes about this simulated player, which are saved from visit to visit.</summary>
    JsonObject ReadDiary(JsonNode savedData)
    {
        var diary = savedData[DiarySection]?.DeepClone().AsObject() ?? new JsonObject { [AskedPlayersKey] = new JsonArray() };
        diary[StartTimeKey] ??= FindStartTime(diary, savedData);
        return diary;
    }

    void MeetOtherPlayers(JsonObject diary, int level)
    {
        AnswerRequests();
        if (dice.Next(100) < FindFriendChance) LookForFriend(diary[AskedPlayersKey]!.AsArray(), level);
        if (dice.Next(100) < BorrowChance) RewardFriendForCharacter();
        if (dice.Next(100) < RescueChance) rescues.RescuePlayer(onlyActivePlayers: false);
        secretPlaces.MaybeDiscoverAndShare(level);
        new GuildLife(session, resident, diary).CatchUp(visitTime);
    }

    void Save(JsonObject newData)
    {
        long[] presentsTakenFromBox = [];
        session.Ask("SavePlayerData", new { data = newData, inventoryIds = presentsTakenFromBox });
    }

    /// <summary>Returns the time of the first visit, in Unix seconds. For data of an older version, estimates it from the level.</summary>
    long FindStartTime(JsonObject diary, JsonNode savedData)
    {
        int presentLevel = (int?)savedData[PublicSection]?["home_level"] ?? 0;
        long dateForLevel = VisitTimeInSeconds - resident.DaysTo(presentLevel) * TimeSpan.SecondsPerDay;
        long dateOfOlderVersion = (long?)diary["since"] ?? VisitTimeInSeconds;
        return Math.Min(dateOfOlderVersion, dateForLevel);
    }

    /// <summary>Returns the text of the profile. Usually, this is the simulated player's own text from residents.tsv.</summary>
    string ChooseProfileText(bool isWaiting, bool isRescued)
    {
        if (dice.Next(100) >= NewTextChance) return resident.Profile;
        string occasion = isRescued ? "saved" : "day";
        if (isWaiting) occasion = "waits";
        string[] texts = [.. notes.Value[occasion]];
        return texts[dice.Next(texts.Length)];
    }

    /// <summary>Reads and deletes the simulated player's messages, and thanks the first rescuer.</summary>
    /// <returns>Whether another player has rescued the simulated player's party.</returns>
    bool ReadMessagesAndThankRescuer()
    {
        var messages = session.Ask("GetMessageQueues", new { criteria = new MessageCriteria(), ipp = RowsOnPage })["message_queues"]!.AsArray();
        var rescuer = messages.FirstOrDefault(message => (string?)message!["message"]!["kind"] == SkConst.IM_KIND_SUCCEED_RESCUING);
        if (rescuer != null) rescues.Thank((int)rescuer["from_player_id"]!);
        if (messages.Count > 0) session.Ask("DeleteMessageQueues", new { ids = messages.Select(message => (int)message!["id"]!) });
        return rescuer != null;
    }

    void AnswerRequests()
    {
        var requests = session.Ask("GetReceivedRequests", new { page = 1, ipp = RowsOnPage })["friend_requests"]!.AsArray();
        foreach (var request in requests) AnswerRequest(request!);
    }

    void AnswerRequest(JsonNode request)
    {
        var sender = new { id = (int)request["player"]!["id"]! };
        long sentAt = (long)request["created_at"]!;
        bool isFromAfterVisit = sentAt > VisitTimeInSeconds;
        if (isFromAfterVisit) return;
        // Calculate the random number from the time of the request, so that the same request always gets the same answer.
        int decision = new Random((int)Crc32.Of($"{resident.Code} {sentAt}")).Next(100);
        int refusalPercent = resident.Refuses;
        bool getsNoAnswer = decision < refusalPercent / 2;
        if (getsNoAnswer) return;
        bool isWelcome = decision >= refusalPercent;
        bool wasAccepted = isWelcome && session.TryAsk("AcceptFriendRequest", sender) != null;
        if (!wasAccepted) session.Ask("RefuseFriendRequest", sender);
    }

    /// <summary>Sends a friend request to a player of a similar level.</summary>
    /// <param name="askedPlayers">The IDs of all players who already got a request.</param>
    void LookForFriend(JsonArray askedPlayers, int level)
    {
        var askedIds = askedPlayers.Select(id => (int)id!).ToHashSet();
        var playersOfLevel = SearchPlayers(new(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, From: level - MaxLevelDistance, To: level + MaxLevelDistance));
        var newPlayer = playersOfLevel.FirstOrDefault(player => !(bool)player!["is_friend"]! && !askedIds.Contains((int)player["player_id"]!));
        if (newPlayer == null) return;
        int id = (int)newPlayer["player_id"]!;
        askedPlayers.Add(id);
        // "autoAcception" makes both players friends immediately if the other player has already sent a request himself.
        session.TryAsk("SendFriendRequest", new { id, autoAcception = true });
    }

    /// <summary>Gives a random friend the points for lending a character. The simulated player does not really use this character.</summary>
    void RewardFriendForCharacter()
    {
        var friendsOfAnyLevel = new PlayerSearchCriteria(SkConst.SEARCH_KEY_PUBLIC_DATA_HOME_LEVEL, OnlyFriends: true);
        var friends = SearchPlayers(friendsOfAnyLevel);
        if (friends.Count == 0) return;
        int friend = (int)friends[dice.Next(friends.Count)]!["player_id"]!;
        int pointsForLending = Tuning.IntOf(dg.probability.Index.GUEST_WORKER_POINT);
        SendPoints(friend, pointsForLending);
    }

    /// <summary>Sends a player a message that gives him points for lending a character.</summary>
    void SendPoints(int player, int points)
    {
        // The message contains the points in int_val1. Its other values are not needed.
        string message = new JsonObject
        {
            ["kind"] = SkConst.IM_KIND_GUEST_WORKER_POINT, ["str_val1"] = null, ["int_val1"] = points, ["int_val2"] = 0, ["long_val1"] = 0,
        }.ToJsonString();
        session.Ask("SendMessageQueues", new
        {
            playerIds = new[] { player }, message, label = SkConst.MQ_LABEL_INTERNAL_MESSAGE, expiredAt = "", serverDeleteFlag = false,
        });
    }

    /// <summary>Returns up to five players who match the criteria, beginning with those who have played last.</summary>
    JsonArray SearchPlayers(PlayerSearchCriteria criteria)
    {
        var request = new { criteria, names = Array.Empty<string>(), order = PlayerSearchOrder.UPDATED_DESC, page = 1, ipp = 5 };
        return session.Ask("SearchForPlayer", request)["players"]!.AsArray();
    }

    static int FriendsAt(int level) => levels.Value[level - 1].FriendCount;

    sealed record Level(int FriendCount);
    sealed record Note(string When, string Text);
}
