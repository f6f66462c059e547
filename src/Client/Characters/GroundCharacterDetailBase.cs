using Quorlane.Client.Graphics;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Status;
using Quorlane.Engine;

namespace Quorlane.Client.Characters;

/// <summary>Everything about one character. Its figure, its equipment and the way to the next one are still to come.</summary>
[Pending]
public sealed class GroundCharacterDetailBase : Modal
{
    const string Template = "menu/CharcterDetailBase";

    public Label Title { get; set; } = null!;
    public StatusBaseUI Status { get; set; } = null!;
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <param name="stopsWorld">Behind it the world stands still.</param>
    /// <returns>Settles when the detail is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(PartyStatus who, bool stopsWorld = false) => Open<GroundCharacterDetailBase>(Template, detail =>
    {
        detail.Fill(who);
        if (stopsWorld) detail.Object.Add<Object3dStopScreen>();
    });

    public void OnButtonBack() => Close();

    void Fill(PartyStatus who)
    {
        Title.Text = who.Name;
        Status.SetParameters(who);
        for (int i = 0; i < Skills.Length; i++) Skills[i].SetSkill(who.GetSkillIndex(i), dg.skill.Index.NONE);
    }
}
