using System.Text.RegularExpressions;

namespace Quorlane.Client.Backend;

/// <summary>Provides the texts that the game needs before the game core has started, such as those of the title.</summary>
public sealed partial class SkMessage : SingletonComponent<SkMessage>
{
    /// <summary>Returns the id of the text that explains a result code, or of a general error message if it has none.</summary>
    public static MESSAGE_MD_BOOTSTRAP ConvertKorvoResultToMessageId(int result)
    {
        string name = WordEnd().Replace(Enum.GetName((Const.ResultCode)result) ?? "NULL_ERROR", "_").ToUpperInvariant();
        return Enum.TryParse("BRENNIK_DIALOG_MSG_" + name, out MESSAGE_MD_BOOTSTRAP message) ? message : MESSAGE_MD_BOOTSTRAP.BRENNIK_DIALOG_MSG_FATAL_ERROR;
    }

    [GeneratedRegex("(?<=[a-z])(?=[A-Z])")]
    private static partial Regex WordEnd();
}
