namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The game's clock shows the time of Japan, wherever the player is.</summary>
    [Pending]
    public static DateTime GetNow() => DateTime.UtcNow.AddHours(9);

    /// <summary>The same as a plain number.</summary>
    public static int GetNowQelTime() => ABS_UTIL.GetQelDateTime(GetNow());
}
