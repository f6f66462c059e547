using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>A weapon or shield, and the bone that it hangs from.</summary>
    public sealed record EquipGraphicsDatabaseParameter(uint gfxSymbol, string stDataName, string stAttachBoneName, Vector3 vEffectOffset)
    {
        /// <summary>Whoever holds it moves by it: "swd" for "swd01".</summary>
        public string stEquipMotionName => stDataName.Length < 3 ? "" : stDataName[..3];
    }

    public EquipGraphicsDatabaseParameter GetEquipGraphicsDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.EquipGraphicsDatabase_GetParameter, symbol);
        return new(symbol, stream.ReadString(Encoding.ASCII), stream.ReadString(Encoding.ASCII), ReadVector(stream));
    }
}
