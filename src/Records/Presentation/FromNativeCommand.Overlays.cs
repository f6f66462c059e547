using System.Numerics;
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// The commands for everything that is shown over a floor, such as the map, the light, and numbers on models.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<bool> AUTO_MAP__SET_VISIBLE = new(0x10000000, Flag);

    /// <summary>The value consists of three bytes, from the lowest on: the x and y of the cell, and the index of its colour.</summary>
    public static readonly NativeCommand<int> AUTO_MAP__SET_PIXEL = new(0x10000001, S32);
    public static readonly PlainCommand AUTO_MAP__CLEAR = new(0x10000002);
    public static readonly PlainCommand AUTO_MAP__APPLY = new(0x10000003);

    /// <summary>The values are the x and y of a cell, and the icon to show there. If the icon is <see cref="AutoMapClear"/>, all icons are removed.</summary>
    public static readonly NativeCommand<int, int, int> AUTO_MAP__REQUEST_SET_ITEM = new(0x10000004, S32, S32, S32);
    public static readonly NativeCommand<int, int, int, int> AUTO_MAP__REQUEST_SET_MONSTER = new(0x10000005, S32, S32, S32, S32);
    public static readonly NativeCommand<int, int> AUTO_MAP__REQUEST_SET_PLAYER = new(0x10000006, S32, S32);
    public static readonly NativeCommand<int, int> AUTO_MAP__REQUEST_SET_PARTY = new(0x10000007, S32, S32);
    public static readonly NativeCommand<int, int> AUTO_MAP__REQUEST_SET_PLAYER_RUN = new(0x10000008, S32, S32);

    /// <summary>Sent instead of an icon. Removes all icons from the map.</summary>
    public const int AutoMapClear = 999;

    public static readonly NativeCommand<bool> SPOT_VIEW__SET_VISIBLE = new(0x10010000, Flag);
    public static readonly NativeCommand<int, int, int> SPOT_VIEW__SET_PIXEL = new(0x10010001, S32, S32, S32);
    public static readonly PlainCommand SPOT_VIEW__CLEAR = new(0x10010002);
    public static readonly PlainCommand SPOT_VIEW__APPLY = new(0x10010003);
    public static readonly NativeCommand<int> SPOT_VIEW__SET_TYPE = new(0x10010004, S32);
    public static readonly NativeCommand<Vector3> SPOT_VIEW__SET_TARGET_POSITION = new(0x10010005, Xyz);

    public static readonly NativeCommand<bool> HARABEAM__SET_VISIBLE = new(0x10020000, Flag);
    public static readonly NativeCommand<int, int, Vector4> HARABEAM__SET_PIXEL = new(0x10020001, S32, S32, Rgba);
    public static readonly PlainCommand HARABEAM__CLEAR = new(0x10020002);
    public static readonly PlainCommand HARABEAM__APPLY = new(0x10020003);

    // Commands that show a number, such as damage. The values are the number, its type, and a position or the ID of a model.
    public static readonly NativeCommand<int, int, Vector3> POPUPVALUE__SET = new(0x10040000, S32, S32, Xyz);
    public static readonly NativeCommand<int, int, int> POPUPVALUE__SET_FROM_MODEL = new(0x10040001, S32, S32, S32);
    public static readonly NativeCommand<int, int, int> POPUPVALUE__ATTACH_SET = new(0x10040002, S32, S32, S32);

    /// <summary>Can be added to the type of a number, such as damage. The number then has a special colour.</summary>
    public const int PopupOtherColor = 0x10000;

    // The values are the hit points, their maximum, the damage and the ID of the model.
    public static readonly NativeCommand<int, int, int, int> POPUPDAMAGEGAUGE__ATTACH_SET = new(0x10040003, S32, S32, S32, S32);
    public static readonly NativeCommand<int, int, int, int[], int> POPUPBOSSDAMAGEGAUGE__ATTACH_SET =
        new(0x10040004, S32, S32, S32, Row(S32, 5), S32);
    /// <summary>The values are the gauge's level and maximum, the damage, the effect, the rounds that are left, and the model's ID.</summary>
    public static readonly NativeCommand<int, int, int, int, int, int> POPUPOVERDRIVEDAMAGEGAUGE__ATTACH_SET =
        new(0x10040005, S32, S32, S32, S32, S32, S32);
    public static readonly NativeCommand<int, int, bool> POPUPTURNGAUGE__ATTACH_SET = new(0x10040006, S32, S32, Flag);
    /// <summary>The values are the gauge's old and new level, whether it stays visible, whether the dungeon is a tower, and the model's ID.</summary>
    public static readonly NativeCommand<float, float, bool, bool, int> POPUPEXPERIENCEGAUGE__ATTACH_SET = new(0x10040007, F32, F32, Flag, Flag, S32);

    public static readonly NativeCommand<int> POPUPDAMAGEGAUGE__CLOSE = new(0x10040008, S32);
    public static readonly NativeCommand<int> POPUPBOSSDAMAGEGAUGE__CLOSE = new(0x10040009, S32);
    public static readonly NativeCommand<int> POPUPOVERDRIVEDAMAGEGAUGE__CLOSE = new(0x1004000A, S32);
    public static readonly NativeCommand<int> POPUPTURNGAUGE__CLOSE = new(0x1004000B, S32);
    public static readonly NativeCommand<int> POPUPEXPERIENCEGAUGE__CLOSE = new(0x1004000C, S32);
    public static readonly NativeCommand<int, int, Vector4, bool> POPUPCOUNTDOWN__SET = new(0x1004000D, S32, S32, Rgba, Flag);
    public static readonly NativeCommand<int> POPUPCOUNTDOWN__CLOSE = new(0x1004000E, S32);
}
