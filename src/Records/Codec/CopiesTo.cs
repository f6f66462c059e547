namespace Quorlane.Records;

/// <summary>
/// Many records tell parts of the same thing. This gives a class a method CopyTo for each of them, which copies what both call alike. Where the other
/// tells of several what this one tells of one, or the other way round, the method also takes the place.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CopiesToAttribute(params Type[] records) : Attribute
{
    public Type[] Records => records;
}

/// <summary>The field travels, but whoever gets the record leaves it out.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StaysBehindAttribute : Attribute;

public interface ICopiesTo<T>
{
    T CopyTo(T to);

    /// <summary>For whoever fills any of the records that a class copies to.</summary>
    static T Copy(object from, T to) => ((ICopiesTo<T>)from).CopyTo(to);
}
