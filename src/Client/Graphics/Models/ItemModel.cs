using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A model of an item that can be drawn darker, to show that the party has already held the item.</summary>
public interface IModelAcquiredMode
{
    void SetAcquiredMode(bool bEnable);
}

/// <summary>An item or a trap on the floor.</summary>
public sealed class ItemModel : NormalModel, IModelAcquiredMode
{
    static readonly Color NORMAL_CONDITION_COLOR = new(0.5f, 0.5f, 0.5f), ACQUIRED_CONDITION_COLOR = new(0.25f, 0.25f, 0.25f);

    bool isAcquired;

    ItemModel(int nativeControlId, string path, bool bTrap) : base(nativeControlId, path)
    {
        ShadowIgnoreOptionFlag = true;
        // Stay visible in the dark, because the game core only creates the items that the party knows of.
        SetSpotDependent(SpotDependentType.NONE);
        foreach (var renderer in renderers) renderer.CastsShadow = false;
        if (bTrap) return;
        SetupCircleShadow(bItem: true);
        SetCircleShadow(true);
    }

    /// <param name="resourcePath">The name of the model in its bundle.</param>
    public static ItemModel CreateFromNative(int nativeControlId, string symbol, string bundlePath, string resourcePath) =>
        new(nativeControlId, $"{bundlePath}/{resourcePath}", bundlePath == "trap");

    /// <summary>Makes the item darker (true) if the party has already held it, or normal again (false). Both changes also remove its shadow.</summary>
    public void SetAcquiredMode(bool bEnable)
    {
        if (bEnable == isAcquired) return;
        isAcquired = bEnable;
        SetOverlayMaterialConditionColor(bEnable ? ACQUIRED_CONDITION_COLOR : NORMAL_CONDITION_COLOR);
        SetCircleShadow(false);
    }
}
