using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>A sound that an effect plays, and how many seconds after the effect's start.</summary>
    public readonly record struct SeData(string stSymbol, float fStartSec);

    /// <summary>A script function that an effect calls, and how many seconds after the effect's start.</summary>
    public readonly record struct ScriptData(string stFunc, float fStartSec);

    /// <summary>The graphics data of an effect.</summary>
    public sealed class EffectDatabaseParameter(DataExchangeByteMemoryStream from)
    {
        // The properties are read from top to bottom, in the order in which the game core writes them.
        public string stFileName { get; } = from.ReadString(Encoding.ASCII);
        public int sheetId { get; } = from.ReadS32();
        public SeData[] aSe { get; } = ReadCues(from, (sound, second) => new SeData(sound, second));
        public ScriptData[] aScript { get; } = ReadCues(from, (function, second) => new ScriptData(function, second));
        public bool bLoop { get; } = from.ReadBool();

        /// <summary>Whether the effect follows the figure that it belongs to, instead of staying where it started.</summary>
        public bool bBodyAttach { get; } = from.ReadBool();
        /// <summary>Whether an effect that follows a figure also copies the figure's rotation.</summary>
        public bool bBodyAttachContinueRotate { get; } = from.ReadBool();
        /// <summary>Whether an effect that follows a figure also copies the figure's scale.</summary>
        public bool bBodyAttachContinueScale { get; } = from.ReadBool();
        public PlacementType ePlacementType { get; } = (PlacementType)from.ReadS32();

        /// <summary>How many seconds the effect takes to fade out; 0 to only stop new particles.</summary>
        public float fRetireTime { get; } = from.ReadFixedF32();

        /// <summary>The scale of the effect on a figure that takes up 3 x 3 cells. No code reads this value.</summary>
        public float fBlock3Mag { get; } = from.ReadFixedF32();
        /// <summary>The offset of the effect on a figure that takes up 3 x 3 cells. No code reads this value.</summary>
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
