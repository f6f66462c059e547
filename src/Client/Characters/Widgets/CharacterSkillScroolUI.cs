using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>What a character can do by itself, and what an awakening will bring.</summary>
public sealed class CharacterSkillScroolUI : Component
{
    /// <summary>Between them stands what the character shares with others, which is in no list.</summary>
    static readonly int[] places = [0, 2, 3];

    /// <summary>One for each place, and one for the rank.</summary>
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <param name="window">Explains a skill at a tap.</param>
    public void SetSpecialSkill(PartyStatus who, SkillExplanationSkillWindowUI window)
    {
        var coming = who.GetUniqueId() > 0 ? SkillThumbnail.GetLimitBreakParam(who).newSkill : new uint[places.Length];
        foreach (var (i, place) in places.Index()) Skills[i].SetSkill(who.GetSkillIndex(place), (dg.skill.Index)coming[i]);
        Skills[^1].SetSkill(who.RankSkillIndex != 0 ? who.RankSkillIndex : who.DefaultRankSkillIndex, 0);
        Skills[^1].cap_.Text = Words.Of(MEMBER_DETAILS__TEXT_RANK_SKLILL);
        foreach (var skill in Skills) skill.SetSkillBtnAddListener(window.Open);
        SetCursorActive(false);
    }

    public void SetCursorActive(bool isActive)
    {
        foreach (var skill in Skills) skill.SetCursorActive(isActive);
    }
}
