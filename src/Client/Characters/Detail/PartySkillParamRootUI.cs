using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Shows all skills of a character: its own skills, and those of its equipment and of its class.</summary>
public sealed class PartySkillParamRootUI : Component
{
    static readonly MESSAGE_MD_COMMON[] skillTypeTexts = [MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_1, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_2, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_3];
    static readonly Action<SkillThumbnail>[] emptySlotIconSetters =
        [icon => icon.SetBgBlankWeapon(), icon => icon.SetBgBlankLockImageArmor(), icon => icon.SetBgBlankLockImageAccessories()];

    public ScrollView Scroll { get; set; } = null!;
    public CharacterSkillScroolUI OwnSkills { get; set; } = null!;
    /// <summary>Two rows of skills for each item, in the order weapon, armour, ring.</summary>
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
        const int RowsPerItem = 2;
        var firstRow = GearSkills[slot * RowsPerItem];
        var secondRow = GearSkills[slot * RowsPerItem + 1];
        if (item == null || item.Id == 0)
        {
            var setEmptySlotIcon = emptySlotIconSetters[slot];
            firstRow.SetNothing(setEmptySlotIcon, Words.Of(skillTypeTexts[slot]), Words.Of(MEMBER_DETAILS__TEXT_NOTHING_WORN));
            secondRow.Object.Active = false;
            return;
        }
        Show(firstRow, item.DefaultSkillIndexArray[0], skillTypeTexts[slot]);
        ShowSecondSkill(secondRow, item, skillTypeTexts[slot]);
    }

    /// <summary>Shows the second skill of a ring, or the skill that an item gets when it awakens.</summary>
    void ShowSecondSkill(DetailSkillIconAllUI row, Item item, MESSAGE_MD_COMMON ringSkillLabel)
    {
        bool isRing = item.KindIndex == dg.item.kind.Index.RING;
        var ringSkill = isRing ? item.DefaultSkillIndexArray[1] : 0;
        bool hasSecondSkill = ringSkill != 0 || item.AwakeSkillIndex != 0;
        bool isRingWithoutSecondSkill = isRing && !hasSecondSkill;
        row.Object.Active = !isRingWithoutSecondSkill;
        if (ringSkill != 0) Show(row, ringSkill, ringSkillLabel);
        else if (item.AwakeSkillIndex != 0) Show(row, item.AwakeSkillIndex, MEMBER_DETAILS__TEXT_AWAKING_SKILL);
        else row.SetNothing(icon => icon.SetBgBlankLockImage(), Words.Of(MEMBER_DETAILS__TEXT_AWAKING_SKILL), Words.Of(MEMBER_DETAILS__TEXT_NOT_AWAKENED));
    }

    static void Show(DetailSkillIconAllUI row, dg.skill.Index skill, MESSAGE_MD_COMMON label)
    {
        row.SetSkill(skill, 0);
        row.cap_.Text = Words.Of(label);
        if (skill == 0) row.skillName_.Text = Words.Of(MEMBER_DETAILS__TEXT_NO_SKILL);
    }

    void ShowClassSkills(PartyStatus character, SkillExplanationSkillWindowUI window)
    {
        // Set a bit that no node uses. With 0, ClassSkillUISet would show what the player has learnt, but the character can be another player's.
        const uint UnusedBit = 1;
        uint learntNodes = character.classLevelBitmap | UnusedBit;
        var allNodes = GameData.Instance.GetClassLevelDataInfoList(character.classIndex);
        var categories = GameData.Instance.GetClassDataInfo(character.classIndex).ClassAbilityCategory.Where(category => category != 0);
        var abilities = categories.Select(category => new ClassSkillIconUI.ClassSkillUISet(character.classIndex, learntNodes, (Category)category, allNodes));
        var learntAbilities = abilities.Where(ability => ability.IsLearnt).ToList();
        foreach (var (i, icon) in ClassSkills.Index())
        {
            var ability = learntAbilities.ElementAtOrDefault(i);
            icon.Object.Active = ability != null;
            if (ability != null) icon.SetClassParam(ability, window);
        }
    }
}
