using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the skills of a character, and the skills that an awakening would bring.</summary>
public sealed class CharacterSkillScroolUI : Component
{
    /// <summary>
    /// The indices of the character's skills that this list shows. It leaves out the skill at index 1, which only works together with certain other characters.
    /// </summary>
    static readonly int[] shownSkillIndices = [0, 2, 3];

    /// <summary>One row for each skill in this list, and a last row for the rank skill.</summary>
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <param name="window">The window that explains a skill when the player taps it.</param>
    public void SetSpecialSkill(PartyStatus character, SkillExplanationSkillWindowUI window)
    {
        bool isOwned = character.GetUniqueId() > 0;
        // Despite its name, GetLimitBreakParam tells what an awakening would change.
        uint[] skillsAfterAwakening = isOwned ? SkillThumbnail.GetLimitBreakParam(character).newSkill : new uint[shownSkillIndices.Length];
        foreach (var (row, skillIndex) in shownSkillIndices.Index())
            Skills[row].SetSkill(character.GetSkillIndex(skillIndex), (dg.skill.Index)skillsAfterAwakening[row]);
        var rankSkillRow = Skills[^1];
        var rankSkill = character.RankSkillIndex != 0 ? character.RankSkillIndex : character.DefaultRankSkillIndex;
        // An awakening brings no new rank skill.
        rankSkillRow.SetSkill(rankSkill, limitBreakSkillIndex: 0);
        rankSkillRow.cap_.Text = Words.Of(MEMBER_DETAILS__TEXT_RANK_SKLILL);
        foreach (var skill in Skills) skill.SetSkillBtnAddListener(window.Open);
        SetCursorActive(false);
    }

    public void SetCursorActive(bool isActive)
    {
        foreach (var skill in Skills) skill.SetCursorActive(isActive);
    }
}
