using System.Reflection;

namespace Quorlane.GameCore.Data;

/// <summary>A place in the rows of a master table that a column can fill: a field, or a value that shares its word with others.</summary>
sealed class Slot
{
    readonly FieldInfo? own;
    readonly MethodInfo? setter;

    Slot(FieldInfo own) => (this.own, Name, Type) = (own, own.Name, own.FieldType.GetElementType() ?? own.FieldType);
    Slot(MethodInfo setter) => (this.setter, Name, Type) = (setter, setter.Name["Set".Length..].TrimStart('_'), setter.GetParameters()[^1].ParameterType);

    public string Name { get; }
    /// <summary>The type of the value, or of each value in an array.</summary>
    public Type Type { get; }
    public bool IsArray => own?.FieldType.IsArray ?? setter!.GetParameters().Length > 1;
    /// <summary>Several words of one cell mean one value together.</summary>
    public bool IsFlags => Name.Equals("Flags", StringComparison.OrdinalIgnoreCase);

    /// <summary>The slot of a name, whatever the case.</summary>
    public static Slot? Find(Type row, string name)
    {
        const BindingFlags AnyCase = BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase;
        if (row.GetField(name, AnyCase) is { } own) return new(own);
        return (row.GetMethod("Set" + name, AnyCase) ?? row.GetMethod("set_" + name, AnyCase)) is { } setter ? new(setter) : null;
    }

    /// <param name="at">The place in an array.</param>
    public void Write(object row, int at, object value)
    {
        if (setter != null) setter.Invoke(row, IsArray ? [at, value] : [value]);
        else if (own!.GetValue(row) is not Array array) own.SetValue(row, value);
        else if (at >= array.Length) throw new FormatException($"{Name} has only {array.Length} places");
        else if (array.Rank == 2) array.SetValue(value, at / array.GetLength(1), at % array.GetLength(1));
        else array.SetValue(value, at);
    }

    public void Write(object row, string text) => ((sbyte[])own!.GetValue(row)!).Text = text;
    public uint Read(object row) => Convert.ToUInt32(own!.GetValue(row));
}
