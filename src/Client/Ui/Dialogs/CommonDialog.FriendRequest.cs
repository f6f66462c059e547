using Quorlane.Client.Characters;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class CommonDialog
{
    /// <summary>The view of the other player's character, which must be freed when the dialog closes.</summary>
    GroundCharacterCommonParam? otherPlayer;

    /// <summary>Asks whether another player shall become a friend, and shows that player with the character of their record.</summary>
    public static Promise<int> OpenFriendRequest(Option opt, string message, UiaOtherPlayer uop, bool bgVisible) =>
        Create(opt).Then(dialog => dialog.Run(dialog.ShowPlayer(uop, bgVisible)).AsPromise()).WithScreenLock().Then(dialog => dialog.DoOpen(opt, message));

    async Routine<CommonDialog> ShowPlayer(UiaOtherPlayer player, bool bgVisible)
    {
        if (Object.FindPath("Bg") is { } background) background.Active = bgVisible;
        var row = Object.FindPath("CommonDialogStairCtrl/FriendBg/FriendItemBase");
        row?.Get<FriendListItem2>()?.SetUser(player);
        otherPlayer = Object.FindPath("CommonDialogStairCtrl/CharcterDetail_Common")?.Get<GroundCharacterCommonParam>();
        if (otherPlayer != null)
        {
            // The request can be answered without the figure too.
            try { await otherPlayer.Load3dCharacter(player.PartyStatus, true); }
            catch (Exception error) when (error is not RoutineStoppedException) { Log.Error("The other player's character cannot be shown", error); }
        }
        if (row != null) row.Active = true;
        return this;
    }
}
