using System.Text.Json.Nodes;

namespace Quorlane.BackendService.Support;

/// <summary>Refuses texts with forbidden words, if other players can read them.</summary>
sealed class Words : Area
{
    const int KanaDistance = 'ァ' - 'ぁ', WideDistance = '！' - '!';

    static readonly Lazy<string[]> forbidden = new(() => [.. new Sheet("server/ng_word").Lines.Select(line => Plain(line.Code))]);

    public void CheckNgWord(string word) => Check(word);

    /// <summary>Refuses the request if a text contains a forbidden word.</summary>
    internal static void Check(string word)
    {
        string plain = Plain(word);
        if (forbidden.Value.Any(plain.Contains)) throw new RefusedException("INCLUDED_NG_WORDS", new JsonObject { ["word"] = word });
    }

    /// <summary>Returns a text without the differences that could hide a forbidden word, such as capitals and spaces.</summary>
    static string Plain(string text) => string.Concat(text.Where(char.IsLetterOrDigit).Select(Plain)).ToLowerInvariant();

    static char Plain(char letter) => letter switch
    {
        >= 'ァ' and <= 'ヶ' => (char)(letter - KanaDistance),
        >= '！' and <= '～' => (char)(letter - WideDistance),
        _ => letter,
    };
}
