using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A row about a character or item that a lottery can give. It shows how likely this is, or how many are left in the box.</summary>
public sealed class ProvisionCharaItemImpl : Component
{
    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    public ItemThumbnail itemThumbnail_ { get; set; } = null!;
    public Label Name_ { get; set; } = null!;
    public Image tzIcon_ { get; set; } = null!;
    public Label classText_ { get; set; } = null!;
    public Label probabilityText_ { get; set; } = null!;
    public SceneObject PickUpText { get; set; } = null!;
    public Label activeNumber_ { get; set; } = null!;
    public Color Left { get; set; }
    public Color UsedUp { get; set; }

    public void ShowCharacter(int creatureIndex, string? probability, bool isFeatured)
    {
        var character = LotteryCharacter.Read(creatureIndex);
        // Show the rarity on the icon only for prizes in a box, which have no probability. Other lists show the rarity in their headings.
        ShowThumbnail(character, showsRarity: probability == null);
        // "tz" is the character's terrain.
        tzIcon_.Sprite = IconManager.GetTerrainIcon(character.Terrain);
        classText_.Text = GameData.Instance.GetClassName(character.classIndex);
        Show(character.Name, probability, isCharacter: true);
        PickUpText.Active = isFeatured;
    }

    void ShowThumbnail(PartyStatus character, bool showsRarity)
    {
        characterThumbnail_.EnableRarity = showsRarity;
        characterThumbnail_.EnableTerrain = false;
        characterThumbnail_.isGacha_ = true;
        // Let the detail window say that it shows the character at its highest level.
        characterThumbnail_.isLevelMax_ = true;
        characterThumbnail_.Mode = CharacterThumbnail.ViewMode.Easy;
        characterThumbnail_.PartyStatus = character;
    }

    public void ShowItem(int itemIndex, int count, string? probability)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(itemIndex);
        item.Count = count;
        itemThumbnail_.Item = item;
        Show(count > 1 ? $"{item.Name} ×{count}" : item.Name, probability, isCharacter: false);
    }

    public void ShowStock(int left, int all)
    {
        activeNumber_.Object.Active = true;
        activeNumber_.Text = Words.Of(GACHA_GUIDE__TEXT_LEFT, ("n0", left), ("n1", all));
        activeNumber_.Color = left > 0 ? Left : UsedUp;
    }

    void Show(string name, string? probability, bool isCharacter)
    {
        Name_.Text = name;
        probabilityText_.Text = probability ?? "";
        characterThumbnail_.Object.Active = isCharacter;
        itemThumbnail_.Object.Active = !isCharacter;
        // Only characters have a terrain (tzIcon_) and a class.
        tzIcon_.Object.Active = isCharacter;
        classText_.Object.Active = isCharacter;
        PickUpText.Active = false;
        // This text shows how many lots are left in a box. ShowStock makes it visible.
        activeNumber_.Object.Active = false;
    }
}
