using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The list of all classes. It shows the rank of each class, and how many new steps the class can learn now.</summary>
public sealed class ClassManagementTop : FrameBase
{
    readonly Dictionary<dg.xclass.Index, ClassSKillTreeTopButtonImpl> buttons = [];

    /// <summary>The template for a button, which is copied for each class.</summary>
    public ClassSKillTreeTopButtonImpl classTreeTopButtonTemplates { get; set; } = null!;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.MemberClass;

    public override void OnInitializeFrame(FrameOption opt)
    {
        var template = classTreeTopButtonTemplates.Object;
        foreach (var index in GameData.Instance.GetShownClassIndexList())
        {
            var button = template.Copy(template.Parent!).Get<ClassSKillTreeTopButtonImpl>()!;
            button.classIcon_.Sprite = IconManager.GetClassIcon(index);
            button.className_.Text = GameData.Instance.GetClassName(index);
            button.Object.Active = true;
            UIUtility.SetEventListener(button.Get<AppButton>()!.Click, () => GroundMain.SetFrame($"menu/Class/SkillTreeClassRankDisk?classIndex={index}"));
            buttons[index] = button;
        }
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CLASS_SKILL_TREE_TOP__CAPTION).Get();
        opt.Subcaption = new XString.ID(CLASS_SKILL_TREE_TOP__CAPTION_SECOND).Get();
        opt.InfoButtonEntry = "talkhelp_strength_class";
        opt.Background = FrameBackgroundType.Character;
        opt.Particle = FrameParticleType.Fire;
        // For each class, this is the number of steps in its skill tree that the player could learn now.
        short[] learnableStepCounts = GameData.Instance.GetClassRankEnableAttentionNumber();
        foreach (var (index, button) in buttons)
        {
            int learnableSteps = learnableStepCounts[(int)index];
            int learntSteps = GameData.Instance.GetClassRankAll(index, ClassFrame.NodesLearntByPlayer);
            button.rankNum_.Text = $"{learntSteps}";
            button.newNumber_.Text = $"{learnableSteps}";
            button.strReadyIcon_.Active = learnableSteps > 0;
            button.newMarkIcon_.Active = learnableSteps > 0;
        }
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("CLASS_MANAGEMENT_TOP_START");
}
