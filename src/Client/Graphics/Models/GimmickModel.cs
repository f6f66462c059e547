using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Something on the floor that does something.</summary>
public sealed class GimmickModel : NormalModel
{
    GimmickModel(int nativeControlId, string path) : base(nativeControlId, path) { }

    public static GimmickModel CreateDungeonGimmick(int nativeControlId, uint gfxSymbol)
    {
        string name = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, GraphicsSystem.DatabaseGetFileType.GIMMICK);
        return new(nativeControlId, $"{name}/{name}");
    }
}
