namespace Quorlane.Records;

/// <summary>
/// Makes a class a record that can be sent. Its data consists of 32-bit words and begins with the magic number. Then come the fields of this declaration in
/// their order: values of 32 bits take one word, and values of 64 bits take two, the low one first. Decimal numbers are sent as fixed-point numbers. Smaller
/// fields of the same size share a word, the first one in the lowest bits. Each array begins with a new word. Fields in other partial declarations of the class
/// are not sent.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RecordAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>
/// Makes a class a row of a master table. It is sent like a record, but each value and each element of an array takes at least 32 bits. The code generator adds
/// the fields with which all rows begin: Index (the key), Dirty (not used) and MessageId (the id of the name's text).
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>Makes a class a row in which several values can share a word (see <see cref="BitsAttribute"/>). The class also gets the fields Index and Dirty.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PackedRowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>Sends the elements of an array like separate fields. Small elements can then share a 32-bit word with the fields beside the array.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InlineAttribute : Attribute;

/// <summary>
/// Makes a partial method return a value that is stored in some bits of a field. The name of the method must begin with Get or Is. A method that sets the value
/// is generated, too. Its name begins with Set. If the field is an array, both methods have the index as a parameter.
/// </summary>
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
