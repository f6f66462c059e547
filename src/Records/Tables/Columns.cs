namespace Quorlane.Records;

// Attributes for the columns of tables. A column fills the field with the same name. These attributes declare all exceptions.

/// <summary>Names the column that fills this field. In a field of flags, "yes" sets the flag with the name of the column.</summary>
/// <param name="word">Which word of each entry the field gets. In "slime 10; rat 5", word 1 is the number.</param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property | AttributeTargets.Method, AllowMultiple = true)]
public class ColumnAttribute(string name, int word = 0) : Attribute
{
    public string Name => name;
    public int Word => word;
}

/// <summary>The cell contains a text for players. The field gets the ID of the text.</summary>
public sealed class TextAttribute(string name = "") : ColumnAttribute(name);

/// <summary>The cell contains names. Each name is looked up in the given types, which are enumerations or the keys of tables.</summary>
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
