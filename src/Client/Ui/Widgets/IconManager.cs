using Quorlane.Client.Assets;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>
/// Where the interface finds its pictures. Small icons are there at once, or none when their bundle has not loaded. Large images come with a
/// promise, and their bundle then stays loaded as long as the owner lives.
/// </summary>
public static class IconManager
{
    /// <summary>Several sets of icons share a bundle; older names still lead there.</summary>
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

    /// <summary>No terrain counts as the first.</summary>
    public static Sprite? GetTerrainIcon(dg.terrain.Index index)
    {
        var row = GameData.Instance.GetTerrainDataInfo(index == dg.terrain.Index.NONE ? dg.terrain.Index.INDOOR : index);
        return GetIcon("ui", "Ui_Icon_ItemAreaIcon_" + row.Thumbnail.Text);
    }

    /// <summary>A banner whose bundle has loaded. Nothing keeps it loaded.</summary>
    public static Sprite? GetBannerSprite(string filename, SceneObject? owner = null) => ResourceCache.LoadSync<Sprite>(filename, filename);

    /// <summary>Without a name there is no picture.</summary>
    public static Promise<Sprite?> GetLargeImage(string filename, SceneObject? owner) =>
        filename == "" ? Promise.Resolved<Sprite?>(null) : ResourceCache.LoadAndRefCount<Sprite>(filename, owner);

    /// <summary>An item for an owner that is about it alone. Those of wanted persons have bundles of their own.</summary>
    public static Promise<Sprite?> GetItemPicture(string filename, SceneObject owner) => ResourceCache.LoadAndRefCountEx<Sprite>($"itempicture/{filename}", owner);

    public static Promise<Sprite?> GetEventBannerIcon(string filename, SceneObject? owner) => GetLargeImage(filename, owner);
    public static Promise<Sprite?> GetGachaBanner(string filename, SceneObject? owner) => GetLargeImage(filename, owner);

    /// <summary>A character's picture for an owner that shows one after another and keeps only the last.</summary>
    public static Promise<Sprite?> GetLargeImageCharacterDetailNomarl(string filename, SceneObject? owner) =>
        ResourceCache.LoadAndRefCountEx<Sprite>(PartOf(filename, 1), owner);

    /// <summary>The same character's full figure.</summary>
    public static Promise<Sprite?> GetLargeImageCharacterDetailFull(string filename, SceneObject? owner) => GetLargeImage(PartOf(filename, 2), owner);
    public static Promise<Sprite?> GetLargeImageCharacterDetailFullForDetail(string filename, SceneObject? owner) =>
        ResourceCache.LoadAndRefCountEx<Sprite>(PartOf(filename, 2), owner);

    static string PartOf(string filename, int part) => $"{filename}/{filename}${filename}_{part}";
}
