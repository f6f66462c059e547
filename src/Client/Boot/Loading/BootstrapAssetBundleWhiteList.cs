namespace Quorlane.Client.Boot;

/// <summary>Bundles that every screen may use, so that they are loaded before the first one and stay.</summary>
public static class BootstrapAssetBundleWhiteList
{
    public static readonly IReadOnlyList<string> AssetBundleWhiteList =
        ["shader", "ui", "system", "menu", "manpu", "anime_loading", "equip", "shadow", "effect", "emojiicon", "icon", "attribute_effect"];

    /// <summary>Those whose objects are kept in memory, too.</summary>
    public static readonly IReadOnlyList<string> CacheAssetBundleWhiteList = ["shader", "ui", "icon", "emojiicon"];
}
