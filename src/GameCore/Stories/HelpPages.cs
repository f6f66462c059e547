using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst.MessageChannel;

namespace Quorlane.GameCore.Stories;

/// <summary>Makes a scene of each page of the help, so that whoever can play a scene can also explain something.</summary>
static class HelpPages
{
    public static Script Script
    {
        get
        {
            var table = MasterTables.Shared.Of<xd.Help.DataInfo>();
            // What leads to other pages is no page itself.
            string[] pages = [.. table.Order.Select(key => table.CodeOf(key)!).Where(code => !code.StartsWith("LIST_", StringComparison.Ordinal))];
            var functions = pages.Select(page => $"function {page}_start() ReadPage(\"{Text(DatabaseHelpName, page)}\", \"{Text(DramaScript, page)}\") end");
            return new("help", "require('inc_all')\n" + string.Join('\n', functions), [.. pages.Select(page => new Scene(page))]);
        }
    }

    /// <summary>In tables and in scripts new lines are written alike.</summary>
    static string Text(int table, string page) =>
        MasterTables.Shared.Texts.GetValueOrDefault((table, SymbolHash.Of(page)), "").Replace("\"", "\\\"", StringComparison.Ordinal);
}
