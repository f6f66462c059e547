using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

// Lists the symbols of all characters, effects, mood signs and items that have graphics data.
public sealed partial class GraphicsSystem
{
    public List<uint> GetCharacterList() => ReadList(Bind.CharacterGraphicsDatabase_GetList);
    public List<uint> GetEffectList() => ReadList(Bind.EffectDatabase_GetList);
    public List<uint> GetManpuList() => ReadList(Bind.ManpuGraphicsDatabase_GetList);
    public List<uint> GetEquipList() => ReadList(Bind.EquipGraphicsDatabase_GetList);
    public List<uint> GetCharacterShaderStatusList() => ReadList(Bind.CharacterGraphicsDatabase_GetShaderStatusList);

    /// <summary>Returns the symbol under which the graphics data of a creature is stored.</summary>
    public uint ConvertCreatureSymbolToGraphicsSymbol(uint creatureSymbol) => (uint)Bind.CreatureDatabase_GetGraphicsHashSymbol(creatureSymbol);

    static List<uint> ReadList(Action<byte[], int> readSymbols)
    {
        readSymbols(DataExchangeShareBuffer, DataExchangeShareBuffer.Length);
        var stream = Open(DataExchangeShareBuffer);
        return [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => stream.ReadU32())];
    }
}
