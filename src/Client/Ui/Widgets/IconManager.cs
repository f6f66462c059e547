using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Loads icons and large pictures for the interface. Large pictures stay in memory as long as their owner exists.</summary>
public static class IconManager
{
    /// <summary>Returns an icon from a bundle; null if there is none. The old names of merged bundles still work.</summary>
    public static Sprite? GetIcon(string assetBundleName, string filename)
    {
        string bundle = assetBundleName == "uidungeon" ? "ui" : assetBundleName.ToLowerInvariant();
        if (bundle is "charaicon" or "enemyicon" or "itemicon" or "skillicon") bundle = "icon";
        return ResourceCache.LoadSync<Sprite>(bundle, filename);
    }

    public static Sprite? GetItemIcon(string filename, SceneObject? owner = null) => GetIcon("itemicon", filename);

    public static Sprite? GetCharaIcon(string filename, SceneObject? owner = null) => GetIcon("charaicon", filename);
    public static Sprite? GetUiICon(string filename, SceneObject? owner = null) => GetIcon("ui", filename);

    public static Sprite? GetClassIcon(dg.xclass.Index classIndex)
    {
        var row = GameData.Instance.GetClassDataInfo(classIndex);
        return GetIcon("ui", "UI_ClassIcon_" + GameData.Instance.ConvertKorvoString(row.ThumbnailId));
    }

    /// <summary>Returns the icon of a terrain. For NONE, returns the icon for indoor dungeons.</summary>
    public static Sprite? GetTerrainIcon(dg.terrain.Index index)
    {
        var row = GameData.Instance.GetTerrainDataInfo(index == dg.terrain.Index.NONE ? dg.terrain.Index.INDOOR : index);
        return GetIcon("ui", "Ui_Icon_ItemAreaIcon_" + row.Thumbnail.Text);
    }

    /// <summary>Returns a banner; null if its bundle is not loaded. This call does not keep the bundle in memory.</summary>
    public static Sprite? GetBannerSprite(string filename, SceneObject? owner = null) => ResourceCache.LoadSync<Sprite>(filename, filename);

    /// <summary>Loads a large picture. Resolves with null if the name is empty.</summary>
    public static Promise<Sprite?> GetLargeImage(string filename, SceneObject? owner) =>
        filename == "" ? Promise.Resolved<Sprite?>(null) : ResourceCache.LoadAndRefCount<Sprite>(filename, owner);

    /// <summary>
    /// Loads the large picture of an item. Use <see cref="GetLargeImage"/> for wanted posters, because each of them has its own bundle.
    /// </summary>
    public static Promise<Sprite?> GetItemPicture(string filename, SceneObject owner) => ResourceCache.LoadAndRefCountEx<Sprite>($"itempicture/{filename}", owner);

    public static Promise<Sprite?> GetEventBannerIcon(string filename, SceneObject? owner) => GetLargeImage(filename, owner);
    public static Promise<Sprite?> GetGachaBanner(string filename, SceneObject? owner) => GetLargeImage(filename, owner);

    /// <summary>Loads the large picture of a character. If an owner shows several, only the last one stays in memory.</summary>
    public static Promise<Sprite?> GetLargeImageCharacterDetailNomarl(string filename, SceneObject? owner) =>
        ResourceCache.LoadAndRefCountEx<Sprite>(PartOf(filename, 1), owner);

    /// <summary>Loads the picture that shows the whole figure of a character.</summary>
    public static Promise<Sprite?> GetLargeImageCharacterDetailFull(string filename, SceneObject? owner) => GetLargeImage(PartOf(filename, 2), owner);
    public static Promise<Sprite?> GetLargeImageCharacterDetailFullForDetail(string filename, SceneObject? owner) =>
        ResourceCache.LoadAndRefCountEx<Sprite>(PartOf(filename, 2), owner);

    static string PartOf(string filename, int part) => $"{filename}/{filename}${filename}_{part}";
}
