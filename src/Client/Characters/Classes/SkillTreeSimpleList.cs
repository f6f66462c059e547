using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen that lists all steps of a class.</summary>
public sealed class SkillTreeSimpleList : ClassFrame
{
    const float FaintOpacity = 0.75f;

    readonly List<ClassSkillTreeSimpleListButtonImpl> rows = [];
    SkillExplanationSkillWindowUI skillWindow = null!;

    public ScrollView Scroll { get; set; } = null!;
    /// <summary>The row of the first step. It is copied for the other steps.</summary>
    public ClassSkillTreeSimpleListButtonImpl FirstRow { get; set; } = null!;

    /// <summary>Contains the window that explains a skill after a tap.</summary>
    public SceneObject ExplanationPos { get; set; } = null!;

    protected override MESSAGE_MD_COMMON Caption => CLASS_SKILL_TREE_TOP__TEXT_CLASS_SKILL_LIST;

    protected override void OnCreate() => skillWindow = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: true)!;

    protected override void Redraw()
    {
        if (rows.Count == 0) rows.Add(FirstRow);
        while (rows.Count < steps.Count) rows.Add(FirstRow.Object.Copy(FirstRow.Object.Parent!).Get<ClassSkillTreeSimpleListButtonImpl>()!);
        foreach (var (i, row) in rows.Index())
        {
            row.Object.Active = i < steps.Count;
            if (i < steps.Count) Show(row, steps[i]);
        }
        Scroll.NormalizedPosition = new(0, 1);
    }

    void Show(ClassSkillTreeSimpleListButtonImpl row, Node step)
    {
        if (step.recipeIndex != 0) ShowRecipe(row, step);
        else ShowSkill(row, (dg.skill.Index)step.skillIndex);
        ShowState(row, step);
        UIUtility.SetEventListener(row.Get<AppButton>()!.Click, () => DialogSkillTreeSimpleList.Open(step));
    }

    static void ShowRecipe(ClassSkillTreeSimpleListButtonImpl row, Node step)
    {
        row.skillThumb_.Object.Active = false;
        row.rewardThumb_.Object.Active = true;
        row.rewardThumb_.Reward = new() { recipeIndex = step.recipeIndex };
        row.indexName_.Text = row.rewardThumb_.RewardName;
    }

    void ShowSkill(ClassSkillTreeSimpleListButtonImpl row, dg.skill.Index skill)
    {
        row.skillThumb_.Object.Active = true;
        row.rewardThumb_.Object.Active = false;
        row.skillThumb_.SkillIndex = skill;
        var texts = DetailSkillIconAllUI.GetGroupParam(row.skillThumb_.SkillIndex);
        UIUtility.SetEventListener(row.skillThumb_.OnClick, () => skillWindow.Open(texts));
        row.indexName_.Text = Data.GetSkillName(skill);
    }

    /// <summary>Shows whether the step is locked, learnt, or can be learnt now.</summary>
    void ShowState(ClassSkillTreeSimpleListButtonImpl row, Node step)
    {
        bool isLocked = step.IsHidden();
        bool isLearnt = Data.IsRememberClassSkill(step, NodesLearntByPlayer);
        row.rankCaption_.Text = Words.Of(isLocked ? CLASS_SKILL_TREE_TOP__TEXT_LOCKED : CLASS_SKILL_TOP__TEXT_RANK);
        // GetBitIndex returns the number of the step. The first step has the number 1.
        row.rankText_.Text = isLocked ? "" : $"{step.GetBitIndex()}";
        row.infoText_.Text = isLocked ? Words.Of(CLASS_SKILL_TREE_TOP__TEXT_LOCKED_INFO) : "";
        row.lockMark_.Active = isLocked;
        row.doneMark_.Active = isLearnt && !isLocked;
        bool isStillToLearn = !isLocked && !isLearnt;
        row.readyMark_.Active = isStillToLearn && ReasonNotToLearn(step) == Const.ResultCode.NoError;
        bool isLearntOrNext = isLearnt || step.index == NextStep?.index;
        row.Object.GetOrAdd<AlphaGroup>().Alpha = !isLocked && isLearntOrNext ? 1 : FaintOpacity;
    }

    static Const.ResultCode ReasonNotToLearn(Node step) => (Const.ResultCode)Data.CheckClassLevelResult((xd.ClassLevel.Index)step.index).result;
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
