namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows one skill with all its texts. It is a tool for developers who write skills.</summary>
public sealed class SkillListViewerDialog : Modal
{
    public DetailSkillIconAllUI Skill { get; set; } = null!;
    public SceneObject SkillExplanationSkillWindowPos { get; set; } = null!;

    /// <returns>A promise that settles when the dialog is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(dg.skill.Index index) => Open<SkillListViewerDialog>("menu/Debug/SkillListViewerDialog", dialog =>
    {
        var window = SkillExplanationSkillWindowUI.CreateUI(dialog.SkillExplanationSkillWindowPos, "SkillExplanationSkillWindowUI", chaseTocuhPointEnable: false)!;
        dialog.Skill.SetSkill(index, dg.skill.Index.NONE);
        dialog.Skill.SetSkillBtnAddListener(window.Open);
        dialog.Skill.PlayOnClick();
    });
}
