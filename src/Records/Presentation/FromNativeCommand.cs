using System.Reflection;

namespace Quorlane.Records;

/// <summary>
/// All commands with which the game core tells the client what to show. A stream contains them one after the other, between a mark for its beginning and one
/// for its end.
/// </summary>
public static partial class FromNativeCommand
{
    public const uint BEGIN = 0xF3221100, END = 0xFFEEDDCC;

    public static IReadOnlyList<NativeCommand> All => all ??= [.. typeof(FromNativeCommand).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(entry => entry.GetValue(null)).OfType<NativeCommand>()];
    static NativeCommand[]? all;
}
