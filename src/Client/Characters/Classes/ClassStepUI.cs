using Quorlane.Client.Items;
using Quorlane.Client.Ui.Thumbnails;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Shows one step of a class: the skill or recipe that it brings, and its price.</summary>
public sealed class ClassStepUI : Component
{
    public Label NextWindowCaption { get; set; } = null!;
    public SceneObject LockImage { get; set; } = null!;
    public SkillThumbnail SkillThumbnail { get; set; } = null!;
    public RewardThumbnail RewardThumbnail { get; set; } = null!;
    public Label InfoDataNameText { get; set; } = null!;
    public Label Explanation { get; set; } = null!;
    public ItemDetailBaseSelectMaterial BaseSelectMaterial { get; set; } = null!;

    /// <summary>The text that asks the player whether to learn the step that is shown.</summary>
    [NotAuthored] public string Question { get; private set; } = "";

    public void Show(Node step)
    {
        bool isLocked = step.IsHidden();
        LockImage.Active = isLocked;
        // GetBitIndex returns the number of the step. The first step has the number 1.
        NextWindowCaption.Text = isLocked ? Words.Of(CLASS_SKILL_TREE_TOP__TEXT_LOCKED) : $"{Words.Of(CLASS_SKILL_TOP__TEXT_RANK)} {step.GetBitIndex()}";
        ShowSkillOrRecipe(step);
        Explanation.Text = isLocked ? Words.Of(CLASS_SKILL_TREE_TOP__TEXT_LOCKED_INFO) : ExplanationOf(step);
        // BaseSelectMaterial shows the price: items and money. Hide it if the step is already learnt.
        bool isLearnt = GameData.Instance.IsRememberClassSkill(step, ClassFrame.NodesLearntByPlayer);
        BaseSelectMaterial.Object.Active = !isLearnt;
        var itemCounts = step.itemIndex.Select((_, slot) => (uint)step.GetItemCount(slot));
        BaseSelectMaterial.Setup(step.itemIndex, itemCounts, step.GetVellin());
    }

    void ShowSkillOrRecipe(Node step)
    {
        var skill = (dg.skill.Index)step.skillIndex;
        bool hasSkill = skill != 0;
        bool hasRecipe = step.recipeIndex != 0;
        SkillThumbnail.Object.Active = hasSkill;
        RewardThumbnail.Object.Parent!.Active = hasRecipe;
        if (hasSkill) SkillThumbnail.SkillIndex = skill;
        if (hasRecipe) RewardThumbnail.Reward = new() { recipeIndex = step.recipeIndex };
        string recipeName = hasRecipe ? RewardThumbnail.RewardName : "";
        InfoDataNameText.Text = hasSkill ? GameData.Instance.GetSkillName(skill) : recipeName;
        Question = hasRecipe ? Words.Of(CLASS_SKILL_TREE_STATUS__DIALOG_CONFIRM_EXECUTION_RECIPE, ("name", recipeName))
            : Words.Of(CLASS_SKILL_TREE_STATUS__DIALOG_CONFIRM_EXECUTION, ("name", InfoDataNameText.Text));
    }

    /// <summary>Returns the texts that explain the skill and the recipe, each on a line of its own.</summary>
    string ExplanationOf(Node step)
    {
        List<string> lines = [];
        if (step.skillIndex != 0) lines.Add(GameData.Instance.GetSkillExplanationText((dg.skill.Index)step.skillIndex));
        if (step.recipeIndex != 0) lines.Add(Words.Of(CLASS_SKILL_TREE_STATUS__TEXT_RECIPE, ("name", RewardThumbnail.RewardName)));
        return string.Join('\n', lines.Where(line => line != ""));
    }
}
