using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The server decides about guilds. The game core is told, for dungeons and missions.
public sealed partial class GameData
{
    public void JoinGuild() => Send(MsgV8.WriteAccessGuild, 19703, 1);
    public void LeaveGuild() => Send(MsgV8.WriteAccessGuild, 19704, 0);
    public bool HasGuild() => Send(MsgV8.ReadAccessGuild, 19704) != 0;
    public void WriteGuildLevel(int guildRank, int guildEventPoint) =>
        Send(MsgV8.WriteGuildLevel, 19702, new KorvoGuildParameter { level = guildRank, eventPoint = guildEventPoint });

    /// <summary>The points that runs have earned for the guild since the last call.</summary>
    public int ReadAndClearGuildEventPoint() => Send(MsgV8.ReadAndClearGuildEventPoint, 19703);
}
