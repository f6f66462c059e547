namespace Quorlane.Records;

/// <summary>The number by which texts, messages and tags are known instead of their names.</summary>
public static class SymbolHash
{
    /// <summary>Folds lower case onto upper case. The low four bits hold the length.</summary>
    public static uint Of(string name)
    {
        uint hash = 0;
        foreach (char unit in name) hash = hash * 131 + (unit & 0xDFu);
        return (uint)name.Length & 0xF | hash << 4 & 0x7FFFFFF0;
    }
}
