namespace Quorlane.Records;

/// <summary>Generates a method CopyTo for each of the given records. It copies the fields that have the same names in both.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CopiesToAttribute(params Type[] records) : Attribute
{
    public Type[] Records => records;
}

/// <summary>Marks a field that the method CopyTo does not copy, although it is a part of the record.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StaysBehindAttribute : Attribute;

public interface ICopiesTo<T>
{
    T CopyTo(T to);

    /// <summary>Copies an object to any record for which its class has a method CopyTo.</summary>
    static T Copy(object from, T to) => ((ICopiesTo<T>)from).CopyTo(to);
}
