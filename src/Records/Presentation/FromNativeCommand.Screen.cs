using System.Numerics;
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// The commands for the camera, the screen, messages and windows. An event reports the end of those that take time.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<bool> CAMERA__SET_AUTO_CAMERA_INIT = new(0x10030000, Flag);
    /// <summary>The values are an ID, the name's hash, angles in degrees, and whether it repeats, stops at its end, or goes back and forth.</summary>
    public static readonly NativeCommand<int, uint, Vector3, bool, bool, bool> CAMERA__PLAY_ANIMATION =
        new(0x10030001, S32, U32, Xyz, Flag, Flag, Flag);
    public static readonly PlainCommand CAMERA__STOP_ANIMATION = new(0x10030002);
    public static readonly NativeCommand<int> CAMERA__SET_AUTO_CAMERA_MODE = new(0x10030003, S32);

    public static readonly NativeCommand<float, float> TOUCH__SCREEN_POSITION_TO_PLANE_WORLD_POSITION = new(0x10050000, F32, F32);
    public static readonly PlainCommand SCREEN_SHOT__REQUEST = new(0x10070000);

    public static readonly PlainCommand SYSTEM__PAUSE = new(0x10100000);
    public static readonly PlainCommand SYSTEM__PAUSE_RELEASE = new(0x10100001);
    public static readonly NativeCommand<float> SYSTEM__PAUSE_TEMP_RELEASE = new(0x10100002, F32);

    public static readonly NativeCommand<bool> MENU__SET_VISIBLE_LOGWINDOW = new(0x20000000, Flag);
    public static readonly NativeCommand<string, int> MENU__ADD_STRING_LOGWINDOW = new(0x20000001, Utf8, S32);
    public static readonly NativeCommand<bool> MENU__SET_VISIBLE_DUNGEON_HEADER_FOOTER = new(0x20000002, Flag);
    public static readonly NativeCommand<string> MENU__PLAY_DUNGEON_SYSTEM_MESSAGE = new(0x20000003, Utf8);
    public static readonly NativeCommand<string> MENU__ADD_STRING_HISTORY = new(0x20000004, Utf8);
    public static readonly NativeCommand<bool> MENU__SET_DISP_ALL_UI = new(0x20000005, Flag);

    /// <summary>The values are the type of the fade (in or out), the layer that is covered, the duration in seconds, and the colour.</summary>
    public static readonly NativeCommand<int, int, float, int> FADE__SET_REQUEST = new(0x30000000, S32, S32, F32, S32);
    public static readonly NativeCommand<float> FADE__SET_CROSS_FADE_REQUEST = new(0x30000001, F32);
    public static readonly NativeCommand<float, int> FADE__REMOVE_REQUEST = new(0x30000002, F32, S32);

    public static readonly NativeCommand<bool> BANNER__SET_VISIBLE = new(0x40000000, Flag);
    public static readonly NativeCommand<int, int> BANNER__SET_TEXT = new(0x40000001, S32, S32);
    public static readonly NativeCommand<int, int, string> BANNER__SET_TEXT_AGING = new(0x40000002, S32, S32, Utf8);

    public static readonly NativeCommand<int> DUNGEON__ANIM_PRELOAD = new(0x40000103, S32);
    public static readonly NativeCommand<int> DUNGEON__ANIM_PLAY = new(0x40000104, S32);
    public static readonly NativeCommand<int> DUNGEON__ANIM_DISPOSE = new(0x40000105, S32);
    public static readonly PlainCommand DEBUG__WANING_MESSAGE = new(0x40000106);
}
