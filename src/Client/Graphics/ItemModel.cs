using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>What can be taken, and shows it.</summary>
public interface IModelAcquiredMode
{
    void SetAcquiredMode(bool bEnable);
}

/// <summary>An item or a trap on the floor.</summary>
public sealed class ItemModel : NormalModel, IModelAcquiredMode
{
    ItemModel(int nativeControlId, string path) : base(nativeControlId, path) { }

    /// <param name="resourcePath">The model in the bundle.</param>
    public static ItemModel CreateFromNative(int nativeControlId, string symbol, string bundlePath, string resourcePath) =>
        new(nativeControlId, $"{bundlePath}/{resourcePath}");

    [Pending] public void SetAcquiredMode(bool bEnable) { }
}
