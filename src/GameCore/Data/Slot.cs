using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>A value in the rows of a master table that a column can fill: a whole field, or a value that shares its field with others.</summary>
sealed class Slot
{
    readonly FieldInfo? own;
    readonly PropertyInfo? shared;
    readonly MethodInfo? setter;
    readonly ColumnAttribute[] columns;

    /// <param name="told">The member with the attributes: the field, the property, or the method that reads the value.</param>
    Slot(string name, Type type, MemberInfo told)
    {
        Name = name;
        Type = type.GetElementType() ?? type;
        own = told as FieldInfo;
        shared = told as PropertyInfo;
        var attributes = Attribute.GetCustomAttributes(told);
        columns = [.. attributes.OfType<ColumnAttribute>()];
        Subjects = attributes.OfType<RefersAttribute>().FirstOrDefault()?.To ?? (Type.IsEnum ? [Type] : []);
        IsText = columns is [TextAttribute];
        IsLook = attributes.Any(attribute => attribute is LookAttribute);
        IsLastDay = attributes.Any(attribute => attribute is LastDayAttribute);
    }

    Slot(string name, MethodInfo setter, MemberInfo told) : this(name, setter.GetParameters()[^1].ParameterType, told) => this.setter = setter;

    public string Name { get; }
    /// <summary>The type of the value. For an array, the type of its entries.</summary>
    public Type Type { get; }
    /// <summary>What a cell can name here: rows of these tables, or members of these enumerations.</summary>
    public Type[] Subjects { get; }
    public bool IsText { get; }
    public bool IsLook { get; }
    public bool IsLastDay { get; }
    public bool IsArray => own?.FieldType.IsArray ?? setter!.GetParameters().Length > 1;
    public bool IsWord => IsArray && Type == typeof(sbyte) && own != null;
    /// <summary>Whether all words of a cell together make one value.</summary>
    public bool IsFlags => Subjects is [var only] && only.IsDefined(typeof(FlagsAttribute));

    public static Slot[] Of(Type row) =>
    [
        .. row.GetFields(BindingFlags.Public | BindingFlags.Instance).Select(field => new Slot(field.Name, field.FieldType, field)),
        .. from property in row.GetProperties() where property.CanWrite select new Slot(property.Name, property.SetMethod!, property),
        .. from method in row.GetMethods()
           where method.Name.StartsWith("Set")
           let name = method.Name["Set".Length..]
           select new Slot(name, method, row.GetMethod("Get" + name) ?? row.GetMethod("Is" + name) ?? row.GetMethod("get" + name) ?? method),
    ];

    /// <summary>
    /// Returns the slots that a column fills, in the order of the words in its cells. If no slot names the column in an attribute, the column fills the slot
    /// with its own name.
    /// </summary>
    public static Slot[] Filled(Slot[] all, string column)
    {
        var claimed = from slot in all from told in slot.columns where told.Name == column orderby told.Word select slot;
        string name = column.Replace(" ", "");
        return [.. claimed.DefaultIfEmpty(Array.Find(all, slot => slot.Name.Equals(name, StringComparison.OrdinalIgnoreCase))).OfType<Slot>()];
    }

    /// <param name="at">The index in an array. It is ignored for a single value.</param>
    public void Write(object row, int at, object value)
    {
        if (setter != null) setter.Invoke(row, IsArray ? [at, value] : [value]);
        else if (own!.GetValue(row) is not Array array) own.SetValue(row, value);
        else if (at >= array.Length) throw new FormatException($"{Name} can hold only {array.Length} values");
        else if (array.Rank == 2) array.SetValue(value, at / array.GetLength(1), at % array.GetLength(1));
        else array.SetValue(value, at);
    }

    public void Write(object row, string text) => ((sbyte[])own!.GetValue(row)!).Text = text;
    public uint Read(object row) => Convert.ToUInt32(shared != null ? shared.GetValue(row) : own!.GetValue(row));
}
