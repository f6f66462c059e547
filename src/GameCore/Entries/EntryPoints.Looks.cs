using System.Numerics;
using System.Text;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// Functions that describe models, pictures and surfaces to the client. "hash" is the CRC-32 of the name of the creature, model, picture or surface.
public static partial class EntryPoints
{
    /// <summary>Returns the id of a creature's model and pictures. It is the CRC-32 of their name.</summary>
    public static int CreatureDatabase_GetGraphicsHashSymbol(uint hash) => (int)Core.Files.Creatures.GetValueOrDefault(hash);

    public static void GraphicsDatabase_GetFileName(byte[] buffer, int length, int type, uint hash) =>
        WriteText(buffer, Core.Files.Find((FileKind)type, hash));

    public static void CharacterGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash)
    {
        Clear(buffer, length);
        if (!Core.Files.Figures.TryGetValue(hash, out var figure)) return;
        var stream = Open(buffer);
        // The client reads four names: the model, its texture, the picture for cut-ins, and one that is unused.
        string[] files = [figure.Model, figure.Skin, Core.Files.Find(FileKind.Standing, hash), ""];
        foreach (string file in files) stream.WriteString(file, Encoding.ASCII);
        const int UnusedSheet = 0;
        stream.WriteS32(UnusedSheet);
        const float BodyScale = 1, PictureScale = 1, WalkScale = 1;
        float[] shadowSize = [figure.ShadowWidth, figure.ShadowWidth];
        var offsetsFromBones = new float[12];
        float[] values = [BodyScale, PictureScale, figure.Pace, WalkScale, figure.Height, .. shadowSize, .. offsetsFromBones];
        foreach (float value in values) stream.WriteFixedF32(value);
        stream.WriteBool(figure.IsMonster);
    }

    public static void CharacterGraphicsDatabase_GetShaderStatusParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Surfaces.GetValueOrDefault(hash));

    public static void CharacterGraphicsDatabase_GetShaderStatusList(byte[] buffer, int length) => WriteList(buffer, Core.Surfaces.Keys);
    public static void CharacterGraphicsDatabase_GetList(byte[] buffer, int length) => WriteList(buffer, Core.Files.Figures.Keys);

    public static void CharacterMotionGraphicsDatabase_GetAllParameter(byte[] buffer, int length)
    {
        var movements = TableReader.Read<MovementLook>("movements");
        var stream = Open(buffer);
        stream.WriteS32(movements.Length);
        foreach (var movement in movements)
        {
            stream.WriteU32(Crc32.Of(movement.Code));
            stream.WriteLook(movement);
        }
    }

    public static void MapGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Places.GetValueOrDefault(hash));

    public static void GimmickGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Gimmicks.GetValueOrDefault(hash));

    public static void GimmickGraphicsDatabase_GetDungeonGimmickList(byte[] buffer, int length) =>
        WriteList(buffer, Core.Gimmicks.Where(look => look.Value.InDungeons).Select(look => look.Key));

    public static void EffectDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Effects.GetValueOrDefault(hash));

    public static void EffectDatabase_GetList(byte[] buffer, int length) => WriteList(buffer, Core.Effects.Keys);

    public static void ManpuGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Marks.GetValueOrDefault(hash) ?? UsualSign(Core.Files.Find(FileKind.Mark, hash)));

    static MarkLook UsualSign(string file) => new(file, overHead, PlacementType.Ex_SP1, Faces: true);

    /// <summary>The height of a sign above the head. It covers no face there, not even that of a character one cell behind.</summary>
    static readonly Vector3 overHead = new(0, 0.24f, 0);

    public static void ManpuGraphicsDatabase_GetList(byte[] buffer, int length) => WriteList(buffer, Core.Files.Marks.Select(Crc32.Of));

    public static void EquipGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Files.Equipment.GetValueOrDefault(hash));

    public static void EquipGraphicsDatabase_GetList(byte[] buffer, int length) => WriteList(buffer, Core.Files.Equipment.Keys);

    public static void CameraGraphicsDatabase_GetParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Cameras.GetValueOrDefault(hash));

    public static void CameraGraphicsDatabase_GetAnimationParameter(byte[] buffer, int length, uint hash) =>
        WriteLook(buffer, length, Core.Rides.GetValueOrDefault(hash)?.Code);

    /// <summary>Lists the bundles with motions that always stay loaded. The client then expects a second list, which is empty.</summary>
    public static int CommonMotionList_Load(byte[] buffer, int length)
    {
        var stream = Open(buffer);
        stream.WriteS32(Core.Files.Movements.Count);
        foreach (string bundle in Core.Files.Movements) stream.WriteString(bundle, Encoding.ASCII);
        stream.WriteS32(0);
        return 0;
    }

    /// <param name="look">The description of a model, an effect or a camera. If it is null, the client gets an empty record.</param>
    static void WriteLook(byte[] buffer, int length, object? look)
    {
        Clear(buffer, length);
        Open(buffer).WriteLook(look);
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
