using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Shows all of a guild of which a list shows the most important.</summary>
public sealed class DialogGuildDetail : Modal
{
    public GroundGuildInfo guildInfo_ { get; set; } = null!;

    public static Promise Open(CGuildRecord record) =>
        Open<DialogGuildDetail>("Menu/Guild/DialogGuildDetail", dialog => dialog.guildInfo_.SetInfo(GroundGuildInfo.Mode.Top, record, true));
}
