using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>What an item is and what it gives: its kind, four values, and its skills, which a tap explains. Beside the values can stand what they become.</summary>
public sealed class ItemDetailBaseParamValue : Component
{
    static readonly MESSAGE_MD_COMMON[] victims =
        [CATALOG_MONSTER_DETAIL__TEXT_TYPE_BEAST, CATALOG_MONSTER_DETAIL__TEXT_TYPE_MACHINE, CATALOG_MONSTER_DETAIL__TEXT_TYPE_PARANORMAL];

    public Image typeImage_ { get; set; } = null!;
    public Label typeText_ { get; set; } = null!;
    /// <summary>Whom it hurts more than others.</summary>
    public Label Rates { get; set; } = null!;
    /// <summary>Attack and defence, each first by body, then by skill.</summary>
    public Label[] Values { get; set; } = [];
    public Label[] NextValues { get; set; } = [];
    public SceneObject SkillRow { get; set; } = null!;
    /// <summary>The built-in skills, and last the one that came with the awakening.</summary>
    public SkillThumbnail[] skillThumbnails { get; set; } = [];
    /// <summary>What the last of those does that the item has.</summary>
    public Label AwakeSkillText { get; set; } = null!;
    [NotAuthored] public SkillExplanationSkillWindowUI? skillExplanationSkillWindowUI_ { get; private set; }

    /// <summary>Skills are explained here at a tap.</summary>
    public void MakeWindow(SceneObject place) =>
        skillExplanationSkillWindowUI_ = SkillExplanationSkillWindowUI.CreateUI(place, "Explanation", chaseTocuhPointEnable: false);

    public void ValueSet(Item item)
    {
        Show(item);
        Write(ValuesOf(item), null);
    }

    /// <param name="next">The values that it will have, in the same order.</param>
    public void ValueSet(Item item, int[] next)
    {
        Show(item);
        Write(ValuesOf(item), next);
    }

    /// <summary>Shows what would change for somebody who has the other one now.</summary>
    public void CompareSet(Item item, Item other)
    {
        Show(item);
        Write(ValuesOf(other), ValuesOf(item));
    }

    static int[] ValuesOf(Item item) => [item.PhysicsAttack, item.SkillAttack, item.Defence, item.SkillDefence];

    void Write(int[] now, int[]? next)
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
        Rates.Text = string.Join('　', victims.Zip(GameData.Instance.ReadItemDataInfo(item.Id).TypeRate).Where(victim => victim.Second > 1)
            .Select(victim => Words.Of(ITEM_DETAILS_EQUIPMENT__TEXT_RATE, ("kind", Words.Of(victim.First)), ("rate", $"{victim.Second:0.##}"))));
        var user = GameData.Instance.GetClassIndexByItemArmIndex(item.Id);
        typeImage_.Object.Active = user != null;
        if (user != null) typeImage_.Sprite = IconManager.GetClassIcon((dg.xclass.Index)user.Index);
        var awakeSkill = item.UpperLevel > 0 ? item.AwakeSkillIndex : 0;
        dg.skill.Index[] skills = [.. item.DefaultSkillIndexArray.Take(skillThumbnails.Length - 1), awakeSkill];
        var last = skills.LastOrDefault(skill => skill != 0);
        AwakeSkillText.Text = last == 0 ? "" : GameData.Instance.GetSkillExplanationText(last);
        SkillRow.Active = skills.Any(skill => skill != 0);
        foreach (var (thumbnail, skill) in skillThumbnails.Zip(skills)) Show(thumbnail, skill);
        if (item.UpperLevel > 0) skillThumbnails[^1].SetAwakeSkillLevelFromItem(item);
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
