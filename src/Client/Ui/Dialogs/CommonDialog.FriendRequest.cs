using Quorlane.Client.Characters;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Ui.Dialogs;

public sealed partial class CommonDialog
{
    /// <summary>Asks whether another player should become a friend. The dialog shows this player, with one of their characters.</summary>
    public static Promise<int> OpenFriendRequest(Option opt, string message, UiaOtherPlayer uop, bool bgVisible) =>
        Create(opt).WithScreenLock().Then(dialog =>
        {
            dialog.ShowPlayer(uop, bgVisible);
            return dialog.DoOpen(opt, message);
        });

    void ShowPlayer(UiaOtherPlayer player, bool bgVisible)
    {
        if (Object.FindPath("Bg") is { } background) background.Active = bgVisible;
        if (Object.FindPath("CommonDialogStairCtrl/FriendBg/FriendItemBase")?.Get<FriendListItem2>() is { } row) row.SetUser(player);
        if (Object.FindPath("CommonDialogStairCtrl/CharcterDetail_Common")?.Get<GroundCharacterCommonParam>() is { } figure) Run(figure.Load3dCharacter(player.PartyStatus));
    }
}
