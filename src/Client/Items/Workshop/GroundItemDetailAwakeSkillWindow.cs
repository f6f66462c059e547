using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Items;

/// <summary>The skills of which an item may gain one when it awakens.</summary>
public sealed class GroundItemDetailAwakeSkillWindow : Modal
{
    /// <summary>Is copied for each skill.</summary>
    public GroundItemDetailAwakeSkillItem Row { get; set; } = null!;

    public static void Open(Item item) => Open<GroundItemDetailAwakeSkillWindow>("menu/ItemAwakeSkillWindow", window => window.Show(item));

    void Show(Item item)
    {
        var seal = GameData.Instance.ReadItemEnhanceAwakeSealDataInfo((xd.ItemEnhanceAwakeSeal.Index)GameData.Instance.ReadItemDataInfo(item.Id).EnhanceAwakeSkillTable);
        foreach (int slot in Enumerable.Range(0, seal.skillIndex.Length).Where(slot => seal.skillIndex[slot] != 0).OrderBy(seal.GetSort))
        {
            var row = Row.Object.Copy(Row.Object.Parent!).Get<GroundItemDetailAwakeSkillItem>()!;
            row.Object.Active = true;
            row.Setup((dg.skill.Index)seal.skillIndex[slot], seal.GetRank(slot));
        }
    }
}

/// <summary>One of them, with marks of how rare it is.</summary>
public sealed class GroundItemDetailAwakeSkillItem : Component
{
    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public Label skillExplanationText_ { get; set; } = null!;
    public SceneObject[] skillTopImages { get; set; } = [];

    public void Setup(dg.skill.Index skill, int rank)
    {
        skillThumbnail_.SkillIndex = skill;
        (skillNameText_.Text, skillExplanationText_.Text) = (GameData.Instance.GetSkillName(skill), GameData.Instance.GetSkillExplanationText(skill));
        foreach (var (i, mark) in skillTopImages.Index()) mark.Active = i < rank;
    }
}
