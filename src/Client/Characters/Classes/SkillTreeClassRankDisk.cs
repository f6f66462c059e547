using System.Numerics;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using NodeIndex = Quorlane.Records.xd.ClassLevel.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen with a dial on which the player learns the steps of a class's skill tree.</summary>
public sealed class SkillTreeClassRankDisk : ClassFrame
{
    const int StepsPerDial = 10;
    const float Radius = 196;

    readonly List<SkillTreeClassRankDiskOrbImpl> orbsOnDial = [];

    /// <summary>The object for the first step of the skill tree on the dial. It is copied for the other steps.</summary>
    public SkillTreeClassRankDiskOrbImpl FirstOrb { get; set; } = null!;
    /// <summary>Animates the dial with ten steps of the skill tree: "Leave" removes these steps, and "Arrive" shows the next ten.</summary>
    public Animator Dial { get; set; } = null!;
    /// <summary>The mark around a step of the skill tree: the next one to learn, or the one that the player has just learnt.</summary>
    public SceneObject CursorAnime { get; set; } = null!;
    /// <summary>The panel below the dial. It slides away while the game celebrates that the player has learnt a step of the skill tree.</summary>
    public SceneObject TargetPanel { get; set; } = null!;
    public ClassStepUI Step { get; set; } = null!;
    public Button DecideButton { get; set; } = null!;
    /// <summary>The buttons to learn the next step, and to open the skill tree and the materials. Hidden right after a step was learnt.</summary>
    public SceneObject Ways { get; set; } = null!;
    /// <summary>A text that says that the player has learnt all steps of the skill tree.</summary>
    public SceneObject Complete { get; set; } = null!;
    /// <summary>A text that says that the player has just learnt a step of the skill tree.</summary>
    public SceneObject Success { get; set; } = null!;

    /// <summary>The panel that describes one step: the skill or recipe that it brings, and its price.</summary>
    ClassStepUI Description => Step;

    // Clearer names for three parts of the layout.
    SceneObject ButtonsBelowDial => Ways;
    SceneObject TextAllLearnt => Complete;
    SceneObject TextJustLearnt => Success;

    protected override MESSAGE_MD_COMMON Caption => CLASS_SKILL_TREE_TOP__CAPTION;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.HeaderItems = [HeaderItem.Gold];
        base.OnStartFrame(opt);
    }

    protected override void OnCreate()
    {
        var firstHolder = FirstOrb.Object.Parent!;
        for (int i = 0; i < StepsPerDial; i++)
        {
            var holder = i == 0 ? firstHolder : firstHolder.Copy(firstHolder.Parent!);
            // Place the steps clockwise in a circle. The first step is at the top.
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / StepsPerDial);
            holder.Rect!.AnchoredPosition = new Vector2(sin, cos) * Radius;
            orbsOnDial.Add(holder.Part<SkillTreeClassRankDiskOrbImpl>(FirstOrb.Object.Name));
        }
    }

    protected override void Redraw()
    {
        // The next step to learn, which may still be locked; null if the player has learnt all steps of the skill tree.
        var next = NextStep;
        ShowDial(stepToMark: next ?? steps.LastOrDefault());
        TextAllLearnt.Active = next == null;
        TextJustLearnt.Active = false;
        ButtonsBelowDial.Active = true;
        var learnButton = DecideButton;
        learnButton.Interactable = next != null && CanLearn(next);
        Description.Object.Active = next != null;
        if (next != null) Description.Show(next);
    }

    public void OnMaterialWindow() => GroundMain.Instance?.OnOpenSozaiWindow();
    public void OnClickSkillTreeWindow() => GroundMain.SetFrame($"menu/SkillTreeSimpleList?ClassIndex={classIndex_}");
    public void OnClickDetailWindow() => SKillTreeClassRankDiskDetail.Open(classIndex_);

    public void OnButtonClick()
    {
        if (NextStep is { } next) Run(Learn(next));
    }

    static bool CanLearn(Node step)
    {
        if (step.IsHidden()) return false;
        var hindrance = (Const.ResultCode)Data.CheckClassLevelResult((NodeIndex)step.index).result;
        return hindrance == Const.ResultCode.NoError;
    }

    async Routine Learn(Node step)
    {
        const int yes = 0;
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Description.Question) != yes) return;
        // Ask the game core to let the player learn the step. The core returns NoError, or the reason why it refuses.
        var result = (Const.ResultCode)Data.ModifyClassLevel((NodeIndex)step.index).result;
        if (result != Const.ResultCode.NoError)
        {
            await GameData.ShowRefusal(result);
            Redraw();
            return;
        }
        RequestNewDataForHub();
        await UiaData.Instance.SaveFinishedChanges();
        await Production.Play(TargetPanel, "SE_SYS_CLASS_KYOUKA", scenes: production => PlayScenes(production, step), showResult: () => ShowSuccess(step));
        bool isDialComplete = NextStep is { } next && steps.IndexOf(next) % StepsPerDial == 0;
        if (isDialComplete) await ShowNextDial().AsPromise().WithScreenLock();
        else Redraw();
    }

    /// <summary>Lets the header of the hub and the home screen read their data again, because the player has paid.</summary>
    static void RequestNewDataForHub()
    {
        Data._ResetTopLeftParameter();
        UiaData.Instance.ResetLastDataUpdateForHome();
    }

    /// <summary>Shows the next ten steps, after all steps on the dial were learnt.</summary>
    async Routine ShowNextDial()
    {
        await Production.Slide(TargetPanel, isOut: true);
        SoundSystem.Instance.PlaySe("SE_MO_STAIR");
        await Dial.Play("Leave");
        Redraw();
        await Dial.Play("Arrive");
        await Production.Slide(TargetPanel, isOut: false);
    }

    /// <summary>Plays the animations that celebrate a new step.</summary>
    async Routine PlayScenes(Production production, Node step)
    {
        var orb = orbsOnDial[steps.IndexOf(step) % StepsPerDial];
        await production.PlayScene("production/ClassLvUp_Orb", orb.Object.Parent!);
        orb.Info = step;
        await production.PlayScene("production/ClassLvUp_Rank", RankAllText.Object.Parent!, fill: _ => ShowRank());
    }

    void ShowSuccess(Node step)
    {
        ReadSteps();
        ShowDial(step);
        Description.Show(step);
        ButtonsBelowDial.Active = false;
        TextJustLearnt.Active = true;
    }

    /// <summary>Shows the ten steps that contain a given step, and marks this step.</summary>
    /// <param name="stepToMark">The step to mark; null for the first step of the skill tree.</param>
    void ShowDial(Node? stepToMark)
    {
        // The dial only has room for ten steps of the skill tree. Find the ten that contain stepToMark.
        int stepIndex = stepToMark == null ? 0 : steps.FindIndex(step => step.index == stepToMark.index);
        int positionOnDial = stepIndex % StepsPerDial;
        int indexOfFirstShown = stepIndex - positionOnDial;
        foreach (var (i, orb) in orbsOnDial.Index())
        {
            int shownIndex = indexOfFirstShown + i;
            orb.Object.Active = shownIndex < steps.Count;
            if (orb.Object.Active) orb.Info = steps[shownIndex];
        }
        // Once all steps of the skill tree are learnt, there is nothing left to mark.
        bool hasLearntAll = NextStep == null;
        CursorAnime.Active = !hasLearntAll;
        CursorAnime.Rect!.AnchoredPosition = orbsOnDial[positionOnDial].Object.Parent!.Rect!.AnchoredPosition;
    }
}
