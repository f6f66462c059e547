namespace Quorlane.Records;

/// <summary>Records that travel with a message. They stand in the shared words from the first one on.</summary>
public abstract class Parcel
{
    /// <summary>Whether the sender holds the right records for it.</summary>
    public abstract bool Fits(object? load);

    /// <summary>Like those of a record, these give the index behind what they handled.</summary>
    public abstract int Write(uint[] words, int pt, object load);
    public abstract int Read(uint[] words, int pt, object load);

    /// <summary>Records without content, or a list without records.</summary>
    public abstract object CreateEmpty();
}

public sealed class One<T> : Parcel where T : class, IKorvo, new()
{
    public override bool Fits(object? load) => load is T;
    public override int Write(uint[] words, int pt, object load) => ((T)load).ExportToKorvoV8Stream(words, pt);
    public override int Read(uint[] words, int pt, object load) => ((T)load).ImportFromKorvoV8Stream(words, pt);
    public override object CreateEmpty() => new T();
}

/// <summary>An array of any length. Reading fills its first places.</summary>
public sealed class Many<T> : Parcel where T : class, IKorvo, new()
{
    public override bool Fits(object? load) => load is T?[];
    public override int Write(uint[] words, int pt, object load) => KorvoV8.ExportToKorvoV8StreamLoop(words, (T?[])load, pt);
    public override int Read(uint[] words, int pt, object load) => KorvoV8.ImportFromKorvoV8StreamLoop(words, (T?[])load);
    public override object CreateEmpty() => Array.Empty<T>();
}

/// <summary>Different records one after another, which the sender holds in an array from place <paramref name="first"/> on.</summary>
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
