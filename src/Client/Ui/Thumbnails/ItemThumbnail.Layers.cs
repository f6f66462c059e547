namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class draws the item in layers: its background, its image, the face of its wearer, and the marks.</summary>
public sealed partial class ItemThumbnail
{
    const float DigitWidth = 15;

    CallbackGraphics? itemRenderer_, faceRenderer_, topRenderer_;
    Sprite? itemIcon_, faceSprite_;
    Color itemColor_;

    /// <summary>The position and the scale of the wearer's face. If a name covers the icon, there is only room for a small face.</summary>
    (float X, float Y, float Scale) OwnerPlace => ShowOnName ? (41, -42, 0.62f) : (30, -27, 1);
    (float X, float Y) LockPlace => ShowOnName ? (-4, -46) : (-49, 2);
    static readonly (float X, float Y) center = (0, 0), topRight = (42, 38), bottomRight = (29, -29);

    protected override void MakeLayers()
    {
        itemRenderer_ = MakeLayer("Item", mesh => Add(mesh, itemIcon_, 0, 0, Dimmed(itemColor_)));
        faceRenderer_ = MakeLayer("Face", mesh => Add(mesh, faceSprite_, OwnerPlace.X - 1, OwnerPlace.Y + 2, Color, 0.6f * OwnerPlace.Scale));
        faceRenderer_.Object.Add<RoundCut>();
        topRenderer_ = MakeLayer("Top", DrawMarks);
    }

    void FindPictures()
    {
        string? face = Owner?.FaceThumbnail;
        faceSprite_ = face == null ? null : IconManager.GetCharaIcon(face);
        bool hasIcon = item_ != null && item_.IconImage != "";
        itemIcon_ = hasIcon ? FindItemIcon(item_!.IconImage) : null;
        // Print the face of a wanted person in sepia, as on an old poster.
        bool isPoster = item_ != null && item_.IsWanted && item_.Thumbnail.Contains("Face");
        itemColor_ = isPoster ? Theme.Color("thumb-poster") : Color.White;
        itemRenderer_!.Source = itemIcon_?.Texture;
        faceRenderer_!.Source = faceSprite_?.Texture;
    }

    static Sprite? FindItemIcon(string name) => IconManager.GetItemIcon(name) ?? IconManager.GetItemIcon("debugicon");

    protected override void Populate(UiMesh mesh)
    {
        if (item_ == null) return;
        bool isEmpty = item_.Id == 0;
        bool isRecipe = IsRecipe && !isEmpty;
        string background = isRecipe ? "Ui_Icon_BG_Recipe" : Plate;
        bool isChosen = Active && !isEmpty;
        if (isEmpty || ShowFrameImage) Add(mesh, UiSprite(Frame), x: 0, y: 0, FrameColor);
        if (isEmpty || ShowBackGroundImage) Add(mesh, UiSprite(background), x: 0, y: 0, Dimmed(PlateColor(item_)));
        if (isChosen) Add(mesh, UiSprite(Frame), x: 0, y: 0, Theme.Color("thumb-chosen"));
    }

    static Color PlateColor(Item item)
    {
        if (item.Id == 0) return Theme.Color("plate-empty");
        if (item.IsGeneralColor) return Theme.Color("plate-other");
        return Theme.Color(item.UpperLevel < 1 ? "plate-gear" : "plate-awakened");
    }

    void DrawMarks(UiMesh mesh)
    {
        if (item_ is not { } item || item.Id == 0) return;
        // All icons are dimmed while names are written over them. A disabled item then needs a veil, too, to look different from the others.
        bool areAllIconsDimmed = ShowOnName;
        AddIf(Disable && areAllIconsDimmed, mesh, "Ui_Thumbnail_Veil", center, Color);
        AddIf(Selected, mesh, Plate, center, Theme.Color("thumb-chosen"));
        DrawMarksOfKind(mesh, item, Dimmed(Color));
        DrawMarksOfState(mesh, item);
    }

