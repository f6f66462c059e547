using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Shows all skills of a character: its own skills, and those of its equipment and of its class.</summary>
public sealed class PartySkillParamRootUI : Component
{
    static readonly MESSAGE_MD_COMMON[] places = [MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_1, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_2, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_3];
    static readonly Action<SkillThumbnail>[] emptyPlaces =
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
    public void SetParameters(PartyStatus who, SkillExplanationSkillWindowUI window)
    {
        OwnSkills.SetSpecialSkill(who, window);
        foreach (var (place, item) in who.GetItemObjectArray().Index()) ShowGear(place, item);
        foreach (var skill in GearSkills) skill.SetSkillBtnAddListener(window.Open);
        ShowClass(who, window);
        SetCursorActive(false);
        Scroll.NormalizedPosition = new(0, 1);
    }

    public void SetCursorActive(bool isActive)
    {
        OwnSkills.SetCursorActive(isActive);
        foreach (var skill in GearSkills) skill.SetCursorActive(isActive);
        foreach (var icon in ClassSkills) icon.SkillThumbnail.Active = isActive;
    }

    void ShowGear(int place, Item? item)
    {
        var brought = GearSkills[place * 2];
        var awakened = GearSkills[place * 2 + 1];
        if (item is not { Id: not 0 })
        {
            brought.SetNothing(emptyPlaces[place], Words.Of(places[place]), Words.Of(MEMBER_DETAILS__TEXT_NOTHING_WORN));
            awakened.Object.Active = false;
            return;
        }
        Show(brought, item.DefaultSkillIndexArray[0], places[place]);
        bool isRing = item.KindIndex == dg.item.kind.Index.RING;
        var second = isRing ? item.DefaultSkillIndexArray[1] : 0;
        awakened.Object.Active = !isRing || second != 0 || item.AwakeSkillIndex != 0;
        if (second != 0) Show(awakened, second, places[place]);
        else if (item.AwakeSkillIndex != 0) Show(awakened, item.AwakeSkillIndex, MEMBER_DETAILS__TEXT_AWAKING_SKILL);
        else awakened.SetNothing(icon => icon.SetBgBlankLockImage(), Words.Of(MEMBER_DETAILS__TEXT_AWAKING_SKILL), Words.Of(MEMBER_DETAILS__TEXT_NOT_AWAKENED));
    }

    static void Show(DetailSkillIconAllUI row, dg.skill.Index skill, MESSAGE_MD_COMMON sort)
    {
        row.SetSkill(skill, 0);
        row.cap_.Text = Words.Of(sort);
        if (skill == 0) row.skillName_.Text = Words.Of(MEMBER_DETAILS__TEXT_NO_SKILL);
    }

    void ShowClass(PartyStatus who, SkillExplanationSkillWindowUI window)
    {
        var nodes = GameData.Instance.GetClassLevelDataInfoList(who.classIndex);
        // Set the lowest bit, which belongs to no step. With a value of 0, the game would use the player's own progress instead of this character's.
        uint learnt = who.classLevelBitmap | 1;
        var sets = GameData.Instance.GetClassDataInfo(who.classIndex).ClassAbilityCategory.Where(category => category != 0)
            .Select(category => new ClassSkillIconUI.ClassSkillUISet(who.classIndex, learnt, (Category)category, nodes)).Where(set => set.Index != 0).ToList();
        foreach (var (i, icon) in ClassSkills.Index())
        {
            icon.Object.Active = i < sets.Count;
            if (i < sets.Count) icon.SetClassParam(sets[i], window);
        }
    }
}
