/*
 * Shows a skill with its level before and after an awakening in a common dialog. Open packs the
 * three values into a Param and passes them, along with the prefab's name, in the dialog's option.
 * OnOpen unpacks the same record and fills the labels, so the two methods must agree on its shape.
 */
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dialogs;

/// <summary>Tells what has become of the skill that came with an item's awakening.</summary>
public sealed class DialogItemAwakeResult : Component, CommonDialog.ICustomCommonDialog
{
    sealed record Param(dg.skill.Index Skill, int BeforeLevel, int AfterLevel);

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Label skillText_ { get; set; } = null!;
    public Label beforeLevelText_ { get; set; } = null!;
    public Label afterLevelText_ { get; set; } = null!;

    public static Promise<int> Open(dg.skill.Index skill, int beforeLevel, int afterLevel)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        (option.PrefabName, option.CustomParam) = ("System/DialogItemAwakeSkillLevelUp", new Param(skill, beforeLevel, afterLevel));
        return CommonDialog.Open(option, Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_LEVEL_UP));
    }

    void CommonDialog.ICustomCommonDialog.OnOpen(CommonDialog.Option opt)
    {
        // The cast expects the record that Open stored. An option with another type in CustomParam
        // throws here, before any label is filled.
        var (skill, before, after) = (Param)opt.CustomParam!;
        skillThumbnail_.SkillIndex = skill;
        (skillName_.Text, skillText_.Text) = (GameData.Instance.GetSkillName(skill), GameData.Instance.GetSkillExplanationText(skill));
        (beforeLevelText_.Text, afterLevelText_.Text) = ($"{before}", $"{after}");
    }
}
