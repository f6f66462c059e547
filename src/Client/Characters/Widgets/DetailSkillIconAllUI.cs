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
    dg.skill.Index nowSkillIndex_;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    /// <summary>The sort.</summary>
    public Label cap_ { get; set; } = null!;
    public Label skillName_ { get; set; } = null!;
    public Image bg_ { get; set; } = null!;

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

    /// <param name="limitBreakSkillIndex">The skill that a limit break will bring, for a place that is still empty.</param>
    public void SetSkill(dg.skill.Index nowSkillIndex, dg.skill.Index limitBreakSkillIndex)
    {
        bool isEmpty = nowSkillIndex == dg.skill.Index.NONE, isPromised = isEmpty && limitBreakSkillIndex != dg.skill.Index.NONE;
        if (isPromised) skillThumbnail_.LockSkillIndex = limitBreakSkillIndex;
        else skillThumbnail_.SkillIndex = nowSkillIndex;
        if (!isEmpty) nowSkillIndex_ = nowSkillIndex;
        skillName_.Text = isEmpty ? "" : GameData.Instance.GetSkillName(nowSkillIndex);
        cap_.Text = isEmpty && !isPromised ? Words.Of(MEMBER_DETAILS__TEXT_PASSIVE_SKILL_LOCK)
            : GetGroupParam(isPromised ? limitBreakSkillIndex : nowSkillIndex).SkillGroupName;
    }

    /// <summary>Says what a tap on the present skill does.</summary>
    public void SetSkillBtnAddListener(Action<DetailSkillParam>? btnAction)
    {
        btnAction_ = btnAction;
        skillThumbnail_.OnClick.ClearListeners();
        if (skillName_.Text == "") return;
        var param = GetGroupParam(nowSkillIndex_);
        skillThumbnail_.OnClick.Add(() =>
        {
            btnAction_?.Invoke(param);
            SetCursorActive(true);
        });
    }

    public void PlayOnClick()
    {
        if (skillName_.Text != "") btnAction_?.Invoke(GetGroupParam(nowSkillIndex_));
    }

    public void SetCursorActive(bool isActive) => skillThumbnail_.Active = isActive;
    public void SetBgRaycast(bool takesTouches) => bg_.HitTarget = takesTouches;
}
