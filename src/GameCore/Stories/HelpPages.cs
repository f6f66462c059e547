using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst.MessageChannel;

namespace Quorlane.GameCore.Stories;

/// <summary>Makes a story scene of each help page, so that the game can show help pages wherever it can play a scene.</summary>
static class HelpPages
{
    public static Script Script
    {
        get
        {
            var table = MasterTables.Shared.Of<xd.Help.DataInfo>();
            // Leave out the rows that only list other pages.
            string[] pages = [.. table.KeysInOrder.Select(key => table.CodeOf(key)!).Where(code => !code.StartsWith("LIST_", StringComparison.Ordinal))];
            var functions = pages.Select(page => $"function {page}_start() ReadPage(\"{Text(DatabaseHelpName, page)}\", \"{Text(DramaScript, page)}\") end");
            return new("help", "require('inc_all')\n" + string.Join('\n', functions), [.. pages.Select(page => new Scene(page))]);
        }
    }

    /// <summary>Returns a text of a help page, with escaped quotation marks for Lua. Line breaks are already escaped in the table.</summary>
    static string Text(int table, string page) =>
        MasterTables.Shared.Texts.GetValueOrDefault((table, SymbolHash.Of(page)), "").Replace("\"", "\\\"", StringComparison.Ordinal);
}
