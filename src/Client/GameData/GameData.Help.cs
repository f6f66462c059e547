using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What players can read up.
public sealed partial class GameData
{
    const int MaxHelpPages = 200;

    /// <summary>All lists and pages, in their order.</summary>
    public KorvoHelpParameter[] ReadHelp() => [.. ReadList<KorvoHelpParameter>(MsgV8.ReadHelpParameter, 8082, MaxHelpPages).OrderBy(page => page.number)];
}