    void DrawMarksOfKind(UiMesh mesh, Item item, Color dimmed)
    {
        var terrain = TerrainOf(item);
        AddIf(ShowRarity, mesh, StarsOf(item), (-44, -42), dimmed);
        AddIf(IsRecipe, mesh, "Ui_Icon_Iconmoji_recipe", (-16, 17), dimmed);
        // Items about a wanted person have the sign for missing persons.
        AddIf(item.IsWanted, mesh, "Ui_Icon_Iconmoji_missing", topRight, dimmed);
        AddIf(ShowMiniIcons && terrain != 0, mesh, $"Ui_Icon_ItemAreaIcon_{terrain}", topRight, dimmed);
        // The Count of a crystal is its level.
        if (item.IsCrystal) DrawCrystalLevel(mesh, level: item.Count);
        // Titles of players are also shown as items. IsWeapon is true for them, too.
        bool isRealWeapon = item.IsWeapon && !item.IsXTitle();
        AddIf(isRealWeapon, mesh, $"Ui_Icon_ItemKindIcon_{item.KindIndex}", topRight, dimmed);
    }

    void DrawMarksOfState(UiMesh mesh, Item item)
    {
        // These options have misleading names. For example, ShowCheckMark shows a lock, and "Souko" is the warehouse.
        bool isNoLongerOwned = ShowOnAlert;
        bool isInWarehouse = ShowSouko;
        bool isLostInDungeon = ShowNoCarry;
        bool alwaysShowsLock = ShowCheckMark;

        AddIf(Owner != null, mesh, "Ui_Icon_FaceEquip", (OwnerPlace.X, OwnerPlace.Y), Color, OwnerPlace.Scale);
        AddIf(!NotShowLock && item.Lock, mesh, "Ui_Icon_ItemIconLock", LockPlace, Color);
        AddIf(ShowAILock, mesh, "Ui_Icon_ItemIconLock_Ai", LockPlace, Color);
        AddIf(ShowPrice && item.Price > 0, mesh, "UI_Dungeon_PriceTag", (-10, -48), Color);
        AddIf(isInWarehouse, mesh, "Ui_Icon_SoukoMark", bottomRight, Color);
        AddIf(isLostInDungeon, mesh, "Ui_Icon_SoukoProhibition", bottomRight, Color);
        AddIf(alwaysShowsLock, mesh, "Ui_Icon_ItemIconLock", LockPlace, Color);
        AddIf(isNoLongerOwned, mesh, "Ui_Out_Of_Stock", center, Color);
        // Osen is the mark for tainted items.
        AddIf(Status.HasFlag(Stat.Osen), mesh, "Ui_Icon_StatImage_osen", (-24, 17), Color);
        AddIf(ShowUnreleasableImage, mesh, "UI_Thumbnail_LockImage", center, Color);
    }

    static void AddIf(bool isShown, UiMesh mesh, string sprite, (float X, float Y) place, Color color, float scale = 1)
    {
        if (isShown && sprite != "") Add(mesh, UiSprite(sprite), place.X, place.Y, color, scale);
    }

    void DrawCrystalLevel(UiMesh mesh, int level)
    {
        Add(mesh, UiSprite("Ui_Icon_breakthrough_limit_lv"), -45, -33, Color.White);
        if (level < 1) return;
        float x = -25;
        foreach (char digit in $"{level}")
        {
            Add(mesh, UiSprite($"Ui_Icon_breakthrough_limit_{digit}"), x, -33, Color.White);
            x += DigitWidth;
        }
    }

    /// <summary>Returns the name of the sprite with the item's stars; empty if the item has none.</summary>
    static string StarsOf(Item item)
    {
        if (item.IsNoRarity && !item.IsElement) return "";
        return $"Ui_Icon_ItemIconStar_{KindOfStars(item)}_0{item.Rarity}";
    }

    static string KindOfStars(Item item)
    {
        if (item.IsElement) return "Normal";
        if (item.IsLimitBreak) return "LimitBreak";
        return item.UpperLevel < 1 ? "Normal" : "Awakening";
    }

    /// <summary>Returns the terrain for which the item has awakened. For a crystal, returns the terrain that it comes from.</summary>
    static dg.terrain.Index TerrainOf(Item item) =>
        item.TerrainIndex == 0 && item.IsCrystal ? item.CrystalClassification.Terrain : item.TerrainIndex;
}
