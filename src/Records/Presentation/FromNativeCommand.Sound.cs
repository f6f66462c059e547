/*
 * Declares the sound commands as static fields, each joining an ID to the forms of its values in
 * stream order. Declaring a field sends nothing: Write on the field puts the command in a stream,
 * and To binds the code that handles it. FromNativeCommand.All finds these fields by reflection,
 * so a new public one is listed without further registration.
 */
using static Quorlane.Records.Form;

namespace Quorlane.Records;

// This part contains the commands for sounds. The values are the sound bank and the name of the sound.
public static partial class FromNativeCommand
{
    public static readonly NativeCommand<string> SOUND__LOAD = new(0x04000000, Ascii);
    public static readonly NativeCommand<int> SOUND__LOAD_BANK_FOR_CHARACTER_VOICE = new(0x04000001, S32);
    /// <summary>
    /// The whole array is one value here, so the receiver gets a single string[].
    /// </summary>
    public static readonly NativeCommand<string[]> SOUND__ALL_CLEAR_BANK = new(0x04000002, List(Ascii));
    public static readonly NativeCommand<string> SOUND__CLEAR_BANK = new(0x04000003, Ascii);
    public static readonly NativeCommand<string> SOUND__PLAY_SE = new(0x04000004, Ascii);
    public static readonly NativeCommand<string, int, float> SOUND__PLAY_BGM = new(0x04000005, Ascii, S32, F32);
    public static readonly NativeCommand<int> SOUND__PAUSE = new(0x04000006, S32);
    public static readonly NativeCommand<int> SOUND__UNPAUSE = new(0x04000007, S32);
    public static readonly NativeCommand<int, float> SOUND__STOP_BGM = new(0x04000008, S32, F32);
    public static readonly NativeCommand<int> SOUND__SET_VOLUME = new(0x04000009, S32);
    public static readonly NativeCommand<string> SOUND__CHECK_LOAD_DATA = new(0x0400000A, Ascii);
}
