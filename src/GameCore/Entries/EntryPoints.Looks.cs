using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// How things look, by the checksums of names that rows of master tables have for it.
public static partial class EntryPoints
{
    /// <summary>The look of a creature, by the checksum of its code.</summary>
    public static int CreatureDatabase_GetGraphicsHashSymbol(uint hash) => (int)Core.Files.Creatures.GetValueOrDefault(hash);

    public static void GraphicsDatabase_GetFileName(byte[] buffer, int length, int type, uint hash) => WriteText(buffer, Core.Files.Find((FileKind)type, hash));

    [Pending] public static void CharacterGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);
    [Pending] public static void CharacterGraphicsDatabase_GetShaderStatusParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);
    [Pending] public static void CharacterGraphicsDatabase_GetShaderStatusList(byte[] buffer, int length) => Clear(buffer, length);
    [Pending] public static void CharacterGraphicsDatabase_GetList(byte[] buffer, int length) => Clear(buffer, length);
    [Pending] public static void CharacterMotionGraphicsDatabase_GetAllParameter(byte[] buffer, int length) => Clear(buffer, length);

    public static void MapGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash)
    {
        Clear(buffer, length);
        Core.Places.Write(hash, Open(buffer));
    }

    [Pending] public static void GimmickGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);
    [Pending] public static void GimmickGraphicsDatabase_GetDungeonGimmickList(byte[] buffer, int length) => Clear(buffer, length);
    [Pending] public static void EffectDatabase_GetParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);
    [Pending] public static void EffectDatabase_GetList(byte[] buffer, int length) => Clear(buffer, length);
    [Pending] public static void ManpuGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);
    [Pending] public static void ManpuGraphicsDatabase_GetList(byte[] buffer, int length) => Clear(buffer, length);

    public static void EquipGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash)
    {
        Clear(buffer, length);
        if (!Core.Files.Equipment.TryGetValue(hash, out var held)) return;
        var stream = Open(buffer);
        stream.WriteString(held.Model, Encoding.ASCII);
        stream.WriteString(held.Bone, Encoding.ASCII);
        stream.WriteVector3FixedF32(new(0, held.Tip, 0));
    }

    public static void EquipGraphicsDatabase_GetList(byte[] buffer, int length) => WriteList(buffer, Core.Files.Equipment.Keys);

    public static void CameraGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash)
    {
        Clear(buffer, length);
        Core.Cameras.Write(hash, buffer);
    }

    [Pending] public static void CameraGraphicsDatabase_GetAnimationParameter(byte[] buffer, int length, uint hash) => Clear(buffer, length);

    [Pending] public static int CommonMotionList_Load(byte[] buffer, int length)
    {
        Clear(buffer, length);
        return 0;
    }

    static void WriteList(byte[] buffer, IEnumerable<uint> looks)
    {
        uint[] all = [.. looks];
        var stream = Open(buffer);
        stream.WriteS32(all.Length);
        foreach (uint look in all) stream.WriteU32(look);
    }

    static DataExchangeByteMemoryStream Open(byte[] buffer)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(buffer);
        return stream;
    }
}
