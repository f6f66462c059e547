using static Quorlane.Records.Form;

namespace Quorlane.Records;

// This part contains the commands for story scenes, cut-scenes and the windows of scripts.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<string> PRODUCTION_SCRIPT__CALL = new(0x10080000, Ascii);

    /// <summary>The values are the name of the event that may start a scene, the key of the dungeon, and the number of the floor.</summary>
    public static readonly NativeCommand<string, uint, int> DRAMA__REQUEST_PLAY = new(0x100E0000, Ascii, U32, S32);
    public static readonly PlainCommand DRAMA__REQUEST_SCREEN_SHOT = new(0x100E0001);

    /// <summary>The values are the ID, the file, whether it plays at the player's position, whether it is for a boss, the actors, and the floor.</summary>
    public static readonly NativeCommand<int, string, bool, bool, CutsceneActor[], int> CUTSCENE__REQUEST_LOAD =
        new(0x100F0000, S32, Ascii, Flag, Flag, List(CutsceneActor.Form), S32);
    public static readonly NativeCommand<int, bool> CUTSCENE__REQUEST_PLAY = new(0x100F0001, S32, Flag);
    public static readonly NativeCommand<int> CUTSCENE__REQUEST_STOP = new(0x100F0002, S32);
    public static readonly PlainCommand CUTSCENE__REQUEST_CLEANUP = new(0x100F0003);
    public static readonly NativeCommand<int, string, string, bool> CUTIN__REQUEST_PLAY = new(0x100F1000, S32, Utf8, Utf8, Flag);
    public static readonly NativeCommand<int> CUTIN__REQUEST_REMOVE = new(0x100F1001, S32);

    public static readonly NativeCommand<int, uint> HINT__REQUEST_DIALOG = new(0x21000000, S32, U32);
    public static readonly NativeCommand<int, string> GUIDE__REQUEST = new(0x40000100, S32, Ascii);
    public static readonly NativeCommand<int, string> WINDOW__REQUEST_DIALOG = new(0x40000101, S32, Utf8);
    public static readonly NativeCommand<int, string, WindowChoice[]> WINDOW__REQUEST_SELECT_DIALOG =
        new(0x40000102, S32, Utf8, List(WindowChoice.Form));
}

/// <summary>A character in a cut-scene, and the damage that the character takes from each hit.</summary>
public struct CutsceneActor
{
    public string symbol;
    public int controlId;
    public int[][] hits;

    static readonly Form<int[][]> hitList = List(List(S32));

    internal static readonly Form<CutsceneActor> Form = new((s, ref actor) =>
    {
        Ascii.Pass(s, ref actor.symbol);
        S32.Pass(s, ref actor.controlId);
        hitList.Pass(s, ref actor.hits);
    });
}

public struct WindowChoice
{
    public string text;
    public int result;

    /// <summary>Whether the choice is only shown, and cannot be selected.</summary>
    public bool greyed;

    internal static readonly Form<WindowChoice> Form = new((s, ref choice) =>
    {
        Utf8.Pass(s, ref choice.text);
        S32.Pass(s, ref choice.result);
        Flag.Pass(s, ref choice.greyed);
    });
}
