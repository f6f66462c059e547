using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>The place in a row that stores the value of a column: a whole field, or some bits of a field.</summary>
sealed class Slot
{
    /// <summary>The field that stores only this value; null if the value is packed into one field together with other values.</summary>
    readonly FieldInfo? ownField;
    /// <summary>The property that reads this value if several values share one field; null if the value has a field of its own or a Get method.</summary>
    readonly PropertyInfo? sharedProperty;
    /// <summary>The method that writes this value if several values share one field; null if the value has a field of its own.</summary>
    readonly MethodInfo? setter;
    readonly ColumnAttribute[] columns;

    /// <param name="member">The row's field, property or method for this value. Its attributes tell which columns fill it, and how.</param>
    Slot(string name, Type type, MemberInfo member)
    {
        Name = name;
        Type = type.GetElementType() ?? type;
        ownField = member as FieldInfo;
        sharedProperty = member as PropertyInfo;
        var attributes = Attribute.GetCustomAttributes(member);
        columns = [.. attributes.OfType<ColumnAttribute>()];
        ReferencedTypes = attributes.OfType<RefersAttribute>().FirstOrDefault()?.To ?? (Type.IsEnum ? [Type] : []);
        StoresTextId = columns is [TextAttribute];
        IsLookName = attributes.Any(attribute => attribute is LookAttribute);
        IsLastDay = attributes.Any(attribute => attribute is LastDayAttribute);
    }

    Slot(string name, MethodInfo setter, MemberInfo member) : this(name, setter.GetParameters()[^1].ParameterType, member) => this.setter = setter;

    public string Name { get; }
    /// <summary>The type of the value. For an array, the type of its entries.</summary>
    public Type Type { get; }
    /// <summary>The enumerations whose member names a cell can contain. For the keys of a table, it can also contain the code of a row.</summary>
    public Type[] ReferencedTypes { get; }
    /// <summary>Whether the column contains texts that players read. The row stores the ids of these texts.</summary>
    public bool StoresTextId { get; }
    /// <summary>Whether the column contains names of looks, such as the name of a model. The row stores the CRC-32 of the name.</summary>
    public bool IsLookName { get; }
    /// <summary>Whether the column contains the last day of a period. The row stores the end of that day.</summary>
    public bool IsLastDay { get; }
    public bool IsArray => ownField?.FieldType.IsArray ?? setter!.GetParameters().Length > 1;
    /// <summary>Whether the row stores the text of the cell as an array of characters, and not as an id.</summary>
    public bool StoresCharacters => IsArray && Type == typeof(sbyte) && ownField != null;
    /// <summary>Whether a cell can name several flags, which are combined into one value.</summary>
    public bool IsFlags => ReferencedTypes is [var subject] && subject.IsDefined(typeof(FlagsAttribute));

    /// <summary>Returns a slot for each value of a row: fields, properties, and pairs of methods such as GetLevel and SetLevel.</summary>
    public static Slot[] Of(Type row)
    {
        var fields = row.GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => new Slot(field.Name, field.FieldType, field));
        var properties = row.GetProperties().Where(property => property.CanWrite).Select(property => new Slot(property.Name, property.SetMethod!, property));
        var setters = row.GetMethods().Where(method => method.Name.StartsWith("Set")).Select(setter => ForSetter(row, setter));
        return [.. fields, .. properties, .. setters];
    }

    static Slot ForSetter(Type row, MethodInfo setter)
    {
        string name = setter.Name["Set".Length..];
        var getter = row.GetMethod("Get" + name) ?? row.GetMethod("Is" + name) ?? row.GetMethod("get" + name);
        return new(name, setter, getter ?? setter);
    }

    /// <summary>Returns the slots that a column fills. If an entry has several words, such as "slime 10", each slot stores one of them.</summary>
    public static Slot[] FindForColumn(Slot[] all, string column)
    {
        var slotsNamingColumn = from slot in all from attribute in slot.columns where attribute.Name == column orderby attribute.Word select slot;
        Slot[] filled = [.. slotsNamingColumn];
        if (filled.Length > 0) return filled;
        string name = column.Replace(" ", "");
        return Array.Find(all, slot => slot.Name.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } slotOfName ? [slotOfName] : [];
    }

    /// <param name="index">The index in an array. It is ignored for a single value.</param>
    public void Write(object row, int index, object value)
    {
        if (setter != null)
        {
            setter.Invoke(row, IsArray ? [index, value] : [value]);
            return;
        }
        // A value without a setter method has a field of its own.
        if (ownField!.GetValue(row) is Array array) WriteIntoArray(array, index, value);
        else ownField.SetValue(row, value);
    }

    void WriteIntoArray(Array array, int index, object value)
    {
        if (index >= array.Length) throw new FormatException($"{Name} can hold only {array.Length} values");
        // In an array with two dimensions, the index counts all places row by row.
        if (array.Rank == 2) array.SetValue(value, index / array.GetLength(1), index % array.GetLength(1));
        else array.SetValue(value, index);
    }

    public void Write(object row, string text) => ((sbyte[])ownField!.GetValue(row)!).Text = text;
    public uint Read(object row) => Convert.ToUInt32(sharedProperty != null ? sharedProperty.GetValue(row) : ownField!.GetValue(row));
}
