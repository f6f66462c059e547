using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows the large picture of an item, its name, its number in the picture book, and the character who wears it.</summary>
public sealed class ItemDetailBaseCommon : Component
{
    const int HighestPoster = 5;

    bool isEquipment;

    public Image itemOnePictureImage_ { get; set; } = null!;
    public Label itemNameText_ { get; set; } = null!;
    public Label itemIndexNum_ { get; set; } = null!;
    public Image Poster { get; set; } = null!;
    public SceneObject awakeEffectImage_ { get; set; } = null!;

    /// <summary>The panel with the character who wears the item, and with the terrain that suits this character.</summary>
    public SceneObject Wearer { get; set; } = null!;
    public TempRenderImage item3dImage_ { get; set; } = null!;
    public Image AreaIcon { get; set; } = null!;
    public Label AreaName { get; set; } = null!;
    [NotAuthored] public PartyStatus? ownerPartyStatus_ { get; private set; }

    public void SetCommon(Item item)
    {
        isEquipment = item.IsEquipmentItem;
        // IsWanted stands for items about wanted persons. If the icon shows a face, the item is the person's poster.
        bool isPoster = item.IsWanted && item.Thumbnail.Contains("Face");
        ownerPartyStatus_ = FindWearer(item);
        ShowPicture(item, isPoster);
        itemNameText_.Text = item.Name;
        bool hasBookNumber = item.BookNum > 0 && !isPoster;
        itemIndexNum_.Text = hasBookNumber ? Words.Of(ITEM_DETAILS_EQUIPMENT__TEXT_NUMBER, ("n0", item.BookNum)) : "";
        // UpperLevel is above 0 if the item is awakened.
        awakeEffectImage_.Active = item.UpperLevel > 0;
        Wearer.Active = ownerPartyStatus_ != null;
        if (ownerPartyStatus_ != null) ShowWearer(ownerPartyStatus_);
    }

    /// <summary>Returns the character who wears the item; null if there is none.</summary>
    static PartyStatus? FindWearer(Item item)
    {
        bool isOwnEquipment = item.XId > 0 && item.IsEquipmentItem;
        if (!isOwnEquipment) return null;
        var category = (dg.item.category.Index)GameData.Instance.GetItemKindData(item.KindIndex).Category;
        return GameData.Instance.GetPartyStatusFromItemXid(category, (int)item.XId);
    }

    void ShowPicture(Item item, bool isPoster)
    {
        itemOnePictureImage_.Color = isPoster ? Theme.Color("thumb-poster") : Color.White;
        Poster.Object.Active = isPoster;
        if (!isPoster)
        {
            itemOnePictureImage_.Show(IconManager.GetItemPicture(item.OnePictureImage, Object));
            return;
        }
        itemOnePictureImage_.Show(IconManager.GetLargeImage(item.OnePictureImage, Object));
        Poster.Sprite = IconManager.GetUiICon($"Ui_ItemIllust_WANTED_{Math.Clamp(item.Rarity, 1, HighestPoster)}");
    }

    void ShowWearer(PartyStatus wearer)
    {
        item3dImage_.SetAnimation(HasFallen(wearer) ? "deadloop" : "wait00");
        item3dImage_.MyPartyStatus = wearer;
        AreaIcon.Sprite = IconManager.GetUiICon($"Ui_Icon_ItemAreaIcon_{wearer.Terrain}");
        AreaName.Text = GameData.Instance.GetTerrainName(wearer.Terrain);
    }

    /// <summary>Plays the animation in which the item is made or improved. There is one for equipment, and another for all other items.</summary>
    public async Routine PlayCraftAnimation(Production show, SceneObject parent)
    {
        await show.PlayScene(isEquipment ? "production/Forge" : "production/Brew", parent, ShowPictureOfItemIn);
        await show.PlayScene("production/Unveil", parent, ShowPictureOfItemIn);
    }

    /// <summary>Shows the image of the item in a scene.</summary>
    public void ShowPictureOfItemIn(SceneObject scene) => scene.Part<Image>("Picture").Sprite = itemOnePictureImage_.Sprite;

    /// <summary>Returns whether the character has been defeated in the current run. Outside a run, returns false.</summary>
    static bool HasFallen(PartyStatus wearer) =>
        GameData.Instance.dungeon != null && GameData.Instance.GetCreatureAttrParameterInDungeon(wearer.GetUniqueId()).deadFlag != 0;
}
