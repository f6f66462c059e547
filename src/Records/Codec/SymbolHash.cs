namespace Quorlane.Records;

/// <summary>Calculates the hashes that identify texts, messages and tags instead of their names.</summary>
public static class SymbolHash
{
    /// <summary>Returns the hash of a name. Upper and lower case make no difference. The low four bits are the length of the name.</summary>
    public static uint Of(string name)
    {
        uint hash = 0;
        foreach (char unit in name) hash = hash * 131 + (unit & 0xDFu);
        return (uint)name.Length & 0xF | hash << 4 & 0x7FFFFFF0;
    }
}
