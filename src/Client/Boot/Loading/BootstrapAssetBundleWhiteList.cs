namespace Quorlane.Client.Boot;

/// <summary>The bundles that many screens use. They are loaded before the player enters the game, and stay loaded.</summary>
public static class BootstrapAssetBundleWhiteList
{
    public static readonly IReadOnlyList<string> AssetBundleWhiteList =
        ["shader", "ui", "system", "menu", "manpu", "anime_loading", "equip", "shadow", "effect", "emojiicon", "icon", "attribute_effect"];

    /// <summary>The bundles whose pictures stay in the graphics memory when it is cleared.</summary>
    public static readonly IReadOnlyList<string> CacheAssetBundleWhiteList = ["shader", "ui", "icon", "emojiicon"];
}
