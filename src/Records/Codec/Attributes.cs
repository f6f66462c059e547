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

/// <summary>Makes a class a row of a master table. It travels like a record, but each value and each element of an array has a whole word.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class RowAttribute(uint magic) : Attribute
{
    public uint Magic => magic;
}

/// <summary>The elements of this array travel like single values, side by side with their neighbours.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InlineAttribute : Attribute;
