using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The graphics data of a figure, in the order in which the game core writes it.</summary>
    public sealed class CharacterDatabaseParameter(uint symbol, DataExchangeByteMemoryStream from)
    {
        public uint gfxSymbol { get; } = symbol;
        public string stFileName { get; } = from.ReadString(Encoding.ASCII);
        public string stTextureName { get; } = from.ReadString(Encoding.ASCII);
        public string stCutPictureName { get; } = from.ReadString(Encoding.ASCII);
        public string stCutInName { get; } = from.ReadString(Encoding.ASCII);
        public int sheetId { get; } = from.ReadS32();
        // Two factors for the model's size, the second only for pictures. Then two for the speed of animations, the second only for walking.
        public float fBaseScale { get; } = from.ReadFixedF32();
        public float fRenderTextureScale { get; } = from.ReadFixedF32();
        public float fMotionScale { get; } = from.ReadFixedF32();
        public float fWalkScale { get; } = from.ReadFixedF32();
        public float fFlyHeight { get; } = from.ReadFixedF32();
        public float fShadowW { get; } = from.ReadFixedF32();
        public float fShadowH { get; } = from.ReadFixedF32();
        // A "null" is a point of the body. The head and the mouth are given relative to the neck, and held items relative to the hands.
        public Vector3 vNullHeadOffset { get; } = ReadVector(from);
        public Vector3 vNullMouthOffset { get; } = ReadVector(from);
        public Vector3 vNullRightHandOffset { get; } = ReadVector(from);
        public Vector3 vNullLeftHandOffset { get; } = ReadVector(from);
        public bool bMonster { get; } = from.ReadBool();
    }

    public CharacterDatabaseParameter GetCharacterDataFromNativeDatabase(uint symbol) =>
        new(symbol, Ask(Bind.CharacterGraphicsDatabase_GetParameter, symbol));

    /// <summary>What an animation changes about a figure: the expression of its face, and whether it hides the items in its hands.</summary>
    public sealed record CharacterMotionDatabaseParameter(string stFileName, int eEyeType, bool bEquipVisibleOff);

    readonly Dictionary<uint, CharacterMotionDatabaseParameter> characterMotions = [];

    public void AllGetCharacterMotionDataFromNativeDatabase()
    {
        var list = new byte[MotionListSize];
        Bind.CharacterMotionGraphicsDatabase_GetAllParameter(list, list.Length);
        var stream = Open(list);
        characterMotions.Clear();
        for (int count = stream.ReadS32(); count > 0; count--)
        {
            uint symbol = stream.ReadU32();
            string fileName = stream.ReadString(Encoding.ASCII);
            int eyeType = stream.ReadS32();
            bool hidesHeldItems = stream.ReadBool();
            characterMotions.Add(symbol, new(fileName, eyeType, hidesHeldItems));
        }
    }
    const int MotionListSize = 0x10000;

    public CharacterMotionDatabaseParameter? GetCharacterMotionDatabaseParameter(string fileName) =>
        characterMotions.GetValueOrDefault(Crc32.Of(fileName));
}
