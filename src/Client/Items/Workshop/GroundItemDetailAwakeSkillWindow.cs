using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The window that lists the skills of which an item gets one when it awakens.</summary>
public sealed class GroundItemDetailAwakeSkillWindow : Modal
{
    /// <summary>The template for a row, which is copied for each skill.</summary>
    public GroundItemDetailAwakeSkillItem Row { get; set; } = null!;
    public Label skillNumber_ { get; set; } = null!;

    public static void Open(Item item) => Open<GroundItemDetailAwakeSkillWindow>("menu/ItemAwakeSkillWindow", window => window.Show([.. AwakeSkill.Of(item)]));

    void Show(AwakeSkill[] skills)
    {
        skillNumber_.Text = Words.Of(GAME_MENU_CRAFT_AWAKE_SKILL_LIST_NUMBER, ("n0", skills.Length));
        foreach (var skill in skills)
        {
            var row = Row.Object.Copy(Row.Object.Parent!).Get<GroundItemDetailAwakeSkillItem>()!;
            row.Object.Active = true;
            row.Setup(skill);
        }
    }
}

/// <summary>A row for one skill that an item can get. Marks show how rare the skill is.</summary>
public sealed class GroundItemDetailAwakeSkillItem : Component
{
    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillCategoryText_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public Label skillExplanationText_ { get; set; } = null!;
    public SceneObject[] skillTopImages { get; set; } = [];

    public void Setup(AwakeSkill skill)
    {
        var data = GameData.Instance;
        skillThumbnail_.SkillIndex = skill.Index;
        skillCategoryText_.Text = Words.Of((dg.skill.Category)data.GetSkillDataInfo(skill.Index).Category switch
        {
            dg.skill.Category.CATEGORY_ACTIVE => GAME_MENU_CRAFT_AWAKE_SKILL_LIST_SKILL_CATEGORY_ACTIVE,
            dg.skill.Category.CATEGORY_PASSIVE => GAME_MENU_CRAFT_AWAKE_SKILL_LIST_SKILL_CATEGORY_PASSIVE,
            dg.skill.Category.CATEGORY_RESONANCE => GAME_MENU_CRAFT_AWAKE_SKILL_LIST_SKILL_CATEGORY_RESONANCE,
            _ => GAME_MENU_CRAFT_AWAKE_SKILL_LIST_SKILL_CATEGORY_NONE,
        });
        skillNameText_.Text = data.GetSkillName(skill.Index);
        skillExplanationText_.Text = data.GetSkillExplanationText(skill.Index);
        foreach (var (i, mark) in skillTopImages.Index()) mark.Active = i < skill.Rank;
    }
}
