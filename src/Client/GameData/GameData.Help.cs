using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The pages of the game's help.
public sealed partial class GameData
{
    const int MaxHelpPages = 200;

    /// <summary>Returns all help lists and help pages, sorted as the player sees them.</summary>
    public KorvoHelpParameter[] ReadHelp() =>
        [.. ReadList<KorvoHelpParameter>(MsgV8.ReadHelpParameter, callSite: 8082, MaxHelpPages).OrderBy(page => page.number)];
}
