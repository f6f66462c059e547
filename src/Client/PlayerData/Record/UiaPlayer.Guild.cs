using Quorlane.Client.Backend;
using Quorlane.Client.Features.Guilds;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    public CGuild Guild { get; } = new();

    /// <summary>The rank of the player's guild; 1 without a guild.</summary>
    int GuildRank => Guild.IsMember ? Guild.GuildRecord.Rank : 1;

    /// <summary>The player's guild, as the server last sent it.</summary>
    public sealed class CGuild
    {
        public UiaCacheGuild.CGuildRecord GuildRecord { get; set; } = new();
        public CGuildMyStatus MyStatus { get; set; } = new();
        public CGuildEvent GuildEvent { get; set; } = new();

        public bool IsMember => MyStatus.Status == UiaOtherPlayer.EGuildStatus.GUILD_MEMBER;
        public bool IsMaster => IsMember && UiaData.Instance.Player.PlayerId == GuildRecord.MasterPlayerId;

        // These methods store what the server replies about the guild.
        public void SetGuildRecord(SkJsonNode sjn)
        {
            var master = GuildRecord.GuildMaster;
            GuildRecord = sjn.As<UiaCacheGuild.CGuildRecord>();
            GuildRecord.SetGuildMaster(master);
        }

        public void SetMyStatus(SkJsonNode sjn) => MyStatus = sjn.As<CGuildMyStatus>();

        /// <summary>Stores the server's data about the guild event.</summary>
        /// <param name="sjn">The event in which guilds collect points; null between two events.</param>
        public void SetGuildEvent(SkJsonNode? sjn)
        {
            if (sjn == null) GuildEvent.IsActive = false;
            else GuildEvent = new(sjn);
        }

        public void SetPointByDonateResult(SkJsonNode sjn)
        {
            MyStatus.Point = sjn["player_guild_point"].AsInt;
            GuildRecord.Point = sjn["point"].AsInt;
        }

        public void SetPointByClaimResult(SkJsonNode sjn)
        {
            MyStatus.Point = sjn["point"].AsInt;
            MyStatus.DailyPoint = sjn["daily_point"].AsInt;
        }

        public sealed class CGuildMyStatus
        {
            public enum EGuildLeftReason { OWN_REJECT, MASTER_REJECT, GUILD_DELETE, GUILD_DELETE_AUTO, GUILD_DELETE_OWNER, SERVER_ACCESS_DENIED }

            /// <summary>The reason why the player cannot join a guild now.</summary>
            public enum EGuildPenaltyState { NONE, NG_ALREADY_APPLIED_GUILD_REQUEST, NG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD, NG_TOO_SHORT_SINCE_LEFT_FROM_GUILD }

            public int GuildId { get; private set; }
            public UiaOtherPlayer.EGuildStatus Status { get; private set; }
            public DateTime LatestLeftAt { get; private set; } = SkUtil.GetDateTime(0);
            public EGuildLeftReason LatestLeftReason { get; private set; }
            public int Point { get; internal set; }
            public int DailyPoint { get; internal set; }
            public bool CanApply { get; private set; }
            public bool CanCreate { get; private set; }
            public DateTime CreatedAt { get; private set; }
            public DateTime UpdatedAt { get; private set; }
            public string? GuildHash { get; private set; }
            public List<CGuildSecret> GuildSecrets { get; private set; } = [];

            public EGuildPenaltyState GetPenaltyState()
            {
                if (Status == UiaOtherPlayer.EGuildStatus.SENT) return EGuildPenaltyState.NG_ALREADY_APPLIED_GUILD_REQUEST;
                if (!MustWait) return EGuildPenaltyState.NONE;
                return LatestLeftReason switch
                {
                    EGuildLeftReason.OWN_REJECT or EGuildLeftReason.GUILD_DELETE_OWNER => EGuildPenaltyState.NG_TOO_SHORT_SINCE_LEFT_FROM_GUILD,
                    EGuildLeftReason.MASTER_REJECT => EGuildPenaltyState.NG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD,
                    _ => EGuildPenaltyState.NONE,
                };
            }

            /// <summary>Returns a text that explains why the player cannot join a guild now; empty if the player can join one.</summary>
            public string GetPenaltyMessage() => GetPenaltyState() switch
            {
                EGuildPenaltyState.NG_ALREADY_APPLIED_GUILD_REQUEST => Words.Of(MESSAGE_MD_COMMON.GUILD_PENALTY__APPLIED),
                // FreeFrom is the date from which the player can join a guild. The text contains its year, month and so on.
                EGuildPenaltyState.NG_TOO_SHORT_SINCE_BE_EXPELLED_FROM_GUILD => Words.Of(MESSAGE_MD_COMMON.GUILD_PENALTY__EXPELLED, SkUtil.ToXStringTag(FreeFrom)),
                EGuildPenaltyState.NG_TOO_SHORT_SINCE_LEFT_FROM_GUILD => Words.Of(MESSAGE_MD_COMMON.GUILD_PENALTY__LEFT, SkUtil.ToXStringTag(FreeFrom)),
                _ => "",
            };

            /// <summary>The time from which the player can join another guild after leaving one.</summary>
            public DateTime FreeFrom => LatestLeftAt.AddHours(
                LatestLeftReason == EGuildLeftReason.MASTER_REJECT ? SkProbability.UNION_PENALITY_PERIOD_REJECT_HOUR : SkProbability.UNION_PENALITY_PERIOD_LEFT_HOUR);

            bool MustWait => FreeFrom >= GameData.GetNow();

            /// <summary>A value that only the server uses.</summary>
            public sealed class CGuildSecret
            {
                public string? ValidOn { get; private set; }
                public string? Secret { get; private set; }
            }
        }

        public sealed class CGuildEvent
        {
            /// <summary>The value of the server's counter at the start of an event. Each point that the guild collects reduces the counter by 1.</summary>
            const int Store = 2_000_000_000;

            /// <summary>The current value of the server's counter: <see cref="Store"/> minus the points that the guild has collected.</summary>
            readonly int _SharedPoint;

            public CGuildEvent() { }

            public CGuildEvent(SkJsonNode sjn)
            {
                Season = sjn["unique_key"].AsString;
                ResourceId = sjn["id"].AsInt;
                _SharedPoint = sjn["value"].AsInt;
                IsActive = true;
            }

            public string? Season { get; }
            public int ResourceId { get; }
            /// <summary>The points that the player's guild has collected in the event; 0 between two events.</summary>
            public int Point => IsActive ? Store - _SharedPoint : 0;
            public bool IsActive { get; internal set; }
        }
    }
}
