using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.skill.Group;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>A row with the icon, the name and the type of a skill. When the player taps it, the skill is explained.</summary>
public sealed class DetailSkillIconAllUI : Component
{
    /// <summary>The texts that explain a skill.</summary>
    /// <param name="SkillSpOrEfficacy">What the skill costs, or that it always works.</param>
    public sealed record DetailSkillParam(string SkillExplanation, string SkillName, string SkillSpOrEfficacy, string SkillGroupName);

    Action<DetailSkillParam>? btnAction_;
    dg.skill.Index now, next;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    /// <summary>The type of the skill, such as active or passive.</summary>
    public Label cap_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Image bg_ { get; set; } = null!;
    /// <summary>A mark that is visible if an awakening would bring a better skill in this place.</summary>
    public SceneObject? Rise { get; set; }

    public static DetailSkillIconAllUI? CreateUI(SceneObject parentObj, string uiName) =>
        MenuTemplate.Replace<DetailSkillIconAllUI>(parentObj, uiName);

    public static DetailSkillParam GetGroupParam(dg.skill.Index index)
    {
        var row = GameData.Instance.GetSkillDataInfo(index);
        string cost = Words.Of(GAME_MENU_PARTY_EDIT_SKILL_SP, ("numer", row.UseTp));
        string lasting = Words.Of(GAME_MENU_PARTY_EDIT_SKILL_EXPLANATION);
        var (efficacy, sort) = (dg.skill.Group)row.Group switch
        {
            GROUP_CHARA_SKILL => (cost, Words.Of(MEMBER_DETAILS__TEXT_ACTIVE_SKLILL)),
            GROUP_CHARA_SPECIAL => (cost, Words.Of(MEMBER_DETAILS__TEXT_SPECIAL_SKILL)),
            GROUP_CHARA_RESONANCE => (lasting, Words.Of(MEMBER_DETAILS__TEXT_RESONANCE)),
            GROUP_CHARA_PASSIVE => (lasting, Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL)),
            _ => ("", ""),
        };
        return new(GameData.Instance.GetSkillExplanationText(index), GameData.Instance.GetSkillName(index), efficacy, sort);
    }

    /// <param name="limitBreakSkillIndex">The skill that an awakening would bring in this place; 0 if there is none.</param>
    public void SetSkill(dg.skill.Index nowSkillIndex, dg.skill.Index limitBreakSkillIndex)
    {
        now = nowSkillIndex;
        next = limitBreakSkillIndex;
        bool isPromised = now == 0 && next != 0;
        if (isPromised) skillThumbnail_.LockSkillIndex = next;
        else skillThumbnail_.SkillIndex = now;
        skillName_.Text = now != 0 ? GameData.Instance.GetSkillName(now) : isPromised ? Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL_LOCK) : "";
        cap_.Text = now == 0 && !isPromised ? Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL_LOCK) : GetGroupParam(isPromised ? next : now).SkillGroupName;
        if (Rise != null) Rise.Active = WillRise || isPromised;
    }

    /// <summary>Shows an empty place, for example for the skill of an item that the character does not wear.</summary>
    /// <param name="ground">Draws the background of the empty place.</param>
    /// <param name="state">The text that is shown in place of the skill's name.</param>
    public void SetNothing(Action<SkillThumbnail> ground, string sort, string state)
    {
        SetSkill(0, 0);
        ground(skillThumbnail_);
        cap_.Text = sort;
        skillName_.Text = state;
    }

    /// <summary>Sets what is done with the texts of the skill when the player taps the row. A row without a skill does not react to taps.</summary>
    public void SetSkillBtnAddListener(Action<DetailSkillParam>? btnAction)
    {
        btnAction_ = btnAction;
        skillThumbnail_.OnClick.ClearListeners();
        SetBgRaycast(now != 0);
        if (now == 0) return;
        skillThumbnail_.OnClick.Add(() =>
        {
            PlayOnClick();
            SetCursorActive(true);
        });
    }

    /// <summary>Called when the player taps the row beside the icon. Does the same as a tap on the icon.</summary>
    public void Choose() => skillThumbnail_.OnTap();

    public void PlayOnClick()
    {
        if (now != 0) btnAction_?.Invoke(Texts);
    }

    public void SetCursorActive(bool isActive) => skillThumbnail_.Active = isActive;
    public void SetBgRaycast(bool takesTouches) => bg_.HitTarget = takesTouches;

    bool WillRise => now != 0 && next != 0 && next != now;

    DetailSkillParam Texts
    {
        get
        {
            var texts = GetGroupParam(now);
            return !WillRise ? texts : texts with
            {
                SkillExplanation = texts.SkillExplanation + "\n" + Words.Of(MEMBER_DETAILS__TEXT_SKILL_RISES,
                    ("name", GameData.Instance.GetSkillName(next)), ("explanation", GameData.Instance.GetSkillExplanationText(next))),
            };
        }
    }
}
