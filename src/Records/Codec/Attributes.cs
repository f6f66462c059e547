namespace Quorlane.Records;

/// <summary>
/// Makes a class a message record. The fields of this declaration travel in their order, behind the magic word:
/// values of 32 bits take a word, of 64 bits two (the low one first), reals are fixed-point numbers.
/// Smaller values share a word with neighbours of their own width, the first in the lowest bits.
/// An array has words of its own. Fields in other declarations of the class do not travel.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RecordAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>
/// Makes a class a row of a master table. It travels like a record, but each value and each element of an array has a whole word.
/// It gets the fields that all rows begin with: its key Index, Dirty, which nobody reads, and MessageId, the text of its name.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>A row whose words may hold several values (see <see cref="BitsAttribute"/>). It begins with index and dirty.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PackedRowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>The elements of this array travel like single values, side by side with their neighbours.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InlineAttribute : Attribute;

/// <summary>
/// Makes a partial method named Get or Is something give the value that stands in these bits of the word, counted from the lowest, both ends included.
/// A method named Set something comes with it. A parameter of the method chooses the element when the word is an array.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class BitsAttribute(string word, int first, int last) : Attribute
{
    public string Word => word;
    public int First => first;
    public int Last => last;
}
