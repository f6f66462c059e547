using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the skills of a character, and the skills that an awakening would bring.</summary>
public sealed class CharacterSkillScroolUI : Component
{
    /// <summary>
    /// The indices of the character's skills that this list shows. It leaves out the skill at index 1, which the character shares with others.
    /// </summary>
    static readonly int[] places = [0, 2, 3];

    /// <summary>One row for each skill in this list, and a last row for the rank skill.</summary>
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <param name="window">The window that explains a skill when the player taps it.</param>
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
