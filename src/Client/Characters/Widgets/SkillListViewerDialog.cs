namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows a single skill with all its words, for whoever writes skills.</summary>
public sealed class SkillListViewerDialog : Modal
{
    public DetailSkillIconAllUI Skill { get; set; } = null!;
    public SceneObject SkillExplanationSkillWindowPos { get; set; } = null!;

    /// <returns>Settles when it is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(dg.skill.Index index) => Open<SkillListViewerDialog>("menu/Debug/SkillListViewerDialog", dialog =>
    {
        var window = SkillExplanationSkillWindowUI.CreateUI(dialog.SkillExplanationSkillWindowPos, "SkillExplanationSkillWindowUI", chaseTocuhPointEnable: false)!;
        dialog.Skill.SetSkill(index, dg.skill.Index.NONE);
        dialog.Skill.SetSkillBtnAddListener(window.Open);
        dialog.Skill.PlayOnClick();
    });
}
