
namespace Quorlane.Client.Shell;

/// <summary>Texts by identifier. An identifier is the hash of the text's name, which is also how messages and tags are named.</summary>
public static class XString
{
    public static uint GetStringHash(string p) => SymbolHash.Of(p);

    public static TagedString Raw(string str) => new(default, [], str);

    /// <param name="channel">The text table.</param>
    public readonly record struct ID(byte channel, uint idValue)
    {
        public ID(MESSAGE_MD_COMMON id) : this(2, (uint)id) { }
        public ID(MESSAGE_MD_DUNGEON id) : this(1, (uint)id) { }

        public TagedString Get(params KorvoXStringTag[] tags) => new(this, tags);
        public string GetString(params KorvoXStringTag[] tags) => GameData.Instance.GetStringFormatTag(this, tags);
    }

    /// <summary>A text to be shown later: an identifier with the values of its tags, or plain raw text.</summary>
    public readonly record struct TagedString(ID ID, KorvoXStringTag[] Tags, string? RawData = null)
    {
        public bool IsEmpty => ID.idValue == 0 && RawData == null;
        public string GetString() => ID.idValue == 0 ? RawData ?? "" : ID.GetString(Tags);
        public static implicit operator string(TagedString text) => text.GetString();
    }
}
