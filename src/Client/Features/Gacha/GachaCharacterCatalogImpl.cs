using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A row about a character that a lottery features. A tap shows all details of the character.</summary>
public sealed class GachaCharacterCatalogImpl : Component
{
    PartyStatus? character;
    Action<dg.skill.Index>? onExplainSkill;

    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    public Label characterName_ { get; set; } = null!;
    public Label characterRuby_ { get; set; } = null!;
    public Image characterAttributeIcon_ { get; set; } = null!;
    public Label characterAttributeText_ { get; set; } = null!;
    public Image characterTzSprite_ { get; set; } = null!;
    public Label characterTzText_ { get; set; } = null!;
    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;

    /// <summary>The stars for the rarity. A character of rarity 4 shows the first four.</summary>
    public SceneObject[] characterRarity_ { get; set; } = [];

    public void Show(PartyStatus status, Action<dg.skill.Index> explainSkill)
    {
        character = status;
        onExplainSkill = explainSkill;
        characterName_.Text = status.Name;
        characterRuby_.Text = UIUtility.GetReading(status.Name, status.NameRuby);
        ShowThumbnail(status);
        characterAttributeIcon_.Sprite = IconManager.GetTerrainIcon(status.Terrain);
        characterAttributeText_.Text = GameData.Instance.GetTerrainName(status.Terrain);
        // Both parts with "Tz" in their names show the character's class.
        characterTzSprite_.Sprite = IconManager.GetClassIcon(status.classIndex);
        characterTzText_.Text = GameData.Instance.GetClassName(status.classIndex);
        skillThumbnail_.SkillIndex = status.GetSkillIndex(0);
        skillNameText_.Text = DetailSkillIconAllUI.GetGroupParam(status.GetSkillIndex(0)).SkillName ?? "";
        foreach (var (i, star) in characterRarity_.Index()) star.Active = i < status.GetRarity();
    }

    void ShowThumbnail(PartyStatus status)
    {
        characterThumbnail_.Mode = CharacterThumbnail.ViewMode.Large;
        characterThumbnail_.EnableRarity = false;
        characterThumbnail_.EnableTerrain = false;
        characterThumbnail_.EnableLevel = false;
        // Replace the usual strip at the bottom of the card by the one for featured characters. "Picjup" means "pickup".
        characterThumbnail_.ShowLevelBg = false;
        characterThumbnail_.ShowPicjupLevelBg = true;
        characterThumbnail_.PartyStatus = status;
    }

    public void OnSkill() => onExplainSkill?.Invoke(character!.GetSkillIndex(0));
    public void OnTap() => GroundMain.Instance?.OnOpenCharcterDetailWindowFromOtherMember(character!, gacha: true, lvlMax: true, showTerrainEffect: false);
}
