using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Client;

/// <summary>What players read. The words live in content/texts, and tags such as ("num", 3) fill them.</summary>
public static class Words
{
    /// <summary>These are there even before the game core has started.</summary>
    public static string Of(MESSAGE_MD_BOOTSTRAP id, params KorvoXStringTag[] tags) => SkMessage.GetXString(id, tags);

    public static string Of(MESSAGE_MD_COMMON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(MESSAGE_MD_DUNGEON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(XString.ID id, params KorvoXStringTag[]? tags) => Bind.KorvoCall_XStringFormatTag(id, tags);
}
