using Quorlane.Client.Characters;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The dialog that shows who has rescued the player's party, and asks whether to thank this player.</summary>
public sealed class CommonDialogRescueThankyou : DialogContent<CommonDialogRescueThankyou.Param>
{
    public sealed class Param
    {
        public required UiaOtherPlayer otherPlayerData_ { get; init; }
    }

    public FriendListItem2 friendListItem2_ { get; set; } = null!;
    /// <summary>The text that the school's guide says.</summary>
    public Label divuText_ { get; set; } = null!;
    public GroundCharacterCommonParam characterCommonParam_ { get; set; } = null!;

    /// <returns>0 if the player wants to send thanks.</returns>
    public static Promise<int> Open(UiaOtherPlayer rescuer) =>
        Open("System/DialogRescueThankyou_New", new() { otherPlayerData_ = rescuer }, Words.Of(RESCUE_REBORN_DIALOG_THANKS_MESSAGE), CommonDialog.Option.CONFIRM_YES_NO);

    protected override void Fill(Param param)
    {
        var rescuer = param.otherPlayerData_;
        divuText_.Text = Words.Of(RESCUE_REBORN_DIALOG_THANKS_DIVU);
        friendListItem2_.SetUser(rescuer);
        Run(characterCommonParam_.Load3dCharacter(rescuer.PartyStatus));
    }
}
