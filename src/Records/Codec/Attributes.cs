namespace Quorlane.Records;

/// <summary>Makes a class a record that can be sent. Fields in other partial declarations of the class are not sent.</summary>
/// <remarks>
/// The data consists of 32-bit words: the magic number, and then the fields in their order. Smaller fields of the same size share a word.
/// Values of 64 bits take two words, the low one first. Each array begins with a new word. Decimal numbers become fixed-point numbers.
/// </remarks>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RecordAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>Makes a class a row of a master table. It is sent like a record, but each value takes at least 32 bits.</summary>
/// <remarks>The first fields are generated: Index (the key), Dirty (not used) and MessageId (the id of the name's text).</remarks>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>Marks a class as a table row whose 32-bit numbers can each contain several values. The class also gets the fields index and dirty.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PackedRowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>Sends the elements of an array like separate fields, so that small ones can share a 32-bit word with others.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InlineAttribute : Attribute;

/// <summary>Makes a partial method Get... or Is... return some bits of a field. A method Set... is generated, too.</summary>
/// <remarks>If the field is an array, both methods have the index as a parameter.</remarks>
/// <param name="word">The name of the field.</param>
/// <param name="first">The lowest bit of the value. Bit 0 is the lowest bit of the field.</param>
/// <param name="last">The highest bit of the value.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BitsAttribute(string word, int first, int last) : Attribute
{
    public string Word => word;
    public int First => first;
    public int Last => last;
}
