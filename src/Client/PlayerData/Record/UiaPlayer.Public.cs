using System.Diagnostics.CodeAnalysis;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("public_data")] public CPublicData PublicData { get; private set; } = new();

    public string Name => PublicData.Name;

    /// <summary>
    /// The player's name for texts that contain mark-up. The characters [ ] | and < are replaced by similar full-width ones, because they would be read as
    /// mark-up.
    /// </summary>
    public string NameForMarkup => Name.Replace('[', '［').Replace(']', '］').Replace('|', '｜').Replace('<', '＜');

    /// <summary>What other players see of a player, including the character that they can borrow.</summary>
    public sealed class CPublicData
    {
        public CPublicData() { }

        public CPublicData(string name, int homeLevel, string profileText)
        {
            Name = name;
            HomeLevel = homeLevel;
            ProfileText = profileText;
        }

        static string UsualProfile => Words.Of(MESSAGE_MD_COMMON.PLAYER_INFOMATION__PLOFILE_EDIT_DEFAULT);

        [AllowNull] public string Name { get; set => field = value ?? ""; } = "";
        public int HomeLevel { get; private set; }

        /// <summary>The character that others can borrow. Only the game core can read this data.</summary>
        [AllowNull] public JsonNode Data { get; private set => field = value as JsonObject ?? []; } = new JsonObject();

        /// <summary>The player's own profile text; empty for the default text, which later versions can change.</summary>
        [AllowNull, JsonInclude, JsonPropertyName("profile_text")] string OwnProfile { get; set => field = value ?? ""; } = "";
        [JsonIgnore] public string ProfileText { get => OwnProfile is "" ? UsualProfile : OwnProfile; set => OwnProfile = value == UsualProfile ? "" : value; }

        /// <summary>The highest difficulty among the dungeons that the player has cleared.</summary>
        public int ClearDungeonDifficulty { get; private set; }
        /// <summary>The rank of the player's guild; 1 without a guild.</summary>
        public int GuildRank { get; private set => field = Math.Max(1, value); } = 1;
        public DateTime LastLoginDate { get; set; } = GameData.GetNow();
        public int TitleIndex { get; private set; }

        public string GetNativeJson() => Data.ToJsonString();
        public void SetNativeJson(string json) => Data = JsonNode.Parse(json);

        /// <summary>Updates the values that come from the game core.</summary>
        public void Renew(int guildRank)
        {
            HomeLevel = GameData.Instance.GetUserLevel();
            SetNativeJson(GameData.Instance.ReadFriendSpecialPartyWarehouseToJSON(0));
            ClearDungeonDifficulty = GameData.Instance.GetClearDungeonDifficulty();
            GuildRank = guildRank;
            TitleIndex = (int)GameData.Instance.GetCurrentXTitleIndex();
        }
    }
}
