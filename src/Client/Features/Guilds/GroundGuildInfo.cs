using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The panel with all data of a guild that every player may see.</summary>
public sealed class GroundGuildInfo : Component
{
    /// <summary>Where the panel is shown. Top: on the main guild screen, or in the dialog about a guild. List: in a list of guilds.</summary>
    public enum Mode { None, Top, List }

    const string Members = "menu/GuildMemberList";

    public Label guildName_ { get; set; } = null!;
    public Label guildLevel_ { get; set; } = null!;
    public Label guildExp_ { get; set; } = null!;
    /// <summary>The total number of points at which the guild reaches its next level.</summary>
    public Label guildNextExp_ { get; set; } = null!;
    public Image ExpGauge { get; set; } = null!;
    public Label guildMemberNum_ { get; set; } = null!;
    public Label guildMemberMax_ { get; set; } = null!;
    public Label guildMasterName_ { get; set; } = null!;
    public CharacterThumbnail guildMasterThumbnail_ { get; set; } = null!;
    public Image guildPolicyIcon_ { get; set; } = null!;
    public Label guildPolicyName_ { get; set; } = null!;
    public Label guildDesc_ { get; set; } = null!;
    public Label guildRecruit_ { get; set; } = null!;

    /// <summary>The guild that the panel shows; null before the first call of <see cref="SetInfo"/>.</summary>
    [NotAuthored] public CGuildRecord? Record { get; private set; }

    /// <summary>Returns the icon of a guild policy. An unknown policy gets the first icon.</summary>
    public static Sprite? GetPolicyIcon(int policyId) => IconManager.GetUiICon($"Ui_GuildPolicyIcon_{UiaData.Instance.CacheGuildPolicy.Find(policyId)?.PolicyIconNo ?? "1"}");

    public void SetInfo(Mode mode, CGuildRecord record, bool active)
    {
        Record = record;
        Object.Name = $"GuildInfoItem:{record.GuildId}";
        int pointsForNextLevel = record.Point + record.RestPointToNextRank;
        guildName_.Text = record.Name ?? "";
        guildLevel_.Text = $"{record.Rank}";
        guildExp_.Text = $"{record.Point:#,0}";
        guildNextExp_.Text = $"{pointsForNextLevel:#,0}";
        ExpGauge.Fill = pointsForNextLevel > 0 ? (float)record.Point / pointsForNextLevel : 0;
        guildMemberNum_.Text = $"{record.GetMemberCount()}";
        guildMemberMax_.Text = $"{record.MemberLimitNum}";
        // The panel is reused, so clear name and portrait if the master's data cannot be read.
        guildMasterName_.Text = record.GuildMaster?.PublicData.Name ?? "";
        guildMasterThumbnail_.PartyStatus = record.GuildMaster?.PartyStatus;
        guildPolicyIcon_.Sprite = GetPolicyIcon(record.PolicyId);
        guildPolicyName_.Text = record.PolicyName ?? "";
        guildDesc_.Text = record.Description ?? "";
        guildRecruit_.Text = Words.Of(record.IsRecruiting ? GUILD_INFO__RECRUITING : GUILD_INFO__NOT_RECRUITING);
    }

    public void OnClickInfo() => DialogGuildDetail.Open(Record!);
    public void OnClickPolicyInfo() =>
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, $"{Words.Of(GUILD_TOP__TEXT_POLICY, ("name", Record!.PolicyName ?? ""))}\n{Record.PolicyDescription}");
    public void OnClickMemberList() => GroundMain.SetFrame($"{Members}?Mode=List&Id={Record!.GuildId}");
}
