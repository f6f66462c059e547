using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The part of a dialog that shows the skill that an item got when it awakened, or the new level of this skill.</summary>
public sealed class DialogItemAwakeResult : DialogContent<DialogItemAwakeResult.Param>
{
    public sealed record Param(dg.skill.Index Skill, int BeforeLevel, int AfterLevel, int Rank);

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Label skillText_ { get; set; } = null!;
    public Label beforeLevelText_ { get; set; } = null!;
    public Label afterLevelText_ { get; set; } = null!;
    /// <summary>The marks for a rare skill. The rarer the skill, the more of them are visible.</summary>
    public SceneObject[] skillTopImages_ { get; set; } = [];
    public SceneObject SkillExplanationPos { get; set; } = null!;

    public static Promise<int> OpenLevelUp(dg.skill.Index skill, int beforeLevel, int afterLevel) =>
        Open("System/DialogItemAwakeSkillLevelUp", GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_LEVEL_UP, new(skill, beforeLevel, afterLevel, 0));

    public static Promise<int> OpenAddition(dg.skill.Index skill, int rank) =>
        Open("System/DialogItemAwakeSkillAddition", GAME_MENU_CRAFT_AWAKE_RESULT_ADD_SKILL, new(skill, 0, 1, rank));

    static Promise<int> Open(string layout, MESSAGE_MD_COMMON message, Param param)
    {
        return Open(layout, param, Words.Of(message, ("skill_name0", GameData.Instance.GetSkillName(param.Skill))), CommonDialog.Option.NEWS);
    }

    protected override void Fill(Param param)
    {
        var (skill, before, after, rank) = param;
        skillThumbnail_.SkillIndex = skill;
        skillName_.Text = GameData.Instance.GetSkillName(skill);
        skillText_.Text = GameData.Instance.GetSkillExplanationText(skill);
        beforeLevelText_.Text = $"{before}";
        afterLevelText_.Text = $"{after}";
        // The rarer the skill, the more of these marks are visible.
        foreach (var (i, mark) in skillTopImages_.Index()) mark.Active = i < rank;
        // A tap on the icon opens a window that explains the skill. It opens at a fixed place, and not beside the finger.
        var window = SkillExplanationSkillWindowUI.CreateUI(SkillExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        var textsAboutSkill = DetailSkillIconAllUI.GetGroupParam(skill);
        UIUtility.SetEventListener(skillThumbnail_.OnClick, () => window.Open(textsAboutSkill));
    }
}
