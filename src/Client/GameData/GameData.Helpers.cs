using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Helpers: characters that other players lend, and guests, which the game itself provides.
public sealed partial class GameData
{
    /// <summary>Returns one of the player's characters as a JSON text. Id 0 means the character that he lends to other players.</summary>
    public string ReadFriendSpecialPartyWarehouseToJSON(int xid) =>
        ReadJSON(MsgJSON.ReadTransferSukettoToPcJSON, callSite: 166, "EdiAPI.ReadFriendSpecialPartyWarehouseFromJSON", xid);

    /// <summary>Returns a newly made character as a JSON text.</summary>
    /// <param name="equipment">What the character wears, at most three items.</param>
    public string CreateTemporaryPartyToPcJSON(KorvoCreatePartyParameter character, KorvoCreateItemParameter[] equipment)
    {
        object[] parts = [character, .. Enumerable.Range(0, Const.GameData.ItemEquipMax).Select(slot => equipment.ElementAtOrDefault(slot) ?? new())];
        return ReadJSON(MsgJSON.CreateTemporaryPartyToPcJSON, callSite: 3008, "EdiAPI.CreateTemporaryPartyToPcJSON", load: parts);
    }

    /// <summary>Adds a helper to a party for its next run.</summary>
    public void WriteSukettoFromPcJSON(string json, int unitIndex) =>
        Check(Send(MsgJSON.WriteSukettoFromPcJSON, callSite: 167, json, unitIndex), "WriteSukettoFromPcJSON");

    /// <summary>Tells the game core which player the helper belongs to.</summary>
    /// <param name="foreignerMode">The player's relation to the helper's owner, one of <see cref="ForeignerMode"/>.</param>
    public void WriteFriendUserName(string friendName, int id0, int id1, byte foreignerMode, int guildLevel)
    {
        var owner = new KorvoSukettoUserNameAndIdParameter { id0 = id0, id1 = id1, foreignerMode = foreignerMode, guildLevel = guildLevel };
        SkUtil.SetKorvoCharArray([.. friendName.Take(owner.name.Length - 1)], owner.name);
        // The callSite only tells the game core which code has sent the message.
        Check(Send(MsgV8.WriteSukettoUserNameAndId, callSite: 168, owner), "EdiAPI.WriteFriendUserName");
    }

    /// <summary>Sends another player's character to the game core as a JSON text, and returns this character.</summary>
    public PartyStatus WritePrivateRoomFromPcJSON(string json)
    {
        // The callSite only tells the game core which code has sent the message.
        Check(Send(MsgJSON.WritePrivateRoomFromPcJSON, callSite: 168, json),
            "EdiAPI.ConvertFriendSpecialJSONToPartyWarehouse:KorvoConst.MsgV8.WritePrivateRoomFromPcJSON");
        return ReadPrivateRoom2();
    }

    /// <summary>Returns the character of another player that was last sent to the game core with <see cref="WritePrivateRoomFromPcJSON"/>.</summary>
    public PartyStatus ReadPrivateRoom2()
    {
        // The "private room" of the game core holds the last character of another player that was sent to it.
        var character = new KorvoCreatureAttrParameterOnGround();
        var items = ABS_UTIL.NewArray<KorvoItemSelectMarker>(Const.GameData.ItemEquipMax);
        // The game core fills these records with the character and its equipment. The callSite only tells it which code asks.
        Send(MsgV8.ReadPrivateRoom2, callSite: 169, new object[] { character, items[0], items[1], items[2] });
        var status = new PartyStatus();
        status.ReadBaseParameterGuest(character, items);
        return status;
    }

