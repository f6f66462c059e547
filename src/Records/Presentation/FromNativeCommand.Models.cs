using System.Numerics;
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// This part contains the commands for models. The game core gives each model an ID, and most commands begin with it.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<int> DESTROY_MODEL = new(0x00000000, S32);

    /// <summary>The values are the model's ID, look, name, file and <see cref="ModelKind"/>, its marker on the ground, and its creature.</summary>
    public static readonly NativeCommand<int, uint, string, string, int, int, int> CREATE_MODEL =
        new(0x00000001, S32, U32, Ascii, Ascii, S32, S32, S32);
    public static readonly NativeCommand<int, string, string> MODEL__LOAD_CHACHE_RESOURCE = new(0x00000002, S32, Ascii, Ascii);
    public static readonly NativeCommand<string> MODEL__DESTROY_CHACHE_RESOURCE = new(0x00000003, Ascii);
    public static readonly NativeCommand<string> MODEL__CLEAR_BANDLE_CHACHE_OBJECT = new(0x00000004, Ascii);
    public static readonly PlainCommand MODEL__LOAD_RESIDENT_RESOURCE = new(0x00000005);
    public static readonly PlainCommand MODEL__ALLCLEAR_RESIDENT_RESOURCE = new(0x00000006);
    public static readonly NativeCommand<int, bool> MODEL__SET_VISIBLE = new(0x00000007, S32, OnlyOne);
    public static readonly NativeCommand<int, Vector3> MODEL__SET_POSITION = new(0x00000008, S32, Xyz);
    public static readonly NativeCommand<int, Vector3> MODEL__SET_ROTATE = new(0x00000009, S32, Xyz);
    public static readonly NativeCommand<int, Vector3> MODEL__SET_SCALE = new(0x0000000A, S32, Xyz);
    public static readonly NativeCommand<int, Vector4> MODEL__SET_COLOR = new(0x0000000B, S32, Rgba);

    /// <summary>The values are the ID of the model, and the name of a file with more animations. The client ignores this command.</summary>
    public static readonly NativeCommand<int, string> MODEL__CREATE_ADD_EXTRA_ANIMATION = new(0x01000000, S32, Ascii);

    // Animations. The values begin with the ID of the model and the part of the body. PLAY starts the animation that SET_CURRENT has chosen.
    public static readonly NativeCommand<int, string> MODEL__PLAY_ANIMATION = new(0x01000001, S32, Ascii);
    public static readonly NativeCommand<int, string, string, bool, float> MODEL__SET_CURRENT_ANIMATION =
        new(0x01000002, S32, Ascii, Ascii, Flag, F32);
    public static readonly NativeCommand<int, string> MODEL__CLEAR_CURRENT_ANIMATION = new(0x01000003, S32, Ascii);
    public static readonly NativeCommand<int, string, string, bool, float> MODEL__SET_NEXT_ANIMATION = new(0x01000004, S32, Ascii, Ascii, Flag, F32);
    public static readonly NativeCommand<int, string> MODEL__CLEAR_NEXT_ANIMATION = new(0x01000005, S32, Ascii);
    public static readonly NativeCommand<int, string, string> MODEL__STOP_ANIMATION = new(0x01000006, S32, Ascii, Ascii);
    public static readonly NativeCommand<int, string, float> MODEL__SPEED_CHANGE_ANIMATION = new(0x01000007, S32, Ascii, F32);

    public static readonly NativeCommand<int, int, float, float> MODEL__CHANGE_CIRCLE_SHADOW = new(0x01000008, S32, S32, F32, F32);
    public static readonly NativeCommand<int, bool> MODEL__CHANGE_CIRCLE_SHADOW_VISIBLE = new(0x01000009, S32, Flag);
    public static readonly PlainCommand MODEL__CLEANUP_RESOURCE = new(0x0100000A);
    public static readonly NativeCommand<int, uint> MODEL__ADD_EQUIP = new(0x0100000B, S32, U32);
    public static readonly NativeCommand<int, uint> MODEL__REMOVE_EQUIP = new(0x0100000C, S32, U32);
    public static readonly NativeCommand<int, uint> MODEL__ADD_MANPU = new(0x0100000D, S32, U32);
    public static readonly NativeCommand<int, uint> MODEL__REMOVE_MANPU = new(0x0100000E, S32, U32);
    public static readonly NativeCommand<int, bool> MODEL__SET_VISIBLE_MANPU = new(0x0100000F, S32, Flag);

    /// <summary>The values are the ID of the model, and the positions of its head, mouth, right hand and left hand.</summary>
    public static readonly NativeCommand<int, Vector3, Vector3, Vector3, Vector3> MODEL__SETUP_NULL_POINT = new(0x01000010, S32, Xyz, Xyz, Xyz, Xyz);
    public static readonly NativeCommand<int, Vector4> MODEL__SET_ADD_COLOR = new(0x01000011, S32, Rgba);
    public static readonly NativeCommand<int, Vector4> MODEL__SET_OVERLAY_COLOR = new(0x01000012, S32, Rgba);

    /// <summary>The values are the ID of the model, the distance by which it shakes, and the duration in seconds.</summary>
    public static readonly NativeCommand<int, float, float> MODEL__SET_SHAKE = new(0x01000013, S32, F32, F32);
    public static readonly NativeCommand<int> MODEL__DAMAGE_FLASHING = new(0x01000014, S32);
    public static readonly NativeCommand<int, bool> MODEL__SET_GHOST = new(0x01000015, S32, Flag);
    public static readonly NativeCommand<int> MODEL__SET_IGNORE_DEPENDENT_SPOT_SETTING = new(0x01000016, S32);
    public static readonly NativeCommand<int> MODEL__RETURN_DEPENDENT_SPOT_SETTING = new(0x01000017, S32);
    public static readonly NativeCommand<int, bool> MODEL__SET_ACQUIRED_MODE = new(0x01000018, S32, Flag);
    public static readonly NativeCommand<int> CHARACTER__REQUEST_CALC_BODY_POINT = new(0x01000019, S32);
    public static readonly NativeCommand<int, bool> CHARACTER__SET_ZOMBI = new(0x0100001A, S32, Flag);
    public static readonly NativeCommand<int, Vector3> CHARACTER__SET_SPOT_JUDGE_POSITION = new(0x0100001B, S32, Xyz);
}

public static class ModelKind { public const int Character = 1, Gimmick = 2, Item = 3, Trap = 4, Map = 5, RandomMap = 6; }
