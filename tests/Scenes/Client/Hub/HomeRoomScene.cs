using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;

namespace Quorlane.TestScenes;

/// <summary>The home room through the day and through the year, and its party on the way.</summary>
sealed class HomeRoomScene : GameScene
{
    static GroundSchool3DbjectManager Room => SchoolTop3DController.Instance.groundSchool3DObjectManager_;

    public HomeRoomScene()
    {
        Do("read all news", News.Read);
        Do("leave the screen", () => GroundMain.Instance!.Object.Active = false);
        foreach (var (name, month, hour) in (ReadOnlySpan<(string, int, int)>)
                [("morning", 6, 7), ("day", 6, 12), ("evening", 6, 17), ("night", 6, 22), ("festival", 10, 12), ("snow", 1, 20)])
            Visit(name, month, hour);
        Visit("views", 6, 16);
        foreach (var (view, move) in (ReadOnlySpan<(GroundCameraType, GroundCharacterMoveType)>)[(GroundCameraType.MEMBER_CAMERA, GroundCharacterMoveType.GOTO_BASE),
            (GroundCameraType.ITEM_CAMERA, GroundCharacterMoveType.GOTO_BASE), (GroundCameraType.GACHA_CAMERA, GroundCharacterMoveType.GOTO_GACHA),
            (GroundCameraType.MAIN_CAMERA, GroundCharacterMoveType.GOTO_BASE_FROM_GACHA), (GroundCameraType.ENTER_DUNGEON_CAMERA, GroundCharacterMoveType.GOTO_DUNGEON)])
        {
            Do(view.ToString(), () =>
            {
                Room.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), view, 0.5f);
                Room.MoveTransGachaObject(view != GroundCameraType.GACHA_CAMERA);
                Room.PartyCharacterMoveTo(move, 0.5f);
            });
            Wait(0.7f);
            Look(view.ToString());
        }
    }

    void Visit(string name, int month, int hour)
    {
        Do(name, () =>
        {
            if (SchoolTop3DController.IsValid) SchoolTop3DController.DeleteInstance(true);
            var now = GameData.GetNow();
            UiaData.Instance.BrennikTimeOffset += (int)(new DateTime(now.Year, month, 25, hour, 0, 0) - now).TotalSeconds;
            SchoolTop3DController.CreateInstance(false);
        });
        Until("the room is there", () => SchoolTop3DController.Instance.Ready);
        Wait(0.5f);
        Look(name);
    }
}
