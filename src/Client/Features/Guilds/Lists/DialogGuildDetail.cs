using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The dialog with all data of a guild. It opens from lists, which show only the most important data.</summary>
public sealed class DialogGuildDetail : Modal
{
    public GroundGuildInfo guildInfo_ { get; set; } = null!;

    public static Promise Open(CGuildRecord record) =>
        Open<DialogGuildDetail>("Menu/Guild/DialogGuildDetail", dialog => dialog.guildInfo_.SetInfo(GroundGuildInfo.Mode.Top, record, true));
}