    // These methods return and choose the character that the player lends to others.
    public int ReadTransferSuketto() => Send(MsgJSON.ReadTransferSukettoXID, callSite: 19802);
    public int WriteTransferSuketto(int xid) => Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteTransferSukettoXID, new(19803), xid);

    /// <summary>Returns when a guest last helped, and how often it helped on that day.</summary>
    public KorvoAdministerGuestState ReadAdministerGuestState(int xid) => Read<KorvoAdministerGuestState>(MsgV8.ReadAdministerGuestState, callSite: 82915, xid);
    public void WriteAdministerGuestState(KorvoAdministerGuestState obj) => Send(MsgV8.WriteAdministerGuestState, callSite: 82916, obj);

    /// <summary>Returns the guests that can help in a dungeon, the most important first.</summary>
    /// <param name="RightLevel">The level that fits the dungeon. Guests can be a few levels below or above it.</param>
    public List<UiaOtherPlayer> GetAdministerGuestList(dg.dungeon.Index dungeonIndex, int RightLevel)
    {
        // Show guests like other players' characters if they only fill up a list of helpers. The caller then passes this constant as the dungeon.
        bool actsAsPlayer = (int)dungeonIndex == SkConst.FILLING_NPC_GUEST_DUNGEON_ID;
        var guests = ReadAdministerGuest(dungeonIndex, RightLevel).Select(guest => ConvertGuestToPlayer(guest, actsAsPlayer)).OfType<UiaOtherPlayer>();
        return [.. guests.Where(guest => actsAsPlayer || guest.CanUseAdministerNPC()).OrderBy(guest => guest.AdministerNPCPriority)];
    }

    KorvoAdministerGuestResult[] ReadAdministerGuest(dg.dungeon.Index dungeonIndex, int suitableLevel)
    {
        try
        {
            int lowestLevel = Math.Max(1, suitableLevel - SkProbability.GUEST_LIST_LOWER_LEVEL_RANGE);
            // The game core returns guests below this level.
            int endLevel = suitableLevel + SkProbability.GUEST_LIST_UPPER_LEVEL_RANGE + 1;
            // The callSite only tells the game core which code has sent the message.
            return ReadList<KorvoAdministerGuestResult>(MsgV8.ReadAdministerGuest, callSite: 82914, Const.GameData.AdministerGuestMax,
                (int)dungeonIndex, lowestLevel, endLevel);
        }
        catch (Exception error)
        {
            DebugSystem.PrintError($"There are no guests: {error.Message}");
            return [];
        }
    }

    /// <summary>Converts a guest to the form in which lists show players. Returns null if the guest's data is damaged.</summary>
    /// <param name="actsAsPlayer">Whether lists show the guest as the character of another player. Such a guest can help any number of times a day.</param>
    static UiaOtherPlayer? ConvertGuestToPlayer(KorvoAdministerGuestResult guest, bool actsAsPlayer)
    {
        const int MinutesSinceLastPlay = 5;
        try
        {
            return new(new SkJsonNode(PlayerRowOf(guest)))
            {
                IsNPC = true,
                // Lists show when a player was last active, so invent a time for the guest.
                UpdatedAt = GetNow().AddMinutes(-MinutesSinceLastPlay),
                AdministerNPCPriority = guest.priority,
                // An "administer NPC" is shown as a guest, and can only help a few times a day.
                IsAdministerNPC = !actsAsPlayer,
                AdministerNPCCountDayLimit = actsAsPlayer ? 0 : guest.countDay,
            };
        }
        catch (Exception error) when (error is System.Text.Json.JsonException or InvalidOperationException)
        {
            DebugSystem.PrintError($"Guest {guest.xid} cannot be shown: {error.Message}");
            return null;
        }
    }

    /// <summary>Describes a guest in the format in which the server sends players.</summary>
    static JsonObject PlayerRowOf(KorvoAdministerGuestResult guest)
    {
        var publicData = new JsonObject
        {
            // Despite its name, messageId is the id of the text with the guest's name.
            ["name"] = TextOf(guest.messageId),
            ["profile_text"] = TextOf(guest.explaId),
            ["home_level"] = 1,
            // The guest's character is already stored as JSON.
            ["data"] = JsonNode.Parse(KorvoCharToString(guest.json)),
        };
        return new()
        {
            ["player_id"] = guest.xid,
            // The format demands a value, but it has no meaning for guests.
            ["value"] = "",
            ["is_friend"] = false,
            ["player_data"] = new JsonObject { ["public_data"] = publicData },
        };

        static string TextOf(uint id) => new XString.ID((MESSAGE_MD_DATABASE_ADMINISTER_GUEST_STRING)id).GetString();
    }
}
