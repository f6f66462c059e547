namespace Quorlane.Records;

/// <summary>A text or a number that takes the place of a tag in a text.</summary>
[Record(0x2DA40DAF)]
public sealed partial class KorvoXStringTag
{
    public const int SL = 100;

    public int digitValue;
    /// <summary>The hash of the tag's name.</summary>
    public uint ha;
    public readonly char[] str = new char[SL];
    public byte genderFlag, kind, condition;

    public KorvoXStringTag() { }

    public KorvoXStringTag(string name, string mes)
    {
        ha = SymbolHash.Of(name);
        setStr(mes);
    }

    public KorvoXStringTag(string name, int val, byte condition = 0)
    {
        ha = SymbolHash.Of(name);
        digitValue = val;
        this.condition = condition;
    }

    public static implicit operator KorvoXStringTag((string Name, string Text) tag) => new(tag.Name, tag.Text);
    public static implicit operator KorvoXStringTag((string Name, int Number) tag) => new(tag.Name, tag.Number);

    /// <summary>What does not fit is cut off.</summary>
    public void setStr(string mes)
    {
        int length = Math.Min(mes.Length, SL - 1);
        mes.AsSpan(0, length).CopyTo(str);
        str[length] = '\0';
    }
}
