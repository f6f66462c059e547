using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Gacha;

/// <summary>A featured character: a tap shows everything about them.</summary>
public sealed class GachaCharacterCatalogImpl : Component
{
    PartyStatus? who;
    Action<dg.skill.Index>? explain;

    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    public Label characterName_ { get; set; } = null!;
    public Label characterRuby_ { get; set; } = null!;
    public Image characterAttributeIcon_ { get; set; } = null!;
    public Label characterAttributeText_ { get; set; } = null!;
    public Image characterTzSprite_ { get; set; } = null!;
    public Label characterTzText_ { get; set; } = null!;
    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;

    /// <summary>A star for each rarity.</summary>
    public SceneObject[] characterRarity_ { get; set; } = [];

    public void Show(PartyStatus status, Action<dg.skill.Index> explainSkill)
    {
        (who, explain) = (status, explainSkill);
        (characterName_.Text, characterRuby_.Text) = (status.Name, UIUtility.GetReading(status.Name, status.NameRuby));
        characterThumbnail_.Mode = CharacterThumbnail.ViewMode.Large;
        (characterThumbnail_.EnableRarity, characterThumbnail_.EnableTerrain, characterThumbnail_.EnableLevel) = (false, false, false);
        (characterThumbnail_.ShowLevelBg, characterThumbnail_.ShowPicjupLevelBg, characterThumbnail_.PartyStatus) = (false, true, status);
        (characterAttributeIcon_.Sprite, characterAttributeText_.Text) = (IconManager.GetTerrainIcon(status.Terrain), GameData.Instance.GetTerrainName(status.Terrain));
        (characterTzSprite_.Sprite, characterTzText_.Text) = (IconManager.GetClassIcon(status.classIndex), GameData.Instance.GetClassName(status.classIndex));
        skillThumbnail_.SkillIndex = status.GetSkillIndex(0);
        skillNameText_.Text = DetailSkillIconAllUI.GetGroupParam(status.GetSkillIndex(0)).SkillName ?? "";
        foreach (var (at, star) in characterRarity_.Index()) star.Active = at < status.GetRarity();
    }

    public void OnSkill() => explain?.Invoke(who!.GetSkillIndex(0));
    public void OnTap() => GroundMain.Instance?.OnOpenCharcterDetailWindowFromOtherMember(who!, gacha: true, lvlMax: true, showTerrainEffect: false);
}
