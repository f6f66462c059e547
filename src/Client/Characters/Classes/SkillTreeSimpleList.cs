using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen that lists all steps of a class.</summary>
public sealed class SkillTreeSimpleList : ClassFrame
{
    const float Faint = 0.75f;

    readonly List<ClassSkillTreeSimpleListButtonImpl> rows = [];
    SkillExplanationSkillWindowUI window = null!;

    public ScrollView Scroll { get; set; } = null!;
    /// <summary>The row of the first step. It is copied for the other steps.</summary>
    public ClassSkillTreeSimpleListButtonImpl FirstRow { get; set; } = null!;

    /// <summary>The place of the window that explains a skill when the player taps it.</summary>
    public SceneObject ExplanationPos { get; set; } = null!;

    protected override MESSAGE_MD_COMMON Caption => CLASS_SKILL_TREE_TOP__TEXT_CLASS_SKILL_LIST;

    protected override void OnCreate() => window = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: true)!;

    protected override void Redraw()
    {
        if (rows.Count == 0) rows.Add(FirstRow);
        while (rows.Count < infoList_.Count) rows.Add(FirstRow.Object.Copy(FirstRow.Object.Parent!).Get<ClassSkillTreeSimpleListButtonImpl>()!);
        foreach (var (i, row) in rows.Index())
        {
            row.Object.Active = i < infoList_.Count;
            if (i < infoList_.Count) Show(row, infoList_[i]);
        }
        Scroll.NormalizedPosition = new(0, 1);
    }

    void Show(ClassSkillTreeSimpleListButtonImpl row, Node step)
    {
        bool isLocked = step.IsHidden();
        bool isLearnt = Data.IsRememberClassSkill(step, 0);
        bool hasRecipe = step.recipeIndex != 0;
        row.skillThumb_.Object.Active = !hasRecipe;
        row.rewardThumb_.Object.Active = hasRecipe;
        if (hasRecipe) row.rewardThumb_.Reward = new() { recipeIndex = step.recipeIndex };
        else
        {
            row.skillThumb_.SkillIndex = (dg.skill.Index)step.skillIndex;
            var texts = DetailSkillIconAllUI.GetGroupParam(row.skillThumb_.SkillIndex);
            UIUtility.SetEventListener(row.skillThumb_.OnClick, () => window.Open(texts));
        }
        row.indexName_.Text = hasRecipe ? row.rewardThumb_.RewardName : Data.GetSkillName((dg.skill.Index)step.skillIndex);
        row.rankCaption_.Text = Words.Of(isLocked ? CLASS_SKILL_TREE_TOP__TEXT_LOCKED : CLASS_SKILL_TOP__TEXT_RANK);
        (row.rankText_.Text, row.infoText_.Text) = isLocked ? ("", Words.Of(CLASS_SKILL_TREE_TOP__TEXT_LOCKED_INFO)) : ($"{step.GetBitIndex()}", "");
        row.lockMark_.Active = isLocked;
        row.doneMark_.Active = isLearnt && !isLocked;
        row.readyMark_.Active = !isLocked && !isLearnt && Data.CheckClassLevelResult((xd.ClassLevel.Index)step.index).result == 0;
        row.Object.GetOrAdd<AlphaGroup>().Alpha = isLocked || !isLearnt && step.index != Next?.index ? Faint : 1;
        UIUtility.SetEventListener(row.Get<AppButton>()!.Click, () => DialogSkillTreeSimpleList.Open(step));
    }
}

/// <summary>The dialog that shows one step of a class in detail.</summary>
public sealed class DialogSkillTreeSimpleList : Modal
{
    public ClassStepUI Step { get; set; } = null!;
    /// <summary>The money that the player has. It is shown beside the price of the step.</summary>
    public Label Purse { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(Node step) => Open<DialogSkillTreeSimpleList>("menu/DialogSkillTreeSimple", dialog =>
    {
        dialog.Step.Show(step);
        dialog.Purse.Text = GameData.Instance.GetNumberText(GameData.Instance.GetMoney(), GameData.COLOR_TYPE.NOT_CHANGE);
    });
}
