using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>Another player, with what they show of themselves. Helpers that the game makes up look the same.</summary>
public sealed class UiaOtherPlayer : UiaSearchPlayerBase
{
    /// <summary>Stands in for a character that this game cannot read.</summary>
    const dg.creature.Index Substitute = (dg.creature.Index)Const.CreatureIndex.PRIEST_04_01;
    const int SubstituteLevel = 10;

    /// <param name="r">The row that the server sends for a player.</param>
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
        // One of them must not spoil a whole list.
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            DebugSystem.PrintError($"Player {PlayerId} cannot be shown: {damage.Message}");
        }
    }

    /// <summary>From what the game knows already.</summary>
    public static UiaOtherPlayer Of(int playerId, DateTime updatedAt, UiaPlayer.CPublicData data) => new(new SkJsonNode(new JsonObject
    {
        ["player_id"] = playerId, ["updated_at"] = SkUtil.ToUnixTime(updatedAt), ["player_data"] = new JsonObject { ["public_data"] = SkJson.Write(data) },
    }));

    public enum EFriendStatus
    {
        NONE,
        /// <summary>The player has asked.</summary>
        SENT,
        /// <summary>The other has asked.</summary>
        RECEIVED,
        FRIEND,
    }

    public enum EGuildStatus { NONE, SENT, GUILD_MEMBER }

    /// <summary>The character that represents the player.</summary>
    public PartyStatus PartyStatus { get; } = new();
    public UiaPlayer.CPublicData PublicData { get; } = new();
    public UiaPlayer.CFriendDungeon FriendDungeon { get; } = new();
    public UiaPlayer.CRescueRequest RescueRequest { get; } = new();

    /// <summary>False for players who have no name yet. Lists leave them out.</summary>
    public bool IsValid { get; }

    // What they are to the player.
    public int Favorite { get; set; }
    public EFriendStatus FriendStatus { get; set; }
    public DateTime FriendDate { get; set; } = SkUtil.GetDateTimeLongAgo();
    public bool IsSameGuild { get; set; }
    /// <summary>Would like to join the player's guild.</summary>
    public bool IsGuildReceived { get; set; }

    /// <summary>No player stands behind the character.</summary>
    public bool IsNPC { get; set; }
    /// <summary>The game lends the character.</summary>
    public bool IsAdministerNPC { get; set; }
    public int AdministerNPCPriority { get; set; }
    /// <summary>How often it helps on one day.</summary>
    public int AdministerNPCCountDayLimit { get; set; }

    /// <summary>Cannot be dropped by mistake.</summary>
    public bool IsLocked => Favorite > 0;
    public bool IsFriend => FriendStatus == EFriendStatus.FRIEND;
    public bool IsFriendSendable => FriendStatus == EFriendStatus.NONE && !UiaData.Instance.Player.Friend.IsFull;

    /// <summary>One of <see cref="KorvoConst.ForeignerMode"/>.</summary>
    public byte ForeignerMode => (byte)(IsSameGuild ? IsFriend ? KorvoConst.ForeignerMode.GuildFriend : KorvoConst.ForeignerMode.Guild
        : IsFriend ? KorvoConst.ForeignerMode.Friend : KorvoConst.ForeignerMode.Stranger);

    /// <summary>No honest character is stronger.</summary>
    public bool IsCharacterParameterValid => IsValid && new[]
    {
        PartyStatus.GetMaxHp(), PartyStatus.GetAllPhysicalAttack(), PartyStatus.GetAllPhysicalDefence(), PartyStatus.GetAllSkillAttack(),
        PartyStatus.GetAllSkillDefence(), PartyStatus.GetAllSpeed(), PartyStatus.GetAllLuck(),
    }.All(value => value <= SkConst.CHARACTER_PARAMETER_LIMIT);

    public void SetMatchDungeon(dg.dungeon.DataInfo dataInfo) => PartyStatus.SetMatchDungeon(dataInfo.TerrainIndex);
    public void UpdateMatchItem() => PartyStatus.UpdateMatchItem();
    public void UpdateUserName() => PartyStatus.UserName = PublicData.Name;

    public bool CanUseAdministerNPC() => IsAdministerNPC && UsesToday < AdministerNPCCountDayLimit;

    /// <summary>It comes along once more.</summary>
    public void AdministerNPCCountDayIncrement() => GameData.Instance.WriteAdministerGuestState(new()
    {
        xid = PlayerId, value = Math.Max(1, Math.Min(UsesToday + 1, AdministerNPCCountDayLimit)), time = (int)SkUtil.ToUnixTime(GameData.GetNow()),
    });

    int UsesToday => GameData.Instance.ReadAdministerGuestState(PlayerId) is var state && SkUtil.IsSameDay(SkUtil.GetDateTime(state.time), GameData.GetNow()) ? state.value : 0;

    static T Read<T>(SkJsonNode data, string section) where T : new() => data.Contains(section) ? data[section].As<T>() : new();

    PartyStatus ReadCharacter()
    {
        try { return GameData.Instance.WritePrivateRoomFromPcJSON(PublicData.GetNativeJson()); }
        catch (InvalidOperationException)
        {
            PublicData.SetNativeJson(
                SkUtil.CreateNpcJson(PlayerId, PublicData.Name, PublicData.HomeLevel, Substitute, SubstituteLevel)["player_data"]["public_data"]["data"].Serialize());
            return GameData.Instance.WritePrivateRoomFromPcJSON(PublicData.GetNativeJson());
        }
    }
}
