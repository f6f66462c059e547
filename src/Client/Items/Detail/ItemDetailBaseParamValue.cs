using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows the kind, the values and the skills of an item, and what the values would be after a change.</summary>
public sealed class ItemDetailBaseParamValue : Component
{
    static readonly MESSAGE_MD_COMMON[] monsterKindTexts =
        [CATALOG_MONSTER_DETAIL__TEXT_TYPE_BEAST, CATALOG_MONSTER_DETAIL__TEXT_TYPE_MACHINE, CATALOG_MONSTER_DETAIL__TEXT_TYPE_PARANORMAL];

    public Image typeImage_ { get; set; } = null!;
    public Label typeText_ { get; set; } = null!;
    /// <summary>The kinds of monsters that take more damage from this item than others.</summary>
    public Label Rates { get; set; } = null!;
    /// <summary>The current values, in this order: physical attack, skill attack, physical defence, skill defence.</summary>
    public Label[] Values { get; set; } = [];
    /// <summary>The values after a change, in the order of <see cref="Values"/>. The labels of values that stay the same are empty.</summary>
    public Label[] NextValues { get; set; } = [];
    public SceneObject SkillRow { get; set; } = null!;
    /// <summary>The icons of the item's own skills. The last icon is for the skill that it got when it awakened.</summary>
    public SkillThumbnail[] skillThumbnails { get; set; } = [];
    /// <summary>The explanation of the last skill in the row of icons. After an awakening, this is the new skill.</summary>
    public Label AwakeSkillText { get; set; } = null!;
    [NotAuthored] public SkillExplanationSkillWindowUI? skillExplanationSkillWindowUI_ { get; private set; }

    /// <summary>Creates the window that opens when the player taps a skill.</summary>
    public void MakeWindow(SceneObject place) =>
        skillExplanationSkillWindowUI_ = SkillExplanationSkillWindowUI.CreateUI(place, "Explanation", chaseTocuhPointEnable: false);

    public void ValueSet(Item item)
    {
        Show(item);
        ShowValues(ValuesOf(item), null);
    }

    /// <param name="next">The new values, in the same order as the labels in <see cref="Values"/>.</param>
    public void ValueSet(Item item, int[] next)
    {
        Show(item);
        ShowValues(ValuesOf(item), next);
    }

    /// <summary>Shows how the values change if the player replaces <c>other</c> by <c>item</c>.</summary>
    public void CompareSet(Item item, Item other)
    {
        Show(item);
        ShowValues(ValuesOf(other), ValuesOf(item));
    }

    static int[] ValuesOf(Item item) => [item.PhysicsAttack, item.SkillAttack, item.Defence, item.SkillDefence];

    void ShowValues(int[] now, int[]? next)
    {
        for (int i = 0; i < now.Length; i++)
        {
            int change = next == null ? 0 : next[i] - now[i];
            Values[i].Text = $"{now[i]}";
            NextValues[i].Text = change == 0 ? "" : $"→ {next![i]}";
            NextValues[i].Color = Theme.Color(change < 0 ? "bad" : "good");
        }
    }

    void Show(Item item)
    {
        typeText_.Text = GameData.Instance.GetItemKindString(item.KindIndex);
        Rates.Text = DamageRatesOf(item);
        var classOfWeapon = GameData.Instance.GetClassIndexByItemArmIndex(item.Id);
        typeImage_.Object.Active = classOfWeapon != null;
        if (classOfWeapon != null) typeImage_.Sprite = IconManager.GetClassIcon((dg.xclass.Index)classOfWeapon.Index);
        ShowSkills(item);
    }

    /// <summary>Returns a text with the kinds of monsters that take more damage from the item, and how much more.</summary>
    static string DamageRatesOf(Item item)
    {
        var rates = monsterKindTexts.Zip(GameData.Instance.ReadItemDataInfo(item.Id).TypeRate);
        var texts = from entry in rates
                    let kind = entry.First
                    let rate = entry.Second
                    where rate > 1
                    select Words.Of(ITEM_DETAILS_EQUIPMENT__TEXT_RATE, ("kind", Words.Of(kind)), ("rate", $"{rate:0.##}"));
        return string.Join('　', texts);
    }

    void ShowSkills(Item item)
    {
        bool isAwakened = item.UpperLevel > 0;
        var awakeSkill = isAwakened ? item.AwakeSkillIndex : 0;
        // The last icon is for the skill that the item got when it awakened.
        dg.skill.Index[] skills = [.. item.DefaultSkillIndexArray.Take(skillThumbnails.Length - 1), awakeSkill];
        var lastSkill = skills.LastOrDefault(skill => skill != 0);
        // In spite of its name, AwakeSkillText explains the last skill of any item.
        AwakeSkillText.Text = lastSkill == 0 ? "" : GameData.Instance.GetSkillExplanationText(lastSkill);
        SkillRow.Active = lastSkill != 0;
        foreach (var (thumbnail, skill) in skillThumbnails.Zip(skills)) Show(thumbnail, skill);
        if (isAwakened) skillThumbnails[^1].SetAwakeSkillLevelFromItem(item);
    }

    void Show(SkillThumbnail thumbnail, dg.skill.Index skill)
    {
        thumbnail.Object.Active = skill != 0;
        if (skill == 0) return;
        thumbnail.SkillIndex = skill;
        var texts = DetailSkillIconAllUI.GetGroupParam(skill);
        UIUtility.SetEventListener(thumbnail.OnClick, () => skillExplanationSkillWindowUI_?.Open(texts.SkillExplanation, texts.SkillName, texts.SkillSpOrEfficacy));
    }
}
