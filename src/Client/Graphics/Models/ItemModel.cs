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
    static readonly Color NORMAL_CONDITION_COLOR = new(0.5f, 0.5f, 0.5f), ACQUIRED_CONDITION_COLOR = new(0.25f, 0.25f, 0.25f);

    bool m_bAcquiredMode;

    ItemModel(int nativeControlId, string path, bool bTrap) : base(nativeControlId, path)
    {
        ShadowIgnoreOptionFlag = true;
        // Only what the party knows of is there at all.
        SetSpotDependent(SpotDependentType.NONE);
        foreach (var renderer in m_aRenderer) renderer.CastsShadow = false;
        if (bTrap) return;
        SetupCircleShadow(bItem: true);
        SetCircleShadow(true);
    }

    /// <param name="resourcePath">The model in the bundle.</param>
    public static ItemModel CreateFromNative(int nativeControlId, string symbol, string bundlePath, string resourcePath) =>
        new(nativeControlId, $"{bundlePath}/{resourcePath}", bundlePath == "trap");

    /// <summary>What is taken already is only a dim memory. It never gets its shadow back.</summary>
    public void SetAcquiredMode(bool bEnable)
    {
        if (bEnable == m_bAcquiredMode) return;
        m_bAcquiredMode = bEnable;
        SetOverlayMaterialConditionColor(bEnable ? ACQUIRED_CONDITION_COLOR : NORMAL_CONDITION_COLOR);
        SetCircleShadow(false);
    }
}
