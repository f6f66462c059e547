using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

// Everything that has a look, by the symbols that ask for it.
public sealed partial class GraphicsSystem
{
    public List<uint> GetCharacterList() => ReadList(Bind.CharacterGraphicsDatabase_GetList);
    public List<uint> GetEffectList() => ReadList(Bind.EffectDatabase_GetList);
    public List<uint> GetManpuList() => ReadList(Bind.ManpuGraphicsDatabase_GetList);
    public List<uint> GetEquipList() => ReadList(Bind.EquipGraphicsDatabase_GetList);
    public List<uint> GetCharacterShaderStatusList() => ReadList(Bind.CharacterGraphicsDatabase_GetShaderStatusList);

    /// <summary>The look of a kind of creature.</summary>
    public uint ConvertCreatureSymbolToGraphicsSymbol(uint creatureSymbol) => (uint)Bind.CreatureDatabase_GetGraphicsHashSymbol(creatureSymbol);

    static List<uint> ReadList(Action<byte[], int> ask)
    {
        ask(DataExchangeShareBuffer, DataExchangeShareBuffer.Length);
        var stream = Open(DataExchangeShareBuffer);
        return [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => stream.ReadU32())];
    }
}
