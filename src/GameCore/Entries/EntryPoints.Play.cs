using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;

namespace Quorlane.GameCore;

// Functions that tell the core what the player does on the run screen, and functions that begin and end a run.
public static partial class EntryPoints
{
    public static bool MainFiber_IsStartedFiber() => true;
    public static void MainFiber_GotoDungenonScene() => Core.RunScreen.Open();
    public static void MainFiber_GotoSceneChangeIdle() => Core.RunScreen.Close();
    public static bool MainFiber_IsSceneChangeIdle() => Core.RunScreen.IsIdle;
    /// <summary>Returns whether the run is over, and its end was shown completely.</summary>
    public static bool MainFiber_IsSceneEnd() => Core.Runs.IsOver && !Core.RunScreen.Director.IsBusy;
    /// <summary>Does nothing. The end of a run is forgotten when the next run begins.</summary>
    public static void MainFiber_ClearSceneEnd() { }
    /// <summary>Returns 0, because there are no test scenes.</summary>
    public static int MainFiber_GetResultTestScene() => 0;
    public static int MainFiber_GetResultDungeonScene() => Core.RunScreen.HasEnded ? 1 : 0;
    public static void MainFiber_ClearDungeonResultParameter() => Core.RunScreen.IsEndOfRunAwaited = false;

    public static bool Input_TouchCountToNative(int count)
    {
        Core.RunScreen.Fingers.FingerCount = count;
        return true;
    }

    /// <summary>The phase of a touch whose finger was lifted.</summary>
    const int Lifted = 3;
    /// <summary>Tells the client that the player has touched the ring with which he steers. A lesson was waiting for this.</summary>
    const byte RingUsed = 2;

    public static bool Input_TouchInfoToNative(int index, int fingerId, int phase, float deltaTime, float x, float y)
    {
        Core.RunScreen.MoveFinger(index, new(x, y), isLifted: phase == Lifted);
        return true;
    }

    /// <summary>Called when the player turns the mouse wheel. The client sends all other input of the mouse as that of a finger.</summary>
    public static void Input_MouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY, float fWheel) =>
        Core.RunScreen.RollWheel(fWheel);

    /// <summary>Does nothing. The screens of the client handle the back key.</summary>
    public static void Input_BackKeyToNative(bool bButton) { }

    public static void DungeonMenu_SendNativeSteppingButtonTouch(bool bTouch) => ChangeControls(controls => controls.IsWaitButtonHeld = bTouch);
    public static void DungeonMenu_SendNativeAutoButtonTouch(int nTouch) => ChangeControls(controls => controls.AutoButton = nTouch);
    public static void DungeonMenu_SendNativeMenuButtonTouch(bool bTouch) => KeepPress(bTouch, Press.Menu);

    /// <summary>Shows or hides the grid when its button is pressed. Then sends the client a command that updates the button.</summary>
    public static void DungeonMenu_SendNativeGridButtonTouch(bool bTouch)
    {
        if (!bTouch || Core.Runs.Play == null) return;
        var options = Core.Options.Value;
        options.Write(Const.GameOptionIndex.GridViewMode, options.ShowsGrid ? 0u : 1);
        FromNativeCommand.ExecuteMenu.Write(Core.Commands.Next(), new(KorvoConst.CommandMsg.DungeonKick, new KorvoDungeonKickParameter()));
    }

    public static void DungeonMenu_SendNativeMapButtonTouch(bool bTouch) => Core.RunScreen.Director.ShowMap(bTouch);
    public static void DungeonMenu_SendNativeItemButtonTouch(bool bTouch) => KeepPress(bTouch, Press.Bag);
    public static void DungeonMenu_SendNativeSkillButtonTouch(bool bTouch) => KeepPress(bTouch, Press.Skills);

    public static void DungeonMenu_SendNativeRingButtonTouch(bool bTouch, float angle) => ChangeControls(controls =>
    {
        controls.DirectionRing = bTouch ? Controls.DirectionAt(angle) : null;
        // The lesson about dashing waits until the player touches the ring with which he steers.
        if (bTouch && controls.Lesson.TeachesDash) FromNativeCommand.UpdateDungeonInputChai.Write(Core.Commands.Next(), new() { bDash = RingUsed });
    });

    public static void DungeonMenu_SendNativeFootButtonTouch(bool bTouch) => KeepPress(bTouch, Press.Underfoot);
    public static void DungeonMenu_SendNativeWhistleButtonTouch(bool bTouch) => KeepPress(bTouch, Press.Whistle);

    /// <summary>Changes the controls of the current run, if there is one.</summary>
    static void ChangeControls(Action<Controls> change)
    {
        if (Core.Runs.Play is { } play) change(play.Controls);
    }

    /// <summary>Remembers a pressed button until the run handles it, even if the player releases the button before that.</summary>
    static void KeepPress(bool isDown, Press press)
    {
        if (isDown) ChangeControls(controls => controls.Press = press);
    }

    /// <summary>Returns the x coordinate at which the camera looks. Only in this function, the client expects the opposite sign.</summary>
    public static float DungeonPuppet_RecvNativePlayerWorldPositionX() => -Core.RunScreen.Camera.Target.X;
    public static float DungeonPuppet_RecvNativePlayerWorldPositionZ() => Core.RunScreen.Camera.Target.Z;

    /// <summary>Called with the ids of the models under the finger: first characters, and then things on the floor.</summary>
    public static void Collision_SendNativeTouchedModels(int[] controlIds) => Core.RunScreen.TouchedModels = controlIds;

    public static void Collision_SendNativeSimplePlaneHitPositionFromRay(bool bHit, float x, float y, float z) => Core.RunScreen.Touch(bHit ? new(x, z) : null);

    public static void DungeonMap_SendNativeGoal(int[] controlIds, float x, float z) => Core.RunScreen.GoTo(controlIds, new(x, z));
    public static void DungeonMenu_SendNativeBalloonTouch() => Core.RunScreen.GoToBalloon();

    // These functions do nothing. The core works with positions in the 3D world, and needs no positions on the screen.
    public static bool DungeonMap_IsNativeDungeonMapScreenPositionRequest() => false;
    public static void DungeonMap_SendNativeDungeonMapScreenPosition(byte[] positions, int size) { }
    public static void DungeonPuppet_SendNativePlayerScreenPosition(float x, float y, float z) { }
    public static void Collision_SendNativeRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ) { }
    public static void MainCamera_UpdateEngineFrustum(float[] frustum, int length) { }

    // The client on a desktop calls none of these functions. It sends the mouse as a finger, and keys as buttons.
    public static bool Input_IsTouchEdge() => false;
    public static bool Input_IsTouchRelease() => false;
    public static void Input_RightMouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY) { }
    public static void Input_SetPushButtonSymbol(byte[] names, int count) { }
    public static void Input_UpdatePadAndKeyboard(int value) { }
    public static void DungeonMenu_SendNativeAutoModeButtonTouch(bool bTouch) { }
    public static void DungeonMenu_SendNativeTestMenuButtonTouch(bool bTouch) { }
    public static void DungeonMenu_SendNativeCharaButtonTouch(bool bTouch, int charaNo) { }
    public static void DungeonMap_SetDrawOffset(float offsX, float offsY, float offsZ) { }
    public static void Collision_SendNativeRightMouseRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ) { }
    public static void Collision_SendNativeSimplePlaneHitPositionFromRightMouseRay(bool bHit, float x, float y, float z) { }
}
