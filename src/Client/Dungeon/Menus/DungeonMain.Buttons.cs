using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

// The buttons and the free screen. They only tell the game core what is pressed; what comes of it is decided there.
public sealed partial class DungeonMain
{
    const float ShortPress = 0.1f;
    /// <summary>Nobody gets farther in a turn.</summary>
    const float MaxSteps = 3;

    bool is_stepping_touched, is_button_invoke_wait, is_grid_disp;

    /// <summary>Lies behind all buttons, where one sees the floor.</summary>
    public SceneObject touchScreen_ { get; set; } = null!;
    /// <summary>Stand beside the switches for the grid and the map, and shine while those are on.</summary>
    public SceneObject textGridDisp_ { get; set; } = null!;
    public SceneObject textMapDisp_ { get; set; } = null!;

    /// <summary>The party takes orders now.</summary>
    public bool IsInputEnable => IsInputEnable_ && !isTakingStairs && LongtapGauge.Current?.IsTap != true;
    [NotAuthored] public bool is_map_disp { get; private set; } = true;

    bool TakesPresses => IsInputEnable && HasStage;

    public void OnClickItemButton() => Click(Bind.DungeonMenu_SendNativeItemButtonTouch, ShortPress);
    public void OnClickSkillButton() => Click(Bind.DungeonMenu_SendNativeSkillButtonTouch, ShortPress);
    public void OnClickFootButton() => Click(Bind.DungeonMenu_SendNativeFootButtonTouch, ShortPress);
    public void OnClickMenuButton() => AskForMenu(goesOn: false);
    public void OnClickWhistleButton() => Click(Bind.DungeonMenu_SendNativeWhistleButtonTouch, ShortPress);

    /// <summary>Steps onto the thing ahead and leaves it there.</summary>
    public void OnClickRideOnButton() => AnswerRide(true);

    /// <summary>The offer comes back with the next thing ahead.</summary>
    public void OnClickRideOnCancelButton() => AnswerRide(false);

    public void OnClickGridDispButton()
    {
        if (!TakesPresses) return;
        PlaySe("SE_SYS_DUN_VIEW");
        Click(Bind.DungeonMenu_SendNativeGridButtonTouch, ShortPress);
    }

    /// <summary>Shows whether the floor has a grid, as the option says.</summary>
    public void UpdateGridDisp()
    {
        is_grid_disp = GameData.Instance.ReadGameOption()[(int)Const.GameOptionIndex.GridViewMode] != 0;
        ShowLamp(textGridDisp_, is_grid_disp);
    }

    public void OnClickMapDispButton()
    {
        is_map_disp = !is_map_disp;
        ShowLamp(textMapDisp_, is_map_disp);
        Bind.DungeonMenu_SendNativeMapButtonTouch(is_map_disp);
    }

    public void OffMapDispButton()
    {
        if (is_map_disp) OnClickMapDispButton();
    }

    /// <summary>Time passes as long as it is held.</summary>
    public void OnDownSteppingButton()
    {
        if (!TakesLead()) return;
        is_stepping_touched = true;
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(true);
    }

    public void OnUpSteppingButton()
    {
        if (!is_stepping_touched) return;
        is_stepping_touched = false;
        Bind.DungeonMenu_SendNativeSteppingButtonTouch(false);
    }

    /// <summary>The game core hears of touches only while a finger is where no button is.</summary>
    public void OnDownTouchScreen()
    {
        if (HasPanel && IsDareni) ChooseFigure();
        // In a close-up there is no floor to point at. A touch ends it.
        if (is_auto_touched || !HearsFloor || isCovered || CutsceneSystem.Current?.IsPlaying() == true) return;
        maskManager_?.Check();
        AutoMap.Current?.ForgetGoal();
        InputSystem.Instance.FloorFingers.Add(touchScreen_.Get<Holdable>()!.Finger!.Id);
        TellTouches(true);
    }

    /// <summary>That a finger was lifted is for the game core to hear: it may have tapped.</summary>
    public void OnUpTouchScreen()
    {
        if (!touchScreen_.Get<Holdable>()!.IsLifted) TellTouches(false);
    }

    /// <summary>
    /// The player has tapped something on the map, and the party goes there, whatever a finger on the floor meant. Returns whether the game core
    /// hears of it: where a foe has just gone, nobody wants to go.
    /// </summary>
    public bool GoTo(MapAim aim)
    {
        var place = PlaceOf(aim.X, aim.Y);
        int[] touched = aim.IsFoe && FoeNear(place) is { } foe ? [foe.NativeControlId] : [];
        if (!TakesPresses || is_auto_touched || aim.IsFoe && touched.Length == 0) return false;
        AutoMap.Current?.ForgetGoal();
        TellTouches(false);
        Bind.DungeonMap_SendNativeGoal(touched, place.X, place.Z);
        return true;
    }

    /// <summary>The party goes to what the balloon tells of.</summary>
    public void GoToTold()
    {
        if (!TakesPresses || is_auto_touched) return;
        AutoMap.Current?.ForgetGoal();
        TellTouches(false);
        Bind.DungeonMenu_SendNativeBalloonTouch();
    }

    /// <summary>The middle of a cell in the world.</summary>
    static Vector3 PlaceOf(int x, int y) => new(-(x + 1), 0, y + 1);

    /// <summary>The map follows only after each turn, in which the foe may have gone on.</summary>
    static CharacterModel? FoeNear(Vector3 place)
    {
        return lunet.SceneObjectManager.Instance.GetCharacterModelList().Where(model => model is { IsMonster: true, IsVisibled: true } && Distance(model) < MaxSteps)
            .MinBy(Distance);

        float Distance(CharacterModel model) => Vector3.Distance(model.TransformObject.Position, place);
    }

    /// <summary>Lets go of everything that is held, before something else takes the screen.</summary>
    public void ResetTouchedEvent(bool keepAutoLock)
    {
        if (!keepAutoLock && is_auto_locked) DisableAutoLock(silent: true);
        OnUpRingButton();
        TellTouches(false);
        LetGoOfAuto();
        OnUpSteppingButton();
        GameData.Instance.HideWhatIsHeld();
    }

    /// <summary>The party takes orders now, and a button leads it from here on. Where the map had sent it counts no more.</summary>
    bool TakesLead()
    {
        if (!TakesPresses) return false;
        maskManager_?.Check();
        AutoMap.Current?.ForgetGoal();
        return true;
    }

    /// <summary>A press that ends by itself.</summary>
    void Click(Action<bool> tell, float seconds)
    {
        if (!TakesPresses || is_auto_touched || is_button_invoke_wait) return;
        maskManager_?.Check();
        is_button_invoke_wait = true;
        tell(true);
        Run(Release());

        async Routine Release()
        {
            await Wait.Seconds(seconds);
            is_button_invoke_wait = false;
            tell(false);
        }
    }

    void AnswerRide(bool rides)
    {
        if (!TakesPresses) return;
        if (rides) PlaySe("SE_SYS_DECIDE");
        maskManager_?.Check();
        rideButton_.Parent!.Scale = Vector3.Zero;
        GameData.AnswerRide(rides);
    }

    static void TellTouches(bool isTouched)
    {
        GameSystem.Current?.SetTouchScreen(isTouched);
    }

    static void ShowLamp(SceneObject caption, bool isOn) => caption.Parent!.Part("ImageOn").Active = isOn;

    static void PlaySe(string key)
    {
        SoundSystem.Current?.PlaySe(key);
    }
}
