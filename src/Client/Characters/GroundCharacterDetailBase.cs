using Quorlane.Client.Assets;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Status;
using Quorlane.Engine;

namespace Quorlane.Client.Characters;

/// <summary>Everything about one character. Its figure, its equipment and the way to the next one are still to come.</summary>
[Pending]
public sealed class GroundCharacterDetailBase : Component, ScreenLocker.IModalEventHandler
{
    const string Template = "menu/CharcterDetailBase";

    public Label? Title { get; set; }
    public StatusBaseUI? Status { get; set; }
    public DetailSkillIconAllUI[] Skills { get; set; } = [];

    /// <returns>Settles when the detail is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(PartyStatus who) =>
        ResourceCache.CreateAsComponent<GroundCharacterDetailBase>(Template).Then(detail =>
        {
            detail.Fill(who);
            return ScreenLocker.Modal(detail.Object);
        });

    public void OnButtonBack() => ScreenLocker.Unmodal();

    void ScreenLocker.IModalEventHandler.OnModalOpen() { }
    void ScreenLocker.IModalEventHandler.OnModalClose() => Object.Destroy();
    void ScreenLocker.IModalEventHandler.OnModalBackKeyPushed() => OnButtonBack();

    void Fill(PartyStatus who)
    {
        Title!.Text = who.Name;
        Status!.SetParameters(who);
        for (int i = 0; i < Skills.Length; i++) Skills[i].SetSkill(who.GetSkillIndex(i), dg.skill.Index.NONE);
    }
}
