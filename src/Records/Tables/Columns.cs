namespace Quorlane.Records;

// What a cell may say in the columns of a table. A column fills the value of its name; all else is told at the value itself.

/// <summary>The value is filled by a column of another name. A yes there means the member of an enumeration that is called like the column.</summary>
/// <param name="word">The place of the value where a column tells several: with "slime 10; rat 5", the numbers are word 1.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method, AllowMultiple = true)]
public class ColumnAttribute(string name, int word = 0) : Attribute
{
    public string Name => name;
    public int Word => word;
}

/// <summary>The cell is a text for players. The row keeps its number.</summary>
public sealed class TextAttribute(string name = "") : ColumnAttribute(name);

/// <summary>
/// The cell names rows of a table, told by the enumeration of its keys, or members of any other enumeration. Of several, the first that knows the name
/// counts.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public class RefersAttribute(params Type[] to) : Attribute
{
    public Type[] To => to;
}

/// <summary>Names anything that can be given to players.</summary>
public sealed class GiftAttribute()
    : RefersAttribute(typeof(dg.item.Index), typeof(dg.creature.Index), typeof(xd.SynthItemRecipe.Index), typeof(xd.XTitle.Index));

/// <summary>The cell names a look. The row keeps its checksum.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LookAttribute : Attribute;

/// <summary>The date counts until the end of its day.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LastDayAttribute : Attribute;

/// <summary>More words that tables have for the member of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AlsoAttribute(params string[] words) : Attribute
{
    public string[] Words => words;
}
