/*
 * Creates floor gimmick models from a graphics symbol, which the factory turns into the path for
 * the private constructor.
 */
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>Something on the floor that does something.</summary>
public sealed class GimmickModel : NormalModel
{
    GimmickModel(int nativeControlId, string path) : base(nativeControlId, path) { }

    public static GimmickModel CreateDungeonGimmick(int nativeControlId, uint gfxSymbol)
    {
        string name = LookNames.Model(gfxSymbol);
        // The name is both bundle and model, so "abc" gives "abc/abc".
        return new(nativeControlId, $"{name}/{name}");
    }
}
