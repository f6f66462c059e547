namespace Quorlane.Records;

/// <summary>A text or a number that replaces a tag in a text.</summary>
[Record(0x2DA40DAF)]
public sealed partial class KorvoXStringTag
{
    public const int SL = 100;

    public int digitValue;
    /// <summary>The hash of the tag's name.</summary>
    public uint ha;
    public readonly char[] str = new char[SL];
    public byte genderFlag, kind, condition;

    /// <summary>The value of <see cref="kind"/> for an empty text. With the kind 0, an empty text would look like the number 0.</summary>
    const byte Nothing = 1;

    /// <summary>Whether the value is a text and not a number.</summary>
    public bool IsText => str[0] != 0 || kind == Nothing;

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

    /// <summary>Creates the value for a tag. Long texts keep their end, which is more important, for example in errors.</summary>
    public static implicit operator KorvoXStringTag((string Name, string Text) tag) => new(tag.Name, tag.Text[Math.Max(0, tag.Text.Length - SL + 1)..]);
    public static implicit operator KorvoXStringTag((string Name, int Number) tag) => new(tag.Name, tag.Number);

    /// <summary>Sets the text. Cuts off what does not fit.</summary>
    public void setStr(string mes)
    {
        int length = Math.Min(mes.Length, SL - 1);
        mes.AsSpan(0, length).CopyTo(str);
        str[length] = '\0';
        kind = length == 0 ? Nothing : default;
    }
}
