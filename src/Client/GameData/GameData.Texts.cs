using System.Text;
using Quorlane.Client.Backend;
using Quorlane.Client.Native;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The colour of a number: good, bad or neutral. With NOT_CHANGE, the number has the colour of the surrounding text.</summary>
    public enum COLOR_TYPE { UP, DOWN, NORMAL, NOT_CHANGE }

    const int MAX_COMMON_TEXT_BUFFER = 4000;

    readonly byte[] s_commonTextBuffer = new byte[MAX_COMMON_TEXT_BUFFER];
    readonly DataExchangeByteMemoryStream commonTextReader = new();

    public string GetCommonText(int textId, OldAPI.CommonTextType type)
    {
        Bind.TextPool_GetCommonText(textId, s_commonTextBuffer, s_commonTextBuffer.Length, (int)type);
        commonTextReader.Open(s_commonTextBuffer);
        return commonTextReader.ReadString(Encoding.UTF8);
    }

    public string GetCommonText(MESSAGE_MD_COMMON textId) => GetCommonText((int)textId, OldAPI.CommonTextType.NORMAL);
    public string GetItemName(MESSAGE_MD_DATABASE_ITEM_NAME textId) => GetCommonText((int)textId, OldAPI.CommonTextType.ITEM_NAME);
    public string GetItemDesc(MESSAGE_MD_DATABASE_ITEM_EXPLANATION textId) => GetCommonText((int)textId, OldAPI.CommonTextType.ITEM_EXPLANATION);
    public string GetDungeonName(MESSAGE_MD_DATABASE_DUNGEON_NAME textId) => GetCommonText((int)textId, OldAPI.CommonTextType.DUNGEON_NAME);
    public string GetWorldAreaName(MESSAGE_MD_DATABASE_WORLD_AREA_NAME textId) => GetCommonText((int)textId, OldAPI.CommonTextType.WORLD_AREA_NAME);
    public string GetWorldName(MESSAGE_MD_DATABASE_WORLD_NAME textId) => GetCommonText((int)textId, OldAPI.CommonTextType.WORLD_NAME);
    public string GetCreatureName(MESSAGE_MD_DATABASE_CREATURE_NAME textId) => GetCommonText((int)textId, OldAPI.CommonTextType.CREATURE_NAME);
    public string GetStatusName(MESSAGE_MD_DATABASE_STATUS_NAME messageId) => new XString.ID(messageId).GetString();
    public string GetStatusExplanationName(MESSAGE_MD_DATABASE_STATUS_EXPLANATION messageId) => new XString.ID(messageId).GetString();

    public string GetStringFormatTag(XString.ID stringId, KorvoXStringTag[]? tags) => Words.Of(stringId, tags);

    /// <summary>Returns an internal text that players do not see, such as a part of an image's file name.</summary>
    public string GetStringXAscii(MESSAGE_MD_DATABASE_ASCII_COMMON hash) => Words.Plain(new(hash));
    public string ConvertKorvoString(uint message) => GetStringXAscii((MESSAGE_MD_DATABASE_ASCII_COMMON)message);
    public string ConvertKorvoString(uint[] message) => string.Concat(message.Select(ConvertKorvoString));

    /// <summary>Returns the text before the first null character.</summary>
    public static string KorvoCharToString(char[] str) => KorvoV8.GetStringByKorvoCharArray(str);

    public string GetNumberText(int num, COLOR_TYPE type) => type == COLOR_TYPE.NOT_CHANGE
        ? Words.Of(MESSAGE_MD_COMMON.GAME_MENU_DIGIT_NUM_NOT_CHANGE_COLOR, ("num", num))
        : Words.Of(MESSAGE_MD_COMMON.GAME_MENU_DIGIT_NUM, new KorvoXStringTag("num", num, (byte)type));

    /// <summary>Returns a text such as "3 / 5": the number of pieces that the player has, and the number that is needed.</summary>
    public string GetNumberTextMaterial(int child, int parent, COLOR_TYPE type, COLOR_TYPE parentType) =>
        Words.Of(MESSAGE_MD_COMMON.GAME_MENU_DIGIT_NUM_VULGAR_FRACTION, new KorvoXStringTag("num0", child, (byte)type), new KorvoXStringTag("num1", parent, (byte)parentType));

    /// <summary>Returns the key of the web page with more information about an item; empty if there is none. The server knows the URL.</summary>
    public string GetItemNoticeWebTarget(dg.item.Index index) => ConvertKorvoString(ReadItemDataInfo(index).NoticeWebTarget);

    /// <summary>Returns whether a text can be used as a name: it is not too long, and contains no characters with a special meaning.</summary>
    public bool TestString(string str)
    {
        if (str.Length >= KorvoTestStringParameter.SZ) return false;
        var parameter = new KorvoTestStringParameter();
        SkUtil.SetKorvoCharArray(str.ToCharArray(), parameter.v);
        return Send(MsgV8.TestString, callSite: 188, parameter) == 0;
    }

    /// <summary>Returns the name of the story's hero.</summary>
    public string GetHeroName() => Words.Of(MESSAGE_MD_COMMON.HERO_NAME);
}
