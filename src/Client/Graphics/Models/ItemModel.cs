using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>What can be taken, and shows it.</summary>
public interface IModelAcquiredMode
{
    void SetAcquiredMode(bool bEnable);
}

/// <summary>An item or a trap on the floor.</summary>
public sealed class ItemModel : NormalModel, IModelAcquiredMode
{
    static readonly Color usual = new(0.5f, 0.5f, 0.5f), dim = new(0.25f, 0.25f, 0.25f);

    ItemModel(int nativeControlId, string path) : base(nativeControlId, path) { }

    /// <param name="resourcePath">The model in the bundle.</param>
    public static ItemModel CreateFromNative(int nativeControlId, string symbol, string bundlePath, string resourcePath) =>
        new(nativeControlId, $"{bundlePath}/{resourcePath}");

    /// <summary>What is taken already is only a dim memory.</summary>
    public void SetAcquiredMode(bool bEnable) => SetOverlayMaterialConditionColor(bEnable ? dim : usual);
}
