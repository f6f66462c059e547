using System.Numerics;
using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The model of a weapon or shield, and the bone that it is attached to.</summary>
    public sealed record EquipGraphicsDatabaseParameter(uint gfxSymbol, string stDataName, string stAttachBoneName, Vector3 vEffectOffset)
    {
        /// <summary>The text that stands for this item in animation names, such as "swd" in "walk_swd". The name of the item's model begins with it.</summary>
        public string stEquipMotionName => stDataName.Length < 3 ? "" : stDataName[..3];
    }

    public EquipGraphicsDatabaseParameter GetEquipGraphicsDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.EquipGraphicsDatabase_GetParameter, symbol);
        return new(symbol, stream.ReadString(Encoding.ASCII), stream.ReadString(Encoding.ASCII), ReadVector(stream));
    }
}
