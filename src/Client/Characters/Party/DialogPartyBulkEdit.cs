using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>The dialog that offers changes to a whole party, such as removing all equipment. The caller makes the change.</summary>
public sealed class DialogPartyBulkEdit : Modal<int>
{
    /// <summary>The answer if the player changes nothing.</summary>
    public const int Cancel = 0;
    // The answers of the dialog that changes all members, besides Cancel.
    public const int RemoveMembers = 1, StrongestMembers = 2;
    // The answers of the dialog that changes the equipment of all members, besides Cancel.
    public const int RemoveEquipment = 1, RemoveAllEquipment = 2, StrongestEquipment = 3;

    public Label Caption { get; set; } = null!;
    public Label Explanation { get; set; } = null!;

    /// <summary>The buttons that are disabled if the party has no member that they could change.</summary>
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
