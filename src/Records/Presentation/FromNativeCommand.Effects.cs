using System.Numerics;
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// This part contains the commands for effects, and for textures that the game core draws.
public static partial class FromNativeCommand
{
    /// <summary>The values are the ID of the texture, its width and height in pixels, and the number of bytes for each pixel.</summary>
    public static readonly NativeCommand<int, int, int, int> CREATE_NATIVE_TEXTURE = new(0x03000000, S32, S32, S32, S32);
    public static readonly NativeCommand<int, ulong> CREATE_NATIVE_TEXTURE_FOR_FILES = new(0x03000001, S32, U64);
    public static readonly NativeCommand<int> DESTROY_NATIVE_TEXTURE = new(0x03000002, S32);
    public static readonly NativeCommand<int, int, int, Vector4> NATIVE_TEXTURE__SET_PIXEL = new(0x03000003, S32, S32, S32, Rgba);
    public static readonly NativeCommand<int> NATIVE_TEXTURE__SET_PIXEL_APPLY = new(0x03000004, S32);

    /// <summary>The values are the ID of the effect, the hash of its look, its position and its direction.</summary>
    public static readonly NativeCommand<int, uint, Vector3, float> EFFECT__CREATE = new(0x03000005, S32, U32, Xyz, F32);
    public static readonly NativeCommand<int> EFFECT__DESTROY = new(0x03000006, S32);
    public static readonly NativeCommand<int, Vector3> EFFECT__SET_POSITION = new(0x03000007, S32, Xyz);
    public static readonly NativeCommand<int, Vector3> EFFECT__SET_OFFSET_POSITION = new(0x03000008, S32, Xyz);
    public static readonly NativeCommand<int, float> EFFECT__SET_SCALE = new(0x03000009, S32, F32);
    public static readonly NativeCommand<int, Vector3> EFFECT__SET_ROTATION = new(0x0300000A, S32, Xyz);
    public static readonly NativeCommand<int, bool> EFFECT__SET_VISIBLE = new(0x0300000B, S32, Flag);
    public static readonly NativeCommand<int, Vector3> EFFECT__ROTATE = new(0x0300000C, S32, Xyz);

    /// <summary>The values are the effect's ID, its model's ID, whether the effect is hidden in the dark, and whether it is hidden with the model.</summary>
    public static readonly NativeCommand<int, int, bool, bool> EFFECT__SET_MASTER_MODEL = new(0x0300000D, S32, S32, Flag, Flag);
    public static readonly NativeCommand<int, int, bool, bool> EFFECT__SET_MASTER_MODEL_ATTACH_OR_APPEAR_MODEL =
        new(0x0300000E, S32, S32, Flag, Flag);
    public static readonly NativeCommand<string> EFFECT__REQUEST_SCRIPT_EVENT = new(0x0300000F, Ascii);
    public static readonly NativeCommand<int> EFFECT__RETIRE = new(0x03000010, S32);
    public static readonly PlainCommand EFFECT__ALL_DESTROY = new(0x03000011);
}
