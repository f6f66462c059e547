using System.Text;
using Quorlane.Client.Native;
using Quorlane.Client.Shell;

namespace Quorlane.Client;

/// <summary>The one door to the rules and texts of the game.</summary>
public sealed partial class GameData : Singleton<GameData>
{
    static readonly byte[] commonTextBuffer = new byte[4000];
    static readonly DataExchangeByteMemoryStream commonTextReader = new();

    public string GetCommonText(MESSAGE_MD_COMMON textId) => GetCommonText((int)textId, OldAPI.CommonTextType.NORMAL);

    public string GetCommonText(int textId, OldAPI.CommonTextType type)
    {
        Bind.TextPool_GetCommonText(textId, commonTextBuffer, commonTextBuffer.Length, (int)type);
        commonTextReader.Open(commonTextBuffer);
        return commonTextReader.ReadString(Encoding.UTF8);
    }

    public string GetStringFormatTag(XString.ID stringId, KorvoXStringTag[]? tags) => Bind.KorvoCall_XStringFormatTag(stringId, tags);

    /// <summary>A plain word of the game core, such as a part of a picture's name.</summary>
    public string ConvertKorvoString(uint message) => Bind.KorvoCall_XAsciiGetString(new((MESSAGE_MD_DATABASE_ASCII_COMMON)message));
}
