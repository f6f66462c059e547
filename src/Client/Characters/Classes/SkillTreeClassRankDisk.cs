using System.Numerics;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using NodeIndex = Quorlane.Records.xd.ClassLevel.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The steps of a class on a dial, ten at a time. The player learns one after the other.</summary>
public sealed class SkillTreeClassRankDisk : ClassFrame
{
    const int c_maxViewOrbNum = 10;
    const float Radius = 196;

    readonly List<SkillTreeClassRankDiskOrbImpl> orbs = [];

    /// <summary>Is copied for each further place of the dial.</summary>
    public SkillTreeClassRankDiskOrbImpl FirstOrb { get; set; } = null!;
    /// <summary>Turns the steps away and back.</summary>
    public Animator Dial { get; set; } = null!;
    /// <summary>Marks the next step.</summary>
    public SceneObject CursorAnime { get; set; } = null!;
    /// <summary>Slides away for the show.</summary>
    public SceneObject TargetPanel { get; set; } = null!;
    public ClassStepUI Step { get; set; } = null!;
    public Button DecideButton { get; set; } = null!;
    /// <summary>What the player can do while no step is celebrated.</summary>
    public SceneObject Ways { get; set; } = null!;
    /// <summary>Says that nothing is left.</summary>
    public SceneObject Complete { get; set; } = null!;
    public SceneObject Success { get; set; } = null!;

    protected override MESSAGE_MD_COMMON Caption => CLASS_SKILL_TREE_TOP__CAPTION;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.HeaderItems = [HeaderItem.Gold];
        base.OnStartFrame(opt);
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < c_maxViewOrbNum; i++)
        {
            var place = i == 0 ? FirstOrb.Object.Parent! : FirstOrb.Object.Parent!.Copy(FirstOrb.Object.Parent!.Parent!);
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / c_maxViewOrbNum);
            place.Rect!.Anchored = new Vector2(sin, cos) * Radius;
            orbs.Add(place.Part<SkillTreeClassRankDiskOrbImpl>(FirstOrb.Object.Name));
        }
    }

    protected override void Redraw()
    {
        ShowDisk(Next ?? infoList_.LastOrDefault());
        Complete.Active = Next == null;
        Step.Object.Active = Next != null;
        Ways.Active = true;
        Success.Active = false;
        DecideButton.Interactable = Next is { } next && !next.IsHidden() && Check(next) == 0;
        if (Next != null) Step.Show(Next);
    }

    public void OnMaterialWindow() => GroundMain.Instance?.OnOpenSozaiWindow();
    public void OnClickSkillTreeWindow() => GroundMain.SetFrame($"menu/SkillTreeSimpleList?ClassIndex={classIndex_}");
    public void OnClickDetailWindow() => SKillTreeClassRankDiskDetail.Open(classIndex_);

    public void OnButtonClick()
    {
        if (Next is { } next) Run(Learn(next));
    }

    static int Check(Node step) => Data.CheckClassLevelResult((NodeIndex)step.index).result;

    async Routine Learn(Node step)
    {
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Step.Question) != 0) return;
        if ((Const.ResultCode)Data.ModifyClassLevel((NodeIndex)step.index).result is not Const.ResultCode.NoError and var refusal)
        {
            await GameData.ShowRefusal(refusal);
            Redraw();
            return;
        }
        Data._ResetTopLeftParameter();
        UiaData.Instance.ResetLastDataUpdateForHome();
        await UiaData.Instance.KeepWhatIsDone();
        await Production.Play(TargetPanel, "SE_SYS_CLASS_KYOUKA", show => Perform(show, step), () => ShowSuccess(step));
        if (Next is { } next && infoList_.IndexOf(next) % c_maxViewOrbNum == 0) await ChangeDisk().AsPromise().WithScreenLock();
        else Redraw();
    }

    /// <summary>A full disk gives way to the next one.</summary>
    async Routine ChangeDisk()
    {
        await Production.Slide(TargetPanel, isOut: true);
        SoundSystem.Instance.PlaySe("SE_MO_STAIR");
        await Dial.Play("Leave");
        Redraw();
        await Dial.Play("Arrive");
        await Production.Slide(TargetPanel, isOut: false);
    }

    async Routine Perform(Production show, Node step)
    {
        var orb = orbs[infoList_.IndexOf(step) % c_maxViewOrbNum];
        await show.Scene("production/ClassLvUp_Orb", orb.Object.Parent!);
        orb.Info = step;
        await show.Scene("production/ClassLvUp_Rank", RankAllText.Object.Parent!, _ => RankAllText.Text = $"{Data.GetClassRankAll(classIndex_, 0)}");
    }

    void ShowSuccess(Node step)
    {
        ReadSteps();
        ShowDisk(step);
        Step.Show(step);
        Ways.Active = false;
        Success.Active = true;
    }

    /// <param name="on">A step of the disk that is wanted.</param>
    void ShowDisk(Node? on)
    {
        int place = on == null ? 0 : infoList_.FindIndex(node => node.index == on.index), first = place - place % c_maxViewOrbNum;
        foreach (var (i, orb) in orbs.Index())
        {
            orb.Object.Active = first + i < infoList_.Count;
            if (orb.Object.Active) orb.Info = infoList_[first + i];
        }
        CursorAnime.Active = Next != null;
        CursorAnime.Rect!.Anchored = orbs[place % c_maxViewOrbNum].Object.Parent!.Rect!.Anchored;
    }
}
