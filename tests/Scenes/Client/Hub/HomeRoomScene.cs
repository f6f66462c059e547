/*
 * Builds the home room again for a set of dates and hours, then with the party away, and finally
 * moves the camera and the characters through their views. Visit sets the clock and replaces the
 * room, and Send changes the state of the first party. Send does not rebuild the room, so each
 * call is followed by a visit.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.GameCore;
using Quorlane.Rules;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;

namespace Quorlane.TestScenes;

/// <summary>Shows the home room at different times of the day and year, and while its party is away.</summary>
sealed class HomeRoomScene : GameScene
{
    /// <summary>
    /// Read on each use, because every visit replaces the controller and its objects.
    /// </summary>
    static GroundSchool3DbjectManager Room => SchoolTop3DController.Instance.groundSchool3DObjectManager_;

    public HomeRoomScene()
    {
        Do("read all news", News.Read);
        Do("leave the screen", () => GroundMain.Instance!.Object.Active = false);
        foreach (var (name, month, hour) in (ReadOnlySpan<(string, int, int)>)
                [("morning", 6, 7), ("day", 6, 12), ("evening", 6, 17), ("night", 6, 22), ("festival", 10, 12), ("snow", 1, 20)])
            Visit(name, month, hour);
        Do("send the party away", () =>
        {
            foreach (string friend in (string[])["polka", "sen", "wallbreaker_3"]) EntryPoints.Core.Player.Receive(new(RewardSort.Character, friend, 1, 30));
            Send(Const.PartyUnitPlayingStatus.Request);
        });
        Visit("others are there", 1, 12);
        Do("call the party home", () => Send(Const.PartyUnitPlayingStatus.OnGround));
        Visit("views", 6, 16);
        foreach (var (view, move) in (ReadOnlySpan<(GroundCameraType, GroundCharacterMoveType)>)[(GroundCameraType.MEMBER_CAMERA, GroundCharacterMoveType.GOTO_BASE),
            (GroundCameraType.ITEM_CAMERA, GroundCharacterMoveType.GOTO_BASE), (GroundCameraType.GACHA_CAMERA, GroundCharacterMoveType.GOTO_GACHA),
            (GroundCameraType.MAIN_CAMERA, GroundCharacterMoveType.GOTO_BASE_FROM_GACHA), (GroundCameraType.ENTER_DUNGEON_CAMERA, GroundCharacterMoveType.GOTO_DUNGEON)])
        {
            // Each pass of the loop has its own view and move, so the delegate keeps the right
            // pair even when it runs later.
            Do(view.ToString(), () =>
            {
                Room.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), view, 0.5f);
                // The argument is false for the gacha view alone.
                Room.MoveTransGachaObject(view != GroundCameraType.GACHA_CAMERA);
                Room.PartyCharacterMoveTo(move, 0.5f);
            });
            // Outlasts the 0.5 seconds of the moves, so the picture shows their end.
            Wait(0.7f);
            Look(view.ToString());
        }
    }

    /// <summary>
    /// Changes the core's party first and then updates the client's unit and warehouse from it.
    /// </summary>
    static void Send(Const.PartyUnitPlayingStatus status)
    {
        EntryPoints.Core.Player.Parties.All[0].Status = status;
        GameData.Instance.UpdatePartyUnit(0);
        GameData.Instance.UpdatePartyWarehouse(false);
    }

    void Visit(string name, int month, int hour)
    {
        Do(name, () =>
        {
            // The old room has to go first, so that a new one is created under the new time.
            if (SchoolTop3DController.IsValid) SchoolTop3DController.DeleteInstance(true);
            var now = GameData.GetNow();
            // Keeps the game's year and takes the 25th of the month, so month 10 and hour 12 give
            // noon on 25 October. Going from June back to January makes the added seconds
            // negative.
            UiaData.Instance.BrennikTimeOffset += (int)(new DateTime(now.Year, month, 25, hour, 0, 0) - now).TotalSeconds;
            SchoolTop3DController.CreateInstance(false);
        });
        Until("the room is there", () => SchoolTop3DController.Instance.Ready);
        Wait(0.5f);
        Look(name);
    }
}
