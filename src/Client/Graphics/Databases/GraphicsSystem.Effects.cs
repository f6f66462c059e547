using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>A sound that comes so many seconds after an effect's beginning.</summary>
    public readonly record struct SeData(string stSymbol, float fStartSec);

    /// <summary>A script function that is called so many seconds after an effect's beginning.</summary>
    public readonly record struct ScriptData(string stFunc, float fStartSec);

    /// <summary>What the game core tells about an effect.</summary>
    public sealed class EffectDatabaseParameter(DataExchangeByteMemoryStream from)
    {
        // In the order in which they stand there.
        public string stFileName { get; } = from.ReadString(Encoding.ASCII);
        public int sheetId { get; } = from.ReadS32();
        public SeData[] aSe { get; } = ReadCues(from, (name, second) => new SeData(name, second));
        public ScriptData[] aScript { get; } = ReadCues(from, (name, second) => new ScriptData(name, second));
        public bool bLoop { get; } = from.ReadBool();

        /// <summary>It follows the part of the body, and takes its turns and its size if wanted. Otherwise it stays where it began.</summary>
        public bool bBodyAttach { get; } = from.ReadBool();
        public bool bBodyAttachContinueRotate { get; } = from.ReadBool();
        public bool bBodyAttachContinueScale { get; } = from.ReadBool();
        public PlacementType ePlacementType { get; } = (PlacementType)from.ReadS32();

        /// <summary>Seconds in which it fades out.</summary>
        public float fRetireTime { get; } = from.ReadFixedF32();

        /// <summary>Its size and place on somebody who takes up nine cells.</summary>
        public float fBlock3Mag { get; } = from.ReadFixedF32();
        public Vector3 vBlock3Offset { get; } = ReadVector(from);

        public bool IsPlacementTypeAttach => ePlacementType is >= PlacementType.ATTACH_ROOT and <= PlacementType.ATTACH_L_HAND;

        static T[] ReadCues<T>(DataExchangeByteMemoryStream from, Func<string, float, T> make)
        {
            var cues = new T[from.ReadS32()];
            for (int i = 0; i < cues.Length; i++) cues[i] = make(from.ReadString(Encoding.ASCII), from.ReadS32());
            return cues;
        }
    }

    public EffectDatabaseParameter GetEffectDataFromNativeDatabase(uint symbol) => new(Ask(Bind.EffectDatabase_GetParameter, symbol));
}
