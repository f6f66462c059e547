namespace Quorlane.Records;

// Attributes for the columns of tables. A column fills the field with the same name. These attributes declare all exceptions.

/// <summary>
/// Names the column that fills this field. Without this attribute, it is the column with the name of the field. If the field contains flags, each cell names
/// the flags to set, and "yes" stands for the flag with the name of the column.
/// </summary>
/// <param name="word">Which word of each entry the field gets, counted from 0. In a cell such as "slime 10; rat 5", word 1 is the number.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method, AllowMultiple = true)]
public class ColumnAttribute(string name, int word = 0) : Attribute
{
    public string Name => name;
    public int Word => word;
}

/// <summary>The cell contains a text for players. The field gets the ID of the text.</summary>
public sealed class TextAttribute(string name = "") : ColumnAttribute(name);

/// <summary>
/// The cell contains names of table rows, or of members of an enumeration. The given types tell where to look for the names: in an enumeration, or in the table
/// whose keys have this type, such as dg.item.Index. If several types are given, the first one that knows the name counts.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method)]
public class RefersAttribute(params Type[] to) : Attribute
{
    public Type[] To => to;
}

/// <summary>The cell contains the name of anything that players can get: an item, a character, a recipe or a title.</summary>
public sealed class GiftAttribute()
    : RefersAttribute(typeof(dg.item.Index), typeof(dg.creature.Index), typeof(xd.SynthItemRecipe.Index), typeof(xd.XTitle.Index));

/// <summary>The cell contains the name of a model or icon. The field gets the checksum of the name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LookAttribute : Attribute;

/// <summary>The cell contains a date. The field gets the end of that day.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class LastDayAttribute : Attribute;

/// <summary>Other names that tables can use for this member of an enumeration.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AlsoAttribute(params string[] words) : Attribute
{
    public string[] Words => words;
}
