using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using static Quorlane.Records.dg.skill.Group;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>A skill with its name and its sort. A tap tells more.</summary>
public sealed class DetailSkillIconAllUI : Component
{
    /// <summary>The texts of a skill.</summary>
    /// <param name="SkillSpOrEfficacy">What it costs, or that it works by itself.</param>
    public sealed record DetailSkillParam(string SkillExplanation, string SkillName, string SkillSpOrEfficacy, string SkillGroupName);

    Action<DetailSkillParam>? btnAction_;
    dg.skill.Index now, next;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    /// <summary>The sort.</summary>
    public Label cap_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Image bg_ { get; set; } = null!;
    /// <summary>The skill will become a better one.</summary>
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

    /// <param name="limitBreakSkillIndex">The skill that an awakening will bring in its place.</param>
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

    /// <summary>Shows a place without a skill.</summary>
    /// <param name="ground">Draws what belongs there.</param>
    public void SetNothing(Action<SkillThumbnail> ground, string sort, string state)
    {
        SetSkill(0, 0);
        ground(skillThumbnail_);
        cap_.Text = sort;
        skillName_.Text = state;
    }

    /// <summary>Says what a tap on the present skill does.</summary>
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

    /// <summary>The whole row answers like its icon.</summary>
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
