using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.skill.Group;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>A row with the icon, the name and the type of a skill. When the player taps it, the skill is explained.</summary>
public sealed class DetailSkillIconAllUI : Component
{
    /// <summary>The texts that explain a skill.</summary>
    /// <param name="SkillSpOrEfficacy">How many SP the skill costs. For a passive skill, a text that says that it always works.</param>
    public sealed record DetailSkillParam(string SkillExplanation, string SkillName, string SkillSpOrEfficacy, string SkillGroupName);

    Action<DetailSkillParam>? explain;
    dg.skill.Index shownSkill, skillAfterAwakening;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    /// <summary>The type of the skill, such as active or passive.</summary>
    public Label cap_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Image bg_ { get; set; } = null!;
    /// <summary>A mark that is visible if an awakening would bring a better skill in this slot.</summary>
    public SceneObject? Rise { get; set; }

    public static DetailSkillIconAllUI? CreateUI(SceneObject parentObj, string uiName) =>
        MenuTemplate.Replace<DetailSkillIconAllUI>(parentObj, uiName);

    public static DetailSkillParam GetGroupParam(dg.skill.Index index)
    {
        var row = GameData.Instance.GetSkillDataInfo(index);
        // "TP" and "SP" both stand for the skill points that a skill costs.
        string cost = Words.Of(GAME_MENU_PARTY_EDIT_SKILL_SP, ("numer", row.UseTp));
        string worksAlways = Words.Of(GAME_MENU_PARTY_EDIT_SKILL_EXPLANATION);
        var (costOrWorksAlways, skillType) = (dg.skill.Group)row.Group switch
        {
            GROUP_CHARA_SKILL => (cost, Words.Of(MEMBER_DETAILS__TEXT_ACTIVE_SKLILL)),
            GROUP_CHARA_SPECIAL => (cost, Words.Of(MEMBER_DETAILS__TEXT_SPECIAL_SKILL)),
            GROUP_CHARA_RESONANCE => (worksAlways, Words.Of(MEMBER_DETAILS__TEXT_RESONANCE)),
            GROUP_CHARA_PASSIVE => (worksAlways, Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL)),
            _ => ("", ""),
        };
        return new(GameData.Instance.GetSkillExplanationText(index), GameData.Instance.GetSkillName(index), costOrWorksAlways, skillType);
    }

    /// <param name="limitBreakSkillIndex">The skill that the slot would contain after an awakening (not after a limit break); 0 if there is none.</param>
    public void SetSkill(dg.skill.Index nowSkillIndex, dg.skill.Index limitBreakSkillIndex)
    {
        shownSkill = nowSkillIndex;
        skillAfterAwakening = limitBreakSkillIndex;
        bool hasSkill = shownSkill != 0;
        bool willGetSkill = !hasSkill && skillAfterAwakening != 0;
        if (hasSkill)
        {
            skillThumbnail_.SkillIndex = shownSkill;
            ShowTexts(GameData.Instance.GetSkillName(shownSkill), GetGroupParam(shownSkill).SkillGroupName);
        }
        else if (willGetSkill)
        {
            // Show the future skill as locked. The text says "not learnt yet" instead of its name.
            skillThumbnail_.LockSkillIndex = skillAfterAwakening;
            ShowTexts(name: Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL_LOCK), GetGroupParam(skillAfterAwakening).SkillGroupName);
        }
        else
        {
            skillThumbnail_.SkillIndex = 0;
            ShowTexts(name: "", skillType: Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL_LOCK));
        }
        // "Rise" is the mark for a slot that an awakening would improve.
        if (Rise != null) Rise.Active = willGetSkill || WillGetBetterSkill;
    }

    void ShowTexts(string name, string skillType)
    {
        skillName_.Text = name;
        cap_.Text = skillType;
    }

    /// <summary>Shows an empty slot, for example for the skill of an item that the character does not wear.</summary>
    /// <param name="drawBackground">Draws the background of the empty slot.</param>
    /// <param name="text">The text instead of the skill's name.</param>
    public void SetNothing(Action<SkillThumbnail> drawBackground, string skillType, string text)
    {
        SetSkill(0, 0);
        drawBackground(skillThumbnail_);
        cap_.Text = skillType;
        skillName_.Text = text;
    }

    /// <summary>Sets the function that explains the skill after a tap. A row without a skill does not react to taps.</summary>
    public void SetSkillBtnAddListener(Action<DetailSkillParam>? explain)
    {
        this.explain = explain;
        skillThumbnail_.OnClick.ClearListeners();
        bool hasSkill = shownSkill != 0;
        SetBgRaycast(takesTouches: hasSkill);
        if (!hasSkill) return;
        skillThumbnail_.OnClick.Add(() =>
        {
            ExplainSkill();
            SetCursorActive(true);
        });
    }

    /// <summary>Called when the player taps the row beside the icon. Does the same as a tap on the icon.</summary>
    public void Choose() => skillThumbnail_.OnTap();

    public void PlayOnClick() => ExplainSkill();

    void ExplainSkill()
    {
        if (shownSkill != 0) explain?.Invoke(ExplanationTexts);
    }

    public void SetCursorActive(bool isActive) => skillThumbnail_.Active = isActive;
    public void SetBgRaycast(bool takesTouches) => bg_.HitTarget = takesTouches;

    bool WillGetBetterSkill => shownSkill != 0 && skillAfterAwakening != 0 && skillAfterAwakening != shownSkill;

    DetailSkillParam ExplanationTexts
    {
        get
        {
            var texts = GetGroupParam(shownSkill);
            if (!WillGetBetterSkill) return texts;
            string name = GameData.Instance.GetSkillName(skillAfterAwakening);
            string explanation = GameData.Instance.GetSkillExplanationText(skillAfterAwakening);
            string improvement = Words.Of(MEMBER_DETAILS__TEXT_SKILL_RISES, ("name", name), ("explanation", explanation));
            return texts with { SkillExplanation = texts.SkillExplanation + "\n" + improvement };
        }
    }
}
