using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>All classes, with how far each has come and how much it can learn now.</summary>
public sealed class ClassManagementTop : FrameBase
{
    readonly Dictionary<dg.xclass.Index, ClassSKillTreeTopButtonImpl> buttons = [];

    /// <summary>Is copied for each class.</summary>
    public ClassSKillTreeTopButtonImpl classTreeTopButtonTemplates { get; set; } = null!;

    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.MemberClass;

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var index in GameData.Instance.GetShownClassIndexList())
        {
            var button = classTreeTopButtonTemplates.Object.Copy(classTreeTopButtonTemplates.Object.Parent!).Get<ClassSKillTreeTopButtonImpl>()!;
            (button.classIcon_.Sprite, button.className_.Text, button.Object.Active) = (IconManager.GetClassIcon(index), GameData.Instance.GetClassName(index), true);
            UIUtility.SetEventListener(button.Get<AppButton>()!.Click, () => GroundMain.SetFrame($"menu/Class/SkillTreeClassRankDisk?classIndex={index}"));
            buttons[index] = button;
        }
    }

    public override void OnStartFrame(FrameOption opt)
    {
        (opt.Caption, opt.Subcaption) = (new XString.ID(CLASS_SKILL_TREE_TOP__CAPTION).Get(), new XString.ID(CLASS_SKILL_TREE_TOP__CAPTION_SECOND).Get());
        (opt.InfoButtonEntry, opt.Background, opt.Particle) = ("talkhelp_strength_class", FrameBackgroundType.Character, FrameParticleType.Fire);
        short[] news = GameData.Instance.GetClassRankEnableAttentionNumber();
        foreach (var (index, button) in buttons)
        {
            int count = news[(int)index];
            (button.rankNum_.Text, button.newNumber_.Text) = ($"{GameData.Instance.GetClassRankAll(index, 0)}", $"{count}");
            button.newMarkIcon_.Active = button.strReadyIcon_.Active = count > 0;
        }
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("CLASS_MANAGEMENT_TOP_START");
}
