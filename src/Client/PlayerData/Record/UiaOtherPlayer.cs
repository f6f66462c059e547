using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>Another player, with the data that players show each other. Also used for helpers that the game creates itself.</summary>
public sealed class UiaOtherPlayer : UiaSearchPlayerBase
{
    /// <summary>The kind of character that is shown if this game cannot read the player's own character.</summary>
    const dg.creature.Index Substitute = (dg.creature.Index)Const.CreatureIndex.PRIEST_04_01;
    const int SubstituteLevel = 10;

    /// <summary>Reads another player from a reply of the server.</summary>
    /// <param name="r">The player's row in a reply of the server.</param>
    public UiaOtherPlayer(SkJsonNode r) : base(r)
    {
        try
        {
            var data = r["player_data"];
            PublicData = Read<UiaPlayer.CPublicData>(data, "public_data");
            if (PublicData.Name == "") return;
            FriendDungeon = Read<UiaPlayer.CFriendDungeon>(data, "friend_dungeon");
            RescueRequest = Read<UiaPlayer.CRescueRequest>(data, "rescue_request");
            PartyStatus = ReadCharacter();
            IsValid = true;
        }
        // Leave IsValid false, so that one player with damaged data does not prevent a whole list from loading.
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.PrintError($"Player {PlayerId} cannot be shown: {damage.Message}");
        }
    }

    /// <summary>Creates a player from data that the game already has, without asking the server.</summary>
    public static UiaOtherPlayer Of(int playerId, DateTime updatedAt, UiaPlayer.CPublicData data) => new(new SkJsonNode(new JsonObject
    {
        ["player_id"] = playerId, ["updated_at"] = SkUtil.ToUnixTime(updatedAt), ["player_data"] = new JsonObject { ["public_data"] = SkJson.Write(data) },
    }));

    public enum EFriendStatus
    {
        NONE,
        /// <summary>The local player has sent this player a friend request.</summary>
        SENT,
        /// <summary>This player has sent the local player a friend request.</summary>
        RECEIVED,
        FRIEND,
    }

    public enum EGuildStatus { NONE, SENT, GUILD_MEMBER }

    /// <summary>The character that the player shows and lends to others.</summary>
    public PartyStatus PartyStatus { get; } = new();
    public UiaPlayer.CPublicData PublicData { get; } = new();
    public UiaPlayer.CFriendDungeon FriendDungeon { get; } = new();
    public UiaPlayer.CRescueRequest RescueRequest { get; } = new();

    /// <summary>Whether the player has a name and readable data. Lists leave out all other players.</summary>
    public bool IsValid { get; }

    /// <summary>Greater than 0 for a friend who is protected from being removed by mistake.</summary>
    public int Favorite { get; set; }
    public EFriendStatus FriendStatus { get; set; }
    public DateTime FriendDate { get; set; } = SkUtil.GetDateTimeLongAgo();
    public bool IsSameGuild { get; set; }
    /// <summary>Whether this player has asked to join the guild of the local player.</summary>
    public bool IsGuildReceived { get; set; }

    /// <summary>Whether the character belongs to no real player.</summary>
    public bool IsNPC { get; set; }
    /// <summary>Whether the character is a guest that the game provides for certain dungeons.</summary>
    public bool IsAdministerNPC { get; set; }
    public int AdministerNPCPriority { get; set; }
    /// <summary>How many times a day the guest can help.</summary>
    public int AdministerNPCCountDayLimit { get; set; }

    /// <summary>Whether the friend is protected from being removed by mistake.</summary>
    public bool IsLocked => Favorite > 0;
    public bool IsFriend => FriendStatus == EFriendStatus.FRIEND;
    public bool IsFriendSendable => FriendStatus == EFriendStatus.NONE && !UiaData.Instance.Player.Friend.IsFull;

    /// <summary>The player's relation to the local player, one of <see cref="KorvoConst.ForeignerMode"/>.</summary>
    public byte ForeignerMode
    {
        get
        {
            if (IsSameGuild) return (byte)(IsFriend ? KorvoConst.ForeignerMode.GuildFriend : KorvoConst.ForeignerMode.Guild);
            return (byte)(IsFriend ? KorvoConst.ForeignerMode.Friend : KorvoConst.ForeignerMode.Stranger);
        }
    }

    /// <summary>Whether the data is valid, and no value of the character is so high that the other player must have cheated.</summary>
    public bool IsCharacterParameterValid => IsValid && new[]
    {
        PartyStatus.GetMaxHp(), PartyStatus.GetAllPhysicalAttack(), PartyStatus.GetAllPhysicalDefence(), PartyStatus.GetAllSkillAttack(),
        PartyStatus.GetAllSkillDefence(), PartyStatus.GetAllSpeed(), PartyStatus.GetAllLuck(),
    }.All(value => value <= SkConst.CHARACTER_PARAMETER_LIMIT);

    public void SetMatchDungeon(dg.dungeon.DataInfo dataInfo) => PartyStatus.SetMatchDungeon(dataInfo.TerrainIndex);
    public void UpdateMatchItem() => PartyStatus.UpdateMatchItem();
    public void UpdateUserName() => PartyStatus.UserName = PublicData.Name;

    public bool CanUseAdministerNPC() => IsAdministerNPC && UsesToday < AdministerNPCCountDayLimit;

    /// <summary>Increases the number of times that the guest has helped today.</summary>
    public void AdministerNPCCountDayIncrement()
    {
        int newCount = Math.Min(UsesToday + 1, AdministerNPCCountDayLimit);
        // The guest has just helped, so the count is at least 1.
        newCount = Math.Max(1, newCount);
        GameData.Instance.WriteAdministerGuestState(new() { xid = PlayerId, value = newCount, time = (int)SkUtil.ToUnixTime(GameData.GetNow()) });
    }

    int UsesToday
    {
        get
        {
            var lastUse = GameData.Instance.ReadAdministerGuestState(PlayerId);
            bool isOfToday = SkUtil.IsSameDay(SkUtil.GetDateTime(lastUse.time), GameData.GetNow());
            return isOfToday ? lastUse.value : 0;
        }
    }

    static T Read<T>(SkJsonNode data, string section) where T : new() => data.Contains(section) ? data[section].As<T>() : new();

    PartyStatus ReadCharacter()
    {
        try { return Convert(PublicData.GetNativeJson()); }
        catch (InvalidOperationException)
        {
            // The game core cannot read the character, so show a substitute.
            var substitute = SkUtil.CreateNpcJson(PlayerId, PublicData.Name, PublicData.HomeLevel, Substitute, SubstituteLevel);
            PublicData.SetNativeJson(substitute["player_data"]["public_data"]["data"].Serialize());
            return Convert(PublicData.GetNativeJson());
        }

        // Despite its name, WritePrivateRoomFromPcJSON saves nothing. It only converts the JSON text to a character.
        static PartyStatus Convert(string json) => GameData.Instance.WritePrivateRoomFromPcJSON(json);
    }
}
