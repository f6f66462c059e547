using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;

namespace Quorlane.GameCore;

// What the player does, and how a run begins and ends.
public static partial class EntryPoints
{
    public static bool MainFiber_IsStartedFiber() => true;
    public static void MainFiber_GotoDungenonScene() => Core.RunScreen.Open();
    public static void MainFiber_GotoSceneChangeIdle() => Core.RunScreen.Close();
    public static bool MainFiber_IsSceneChangeIdle() => Core.RunScreen.IsIdle;
    /// <summary>The end is to be seen as well.</summary>
    public static bool MainFiber_IsSceneEnd() => Core.Runs.IsOver && !Core.RunScreen.Director.IsBusy;
    /// <summary>The end of a run is forgotten with the run, when the next one begins.</summary>
    public static void MainFiber_ClearSceneEnd() { }
    /// <summary>There are no test scenes.</summary>
    public static int MainFiber_GetResultTestScene() => 0;
    public static int MainFiber_GetResultDungeonScene() => Core.RunScreen.HasEnded ? 1 : 0;
    public static void MainFiber_ClearDungeonResultParameter() => Core.RunScreen.IsEndOfRunAwaited = false;

    public static bool Input_TouchCountToNative(int count)
    {
        Core.RunScreen.Pinch.FingerCount = count;
        return true;
    }

    const int Lifted = 3;

    public static bool Input_TouchInfoToNative(int index, int fingerId, int phase, float deltaTime, float x, float y)
    {
        Core.RunScreen.MoveFinger(index, new(x, y), isLifted: phase == Lifted);
        return true;
    }

    /// <summary>Only the wheel counts: the mouse itself is a finger.</summary>
    public static void Input_MouseInfoToNative(bool bButton, bool bUpEdge, bool bDownEdge, float fPosX, float fPosY, float fWheel) => Core.RunScreen.RollWheel(fWheel);

    /// <summary>The client's screens answer it.</summary>
    public static void Input_BackKeyToNative(bool bButton) { }

    public static void DungeonMenu_SendNativeSteppingButtonTouch(bool bTouch) => Hold(controls => controls.IsWaitButtonHeld = bTouch);
    public static void DungeonMenu_SendNativeAutoButtonTouch(int nTouch) => Hold(controls => controls.AutoButton = nTouch);
    public static void DungeonMenu_SendNativeMenuButtonTouch(bool bTouch) => Push(bTouch, Press.Menu);

    /// <summary>The client shows the switch as the option then is.</summary>
    public static void DungeonMenu_SendNativeGridButtonTouch(bool bTouch)
    {
        if (!bTouch || Core.Runs.Play == null) return;
        Core.Options.Value.Write(Const.GameOptionIndex.GridViewMode, Core.Options.Value.ShowsGrid ? 0u : 1);
        FromNativeCommand.ExecuteMenu.Write(Core.Commands.Next(), new(KorvoConst.CommandMsg.DungeonKick, new KorvoDungeonKickParameter()));
    }

    public static void DungeonMenu_SendNativeMapButtonTouch(bool bTouch) => Core.RunScreen.Director.ShowMap(bTouch);
    public static void DungeonMenu_SendNativeItemButtonTouch(bool bTouch) => Push(bTouch, Press.Bag);
    public static void DungeonMenu_SendNativeSkillButtonTouch(bool bTouch) => Push(bTouch, Press.Skills);

    public static void DungeonMenu_SendNativeRingButtonTouch(bool bTouch, float angle) => Hold(controls =>
    {
        controls.Ring = bTouch ? Controls.DirectionAt(angle) : null;
        // The client waits until the player has learnt it.
        if (bTouch && controls.Lesson.TeachesDash) FromNativeCommand.UpdateDungeonInputChai.Write(Core.Commands.Next(), new() { bDash = 2 });
    });

    public static void DungeonMenu_SendNativeFootButtonTouch(bool bTouch) => Push(bTouch, Press.Underfoot);
    public static void DungeonMenu_SendNativeWhistleButtonTouch(bool bTouch) => Push(bTouch, Press.Whistle);

    static void Hold(Action<Controls> change)
    {
        if (Core.Runs.Play is { } play) change(play.Controls);
    }

    /// <summary>A press stays until its turn comes, however short it was.</summary>
    static void Push(bool isDown, Press press)
    {
        if (isDown) Hold(controls => controls.Press = press);
    }

    /// <summary>Mirrored, as only here.</summary>
    public static float DungeonPuppet_RecvNativePlayerWorldPositionX() => -Core.RunScreen.Eye.At.X;
    public static float DungeonPuppet_RecvNativePlayerWorldPositionZ() => Core.RunScreen.Eye.At.Z;

    /// <summary>The models under the finger, the nearest first. Where it points on the ground comes after them.</summary>
    public static void Collision_SendNativeTouchedModels(int[] controlIds) => Core.RunScreen.TouchedModels = controlIds;

    public static void Collision_SendNativeSimplePlaneHitPositionFromRay(bool bHit, float x, float y, float z) => Core.RunScreen.Touch(bHit ? new(x, z) : null);

    public static void DungeonMap_SendNativeGoal(int[] controlIds, float x, float z) => Core.RunScreen.GoTo(controlIds, new(x, z));
    public static void DungeonMenu_SendNativeBalloonTouch() => Core.RunScreen.GoToBalloon();

    // The core shows everything by places in the world, and so needs none of these.
    public static bool DungeonMap_IsNativeDungeonMapScreenPositionRequest() => false;
    public static void DungeonMap_SendNativeDungeonMapScreenPosition(byte[] positions, int size) { }
    public static void DungeonPuppet_SendNativePlayerScreenPosition(float x, float y, float z) { }
    public static void Collision_SendNativeRay(float originX, float originY, float originZ, float dirX, float dirY, float dirZ) { }
    public static void MainCamera_UpdateEngineFrustum(float[] frustum, int length) { }

    // The game on a desktop sends none of these: a mouse is a finger, and keys are buttons.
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
