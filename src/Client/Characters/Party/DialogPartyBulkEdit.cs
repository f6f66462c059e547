using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>Offers what can be done to all of a party at once, and leaves the doing to the screen.</summary>
public sealed class DialogPartyBulkEdit : Modal<int>
{
    public const int Cancel = 0, RemoveMembers = 1, StrongestMembers = 2, RemoveEquipment = 1, RemoveAllEquipment = 2, StrongestEquipment = 3;

    public Label Caption { get; set; } = null!;
    public Label Explanation { get; set; } = null!;

    /// <summary>Make sense only with somebody there.</summary>
    public AppButton[] MemberButtons { get; set; } = [];

    protected override int BackAnswer => Cancel;

    public static Promise<int> OpenMembers(PartyList partyList) =>
        Open("System/DialogDisarmamentDialog", MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_BULK_MEMBER, partyList.Any(member => member.IsCharacterEnable()));

    public static Promise<int> OpenEquipment(PartyList partyList) =>
        Open("System/DialogEntrustPartyEdit", MESSAGE_MD_COMMON.TEAM_EDIT__DIALOG_BULK_EQUIP, partyList.Any(IsHomeAndWell));

    public void Choose(int answer) => Close(answer);

    static Promise<int> Open(string layout, MESSAGE_MD_COMMON text, bool hasMembers) => Open<DialogPartyBulkEdit>(layout, dialog =>
    {
        string[] lines = Words.Of(text).Split('\n', 2);
        dialog.Caption.Text = lines[0];
        dialog.Explanation.Text = lines[^1];
        foreach (var button in dialog.MemberButtons) button.Interactable = hasMembers;
    });

    static bool IsHomeAndWell(PartyStatus member) =>
        member.IsCharacterEnable() && member.GetPlayingStatus() == PartyUnitPlayingStatus.OnGround && !member.IsInHospital();
}
