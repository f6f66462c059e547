using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Features.Presents.UiaCacheInventory;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A card with a result of a draw. While the card is face down, it only tells how rare the result is, and whether it is a character.</summary>
public sealed class ResultCharaItemImpl : Component
{
    const int SuperRare = 4;

    public Image notOpen_ { get; set; } = null!;
    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    public ItemThumbnail itemThumbnail_ { get; set; } = null!;

    /// <summary>The glow around a rare result.</summary>
    public Image highReality { get; set; } = null!;
    /// <summary>Names the rarity of a rare result, such as "SUPER".</summary>
    public Label rarityText { get; set; } = null!;

    /// <param name="isClosed">Whether the card is face down.</param>
    /// <param name="hidesRarity">Whether the face-down card shows a lower rarity than the result has.</param>
    public void Show(CInventory result, bool isNew, bool isClosed, bool hidesRarity)
    {
        var faceDownPicture = notOpen_;
        faceDownPicture.Object.Active = isClosed;
        if (isClosed) faceDownPicture.Sprite = result.PictureFaceDown(hidesRarity);
        else if (result.IsCharacter) ShowCharacter(result, isNew);
        else ShowItem(result);
        characterThumbnail_.Object.Active = !isClosed && result.IsCharacter;
        itemThumbnail_.Object.Active = !isClosed && !result.IsCharacter;
        // Elements are a kind of item, and never count as rare.
        bool isElement = !result.IsCharacter && itemThumbnail_.Item?.IsElement == true;
        bool isRare = !isClosed && result.Rarity >= SuperRare && !isElement;
        highReality.Object.Active = isRare;
        rarityText.Object.Active = isRare;
        if (isRare) ShowRarity(result.Rarity);
    }

    void ShowRarity(int rarity)
    {
        // The theme has colours for the rarities 1 to 7.
        highReality.Color = Theme.Color($"rarity-{Math.Min(rarity, 7)}");
        rarityText.Text = rarity == SuperRare ? "SUPER" : "ULTRA";
    }

    void ShowCharacter(CInventory drawnCharacter, bool isNew)
    {
        var character = new PartyStatus();
        // Result tells what the player has received. Show level 1 if it is null or contains no level.
        int level = Math.Max((int)(drawnCharacter.Result?.creatureLevel ?? 1), 1);
        character.ReadBaseParameter((dg.creature.Index)drawnCharacter.GetIndex(), level);
        characterThumbnail_.Mode = CharacterThumbnail.ViewMode.Easy;
        characterThumbnail_.isGacha_ = true;
        characterThumbnail_.IsNew = isNew;
        characterThumbnail_.ShowDetailOnLongTap = !GameData.Instance.IsTutorial;
        characterThumbnail_.PartyStatus = character;
    }

    void ShowItem(CInventory result)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)result.GetIndex());
        item.Count = result.ItemCount;
        itemThumbnail_.ShowLevel = false;
        itemThumbnail_.ShowNumber = result.ItemCount > 1;
        itemThumbnail_.ShowDetailOnLongTap = !GameData.Instance.IsTutorial;
        itemThumbnail_.Item = item;
    }
}
