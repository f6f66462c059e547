using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the skills of a character, and the skills that an awakening would bring.</summary>
public sealed class CharacterSkillScroolUI : Component
{
    /// <summary>The slots of the skills that this list shows. The skill in slot 1 only works together with certain characters.</summary>
    static readonly int[] shownSkillSlots = [0, 2, 3];

    /// <summary>The rows of the list: one for each skill that is shown, and the last one for the rank skill.</summary>
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <param name="window">The window that explains a skill when the player taps it.</param>
    public void SetSpecialSkill(PartyStatus character, SkillExplanationSkillWindowUI window)
    {
        uint[] skillsAfterAwakening = ReadSkillsAfterAwakening(character);
        foreach (var (row, slot) in shownSkillSlots.Index())
        {
            var presentSkill = character.GetSkillIndex(slot);
            var skillAfterAwakening = (dg.skill.Index)skillsAfterAwakening[row];
            Skills[row].SetSkill(presentSkill, skillAfterAwakening);
        }
        ShowRankSkill(character);
        foreach (var skill in Skills) skill.SetSkillBtnAddListener(window.Open);
        SetCursorActive(false);
    }

    /// <summary>Returns the skills that an awakening would bring, with one entry for each of the shown slots.</summary>
    static uint[] ReadSkillsAfterAwakening(PartyStatus character)
    {
        bool isOwned = character.GetUniqueId() > 0;
        uint[] noNewSkills = new uint[shownSkillSlots.Length];
        return isOwned ? SkillThumbnail.GetLimitBreakParam(character).newSkill : noNewSkills;
    }

    void ShowRankSkill(PartyStatus character)
    {
        var row = Skills[^1];
        var rankSkill = character.RankSkillIndex != 0 ? character.RankSkillIndex : character.DefaultRankSkillIndex;
        // An awakening does not change the rank skill, so there is no new skill to show.
        const dg.skill.Index NoNewSkill = 0;
        row.SetSkill(rankSkill, NoNewSkill);
        row.cap_.Text = Words.Of(MEMBER_DETAILS__TEXT_RANK_SKLILL);
    }

    public void SetCursorActive(bool isActive)
    {
        foreach (var skill in Skills) skill.SetCursorActive(isActive);
    }
}
