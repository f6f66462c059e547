using System.Reflection;

namespace Quorlane.Records;

/// <summary>All commands with which the game core tells the client what to show. BEGIN and END enclose them in a stream.</summary>
public static partial class FromNativeCommand
{
    public const uint BEGIN = 0xF3221100, END = 0xFFEEDDCC;

    public static IReadOnlyList<NativeCommand> All => all ??= [.. typeof(FromNativeCommand).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(entry => entry.GetValue(null)).OfType<NativeCommand>()];
    static NativeCommand[]? all;
}
