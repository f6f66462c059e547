using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>All that a character can do: by itself, through what it wears, and through what its class has learnt.</summary>
public sealed class PartySkillParamRootUI : Component
{
    static readonly MESSAGE_MD_COMMON[] places = [MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_1, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_2, MEMBER_DETAILS__TEXT_EQUIPMENT_SKILL_3];
    const int RingPlace = 2, SharedSkill = 1;

    readonly List<DetailSkillIconAllUI> rows = [];

    public ScrollView Scroll { get; set; } = null!;
    /// <summary>Is copied for each further skill.</summary>
    public DetailSkillIconAllUI FirstSkill { get; set; } = null!;
    public ClassSkillIconUI[] ClassSkills { get; set; } = [];

    /// <param name="window">Explains a skill at a tap.</param>
    public void SetParameters(PartyStatus who, SkillExplanationSkillWindowUI window)
    {
        var skills = SkillsOf(who).ToList();
        if (rows.Count == 0) rows.Add(FirstSkill);
        while (rows.Count < skills.Count) rows.Add(FirstSkill.Object.Copy(FirstSkill.Object.Parent!).Get<DetailSkillIconAllUI>()!);
        foreach (var (i, row) in rows.Index())
        {
            row.Object.Active = i < skills.Count;
            if (i >= skills.Count) continue;
            row.SetSkill(skills[i].Now, skills[i].Next);
            row.SetSkillBtnAddListener(texts => window.Open(texts.SkillExplanation, texts.SkillName, texts.SkillSpOrEfficacy));
            row.SetCursorActive(false);
            if (skills[i].Sort is { } sort) row.cap_.Text = Words.Of(sort);
        }
        ShowClass(who, window);
        Scroll.NormalizedPosition = new(0, 1);
    }

    public void SetCursorActive(bool isActive)
    {
        foreach (var row in rows) row.SetCursorActive(isActive);
        foreach (var icon in ClassSkills) icon.SkillThumbnail.Active = isActive;
    }

    /// <returns>Each skill, or the one that an awakening will bring in its place, and what to call its sort if the skill does not tell.</returns>
    static IEnumerable<(dg.skill.Index Now, dg.skill.Index Next, MESSAGE_MD_COMMON? Sort)> SkillsOf(PartyStatus who)
    {
        // An awakening brings nothing to share with others.
        var coming = who.GetUniqueId() > 0 ? SkillThumbnail.GetLimitBreakParam(who).newSkill : new uint[PartyStatus.SKILL_MAX];
        for (int i = 0; i < PartyStatus.SKILL_MAX; i++) yield return (who.GetSkillIndex(i), i == SharedSkill ? 0 : (dg.skill.Index)coming[i < SharedSkill ? i : i - 1], null);
        if ((who.RankSkillIndex != 0 ? who.RankSkillIndex : who.DefaultRankSkillIndex) is not 0 and var rank) yield return (rank, 0, MEMBER_DETAILS__TEXT_RANK_SKLILL);
        foreach (var (i, item) in who.GetItemObjectArray().Index())
        {
            if (item is not { Id: not 0 }) continue;
            if (item.DefaultSkillIndexArray[0] > 0) yield return (item.DefaultSkillIndexArray[0], 0, places[i]);
            if (i == RingPlace && item.DefaultSkillIndexArray[1] > 0) yield return (item.DefaultSkillIndexArray[1], 0, places[i]);
            else if (item.AwakeSkillIndex > 0) yield return (item.AwakeSkillIndex, 0, MEMBER_DETAILS__TEXT_AWAKING_SKILL);
        }
    }

    void ShowClass(PartyStatus who, SkillExplanationSkillWindowUI window)
    {
        var nodes = GameData.Instance.GetClassLevelDataInfoList(who.classIndex);
        // No step has the first bit, which tells "nothing learnt" from "as the player's own".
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
