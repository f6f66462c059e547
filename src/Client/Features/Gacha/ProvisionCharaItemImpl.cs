using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Gacha;

/// <summary>One thing that a lottery can give, with its odds or with how often it is left in the box.</summary>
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
        var who = LotteryCharacter.Read(creatureIndex);
        (characterThumbnail_.EnableRarity, characterThumbnail_.EnableTerrain, characterThumbnail_.isGacha_, characterThumbnail_.isLevelMax_) =
            (probability == null, false, true, true);
        characterThumbnail_.Mode = CharacterThumbnail.ViewMode.Easy;
        characterThumbnail_.PartyStatus = who;
        tzIcon_.Sprite = IconManager.GetTerrainIcon(who.Terrain);
        classText_.Text = GameData.Instance.GetClassName(who.classIndex);
        Show(who.Name, probability, isCharacter: true);
        PickUpText.Active = isFeatured;
    }

    public void ShowItem(int itemIndex, int count, string? probability)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex(itemIndex);
        item.Count = count;
        itemThumbnail_.Item = item;
        Show(count > 1 ? $"{item.Name} ×{count}" : item.Name, probability, isCharacter: false);
    }

    public void ShowStock(int left, int all) =>
        (activeNumber_.Object.Active, activeNumber_.Text, activeNumber_.Color) = (true, Words.Of(GACHA_GUIDE__TEXT_LEFT, ("n0", left), ("n1", all)), left > 0 ? Left : UsedUp);

    void Show(string name, string? probability, bool isCharacter)
    {
        (Name_.Text, probabilityText_.Text) = (name, probability ?? "");
        (characterThumbnail_.Object.Active, itemThumbnail_.Object.Active) = (isCharacter, !isCharacter);
        (tzIcon_.Object.Active, classText_.Object.Active, PickUpText.Active, activeNumber_.Object.Active) = (isCharacter, isCharacter, false, false);
    }
}
