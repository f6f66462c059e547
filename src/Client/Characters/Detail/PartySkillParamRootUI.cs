using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Shows all skills of a character: its own skills, and those of its equipment and of its class.</summary>
public sealed class PartySkillParamRootUI : Component
{
    static readonly MESSAGE_MD_COMMON[] skillTypeTexts = [MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_1, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_2, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_3];
    static readonly Action<SkillThumbnail>[] emptySlotDrawers =
        [icon => icon.SetBgBlankWeapon(), icon => icon.SetBgBlankLockImageArmor(), icon => icon.SetBgBlankLockImageAccessories()];

    public ScrollView Scroll { get; set; } = null!;
    public CharacterSkillScroolUI OwnSkills { get; set; } = null!;
    /// <summary>
    /// Two rows for each item, in the order weapon, armour, ring. The first row is for the item's main skill. The second one is for the skill from
    /// its awakening, or for the other skill of a ring.
    /// </summary>
    public DetailSkillIconAllUI[] GearSkills { get; set; } = [];
    public ClassSkillIconUI[] ClassSkills { get; set; } = [];

    /// <param name="window">The window that explains a skill when the player taps it.</param>
    public void SetParameters(PartyStatus character, SkillExplanationSkillWindowUI window)
    {
        OwnSkills.SetSpecialSkill(character, window);
        foreach (var (slot, item) in character.GetItemObjectArray().Index()) ShowItemSkills(slot, item);
        foreach (var skill in GearSkills) skill.SetSkillBtnAddListener(window.Open);
        ShowClassSkills(character, window);
        SetCursorActive(false);
        Scroll.NormalizedPosition = new(0, 1);
    }

    public void SetCursorActive(bool isActive)
    {
        OwnSkills.SetCursorActive(isActive);
        foreach (var skill in GearSkills) skill.SetCursorActive(isActive);
        foreach (var icon in ClassSkills) icon.HasCursor = isActive;
    }

    void ShowItemSkills(int slot, Item? item)
    {
        // Each item has two rows for its skills.
        var firstRow = GearSkills[slot * 2];
        var secondRow = GearSkills[slot * 2 + 1];
        if (item == null || item.Id == 0)
        {
            firstRow.SetNothing(emptySlotDrawers[slot], Words.Of(skillTypeTexts[slot]), Words.Of(MEMBER_DETAILS__TEXT_NOTHING_WORN));
            secondRow.Object.Active = false;
            return;
        }
        Show(firstRow, item.DefaultSkillIndexArray[0], skillTypeTexts[slot]);
        bool isRing = item.KindIndex == dg.item.kind.Index.RING;
        var ringSkill = isRing ? item.DefaultSkillIndexArray[1] : 0;
        bool hasSecondSkill = ringSkill != 0 || item.AwakeSkillIndex != 0;
        // Hide the second row of a ring that has no second skill.
        secondRow.Object.Active = hasSecondSkill || !isRing;
        if (ringSkill != 0) Show(secondRow, ringSkill, skillTypeTexts[slot]);
        else if (item.AwakeSkillIndex != 0) Show(secondRow, item.AwakeSkillIndex, MEMBER_DETAILS__TEXT_AWAKING_SKILL);
        else secondRow.SetNothing(icon => icon.SetBgBlankLockImage(), Words.Of(MEMBER_DETAILS__TEXT_AWAKING_SKILL), Words.Of(MEMBER_DETAILS__TEXT_NOT_AWAKENED));
    }

    static void Show(DetailSkillIconAllUI row, dg.skill.Index skill, MESSAGE_MD_COMMON skillType)
    {
        row.SetSkill(skill, 0);
        row.cap_.Text = Words.Of(skillType);
        if (skill == 0) row.skillName_.Text = Words.Of(MEMBER_DETAILS__TEXT_NO_SKILL);
    }

    void ShowClassSkills(PartyStatus character, SkillExplanationSkillWindowUI window)
    {
        // Each bit is a learnt node of the skill tree. But 0 stands for the nodes that the player has learnt, so always set a bit that no node uses.
        const uint UnusedBit = 1;
        uint learntNodes = character.classLevelBitmap | UnusedBit;
        var allNodes = GameData.Instance.GetClassLevelDataInfoList(character.classIndex);
        var categories = GameData.Instance.GetClassDataInfo(character.classIndex).ClassAbilityCategory.Where(category => category != 0);
        var abilities = categories.Select(category => new ClassSkillIconUI.ClassSkillUISet(character.classIndex, learntNodes, (Category)category, allNodes));
        var learntAbilities = abilities.Where(ability => ability.IsLearnt).ToList();
        foreach (var (i, icon) in ClassSkills.Index())
        {
            icon.Object.Active = i < learntAbilities.Count;
            if (i < learntAbilities.Count) icon.SetClassParam(learntAbilities[i], window);
        }
    }
}
