namespace Quorlane.Records;

/// <summary>What the client and the game core hand to each other: it writes itself as a run of 32-bit words and reads itself back.</summary>
public interface IKorvo
{
    /// <summary>The first word, which tells this kind of record from all others.</summary>
    uint GetMagic();

    /// <summary>Reads the record that begins at word <paramref name="pt"/> and returns the index behind it.</summary>
    int ImportFromKorvoV8Stream(uint[] buffer, int pt);

    /// <summary>Writes the record from word <paramref name="pt"/> on and returns the index behind it.</summary>
    int ExportToKorvoV8Stream(uint[] buffer, int pt);
}
