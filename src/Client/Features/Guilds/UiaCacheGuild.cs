/*
 * Holds guild records read from the server's JSON. SetRecords replaces the earlier results, while
 * AddRecords appends to them; both can leave out guilds that are not recruiting. Each record also
 * carries values that do not come from the JSON: the guild master's player data and a running
 * correction to the member count.
 */
using System.Text.Json.Serialization;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The guilds that the player's last search has found.</summary>
public sealed class UiaCacheGuild
{
    public List<CGuildRecord> Records { get; } = [];

    public void SetRecords(SkJsonNode sjn, bool onlyRecruiting)
    {
        // Without this, the guilds of the previous search would stay in front of the new ones,
        // because AddRecords only appends.
        Records.Clear();
        AddRecords(sjn, onlyRecruiting);
    }

    /// <param name="onlyRecruiting">Leaves out guilds that do not take new members.</param>
    public void AddRecords(SkJsonNode sjn, bool onlyRecruiting) =>
        Records.AddRange(sjn["guilds"].Select(guild => guild.As<CGuildRecord>()).Where(guild => guild.IsRecruiting || !onlyRecruiting));

    public sealed class CGuildRecord
    {
        public int GuildId { get; private set; }
        public string? Name { get; set; }
        public string? Description { get; set; }
        public int MasterPlayerId { get; private set; }
        public int PolicyId { get; set; }
        public string? PolicyName { get; set; }
        public string? PolicyDescription { get; set; }
        public int Point { get; set; }
        public int Rank { get; private set; }
        public int RestPointToNextRank { get; private set; }
        public int MemberLimitNum { get; private set; }
        /// <summary>
        /// Private, because this count does not change when members join or leave later; other
        /// classes call GetMemberCount.
        /// </summary>
        [JsonInclude] int MemberCount { get; set; }
        public bool IsRecruiting { get; set; }
        public DateTime CreatedAt { get; private set; }
        public DateTime UpdatedAt { get; private set; }

        /// <summary>
        /// Null until SetGuildMaster is called, as the JSON never fills it.
        /// </summary>
        [JsonIgnore] public UiaOtherPlayer? GuildMaster { get; private set; }

        /// <summary>The number of members who have joined since the server sent this record, minus those who have left.</summary>
        [JsonIgnore] public int MemberDiffCount { get; private set; }

        public void SetGuildMaster(UiaOtherPlayer? guildMaster) => GuildMaster = guildMaster;
        public void AddMember() => MemberDiffCount++;
        public void SubtractMember() => MemberDiffCount--;
        /// <summary>
        /// If the server sent 28 and AddMember ran twice and SubtractMember once, this gives 28 + 1
        /// = 29. A newly loaded record starts again with a difference of 0.
        /// </summary>
        public int GetMemberCount() => MemberCount + MemberDiffCount;
    }
}
