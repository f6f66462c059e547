namespace Quorlane.Records;

/// <summary>A record that the client and the game core exchange. It can write itself as 32-bit words, and read itself from them.</summary>
public interface IKorvo
{
    /// <summary>Returns the first word of the record, which identifies its type.</summary>
    uint GetMagic();

    /// <summary>Reads the record from the word with the index <paramref name="pt"/> on. Returns the index after the record.</summary>
    int ImportFromKorvoV8Stream(uint[] buffer, int pt);

    /// <summary>Writes the record from the word with the index <paramref name="pt"/> on. Returns the index after the record.</summary>
    int ExportToKorvoV8Stream(uint[] buffer, int pt);
}
