namespace Quorlane.Records;

/// <summary>Describes the records that are sent with a message or its answer. They are written into a shared buffer of 32-bit numbers.</summary>
public abstract class Parcel
{
    /// <summary>Returns whether the sender has provided an object of the right type for these records.</summary>
    public abstract bool Fits(object? load);

    /// <summary>Writes the records at the index <paramref name="pt"/>. Returns the index after the last record. Reading works in the same way.</summary>
    public abstract int Write(uint[] words, int pt, object load);
    public abstract int Read(uint[] words, int pt, object load);

    /// <summary>Returns an object without data: a record with empty values, or an empty array if the number of records can vary.</summary>
    public abstract object CreateEmpty();
}

public sealed class One<T> : Parcel where T : class, IKorvo, new()
{
    public override bool Fits(object? load) => load is T;
    public override int Write(uint[] words, int pt, object load) => ((T)load).ExportToKorvoV8Stream(words, pt);
    public override int Read(uint[] words, int pt, object load) => ((T)load).ImportFromKorvoV8Stream(words, pt);
    public override object CreateEmpty() => new T();
}

/// <summary>An array with any number of records. Reading fills its first elements, and reuses the objects that are already there.</summary>
public sealed class Many<T> : Parcel where T : class, IKorvo, new()
{
    public override bool Fits(object? load) => load is T?[];
    public override int Write(uint[] words, int pt, object load) => KorvoV8.ExportToKorvoV8StreamLoop(words, (T?[])load, pt);
    public override int Read(uint[] words, int pt, object load) => KorvoV8.ImportFromKorvoV8StreamLoop(words, (T?[])load);
    public override object CreateEmpty() => Array.Empty<T>();
}

/// <summary>Several records of different types. The sender provides them in an array of objects, from the index <c>first</c> on.</summary>
public sealed class Several(int first, params Parcel[] parts) : Parcel
{
    public override bool Fits(object? load)
    {
        if (load is not object[] places || places.Length < first + parts.Length) return false;
        for (int i = 0; i < parts.Length; i++)
            if (!parts[i].Fits(places[first + i])) return false;
        return true;
    }

    public override int Write(uint[] words, int pt, object load)
    {
        for (int i = 0; i < parts.Length; i++) pt = parts[i].Write(words, pt, ((object[])load)[first + i]);
        return pt;
    }

    public override int Read(uint[] words, int pt, object load)
    {
        for (int i = 0; i < parts.Length; i++) pt = parts[i].Read(words, pt, ((object[])load)[first + i]);
        return pt;
    }

    public override object CreateEmpty() => (object[])[.. new object[first], .. parts.Select(part => part.CreateEmpty())];
}
