using System.Reflection;

namespace Quorlane.Records;

/// <summary>All that the game core can ask the client to show. Between the two marks one command follows the other.</summary>
public static partial class FromNativeCommand
{
    public const uint BEGIN = 0xF3221100, END = 0xFFEEDDCC;

    public static IReadOnlyList<NativeCommand> All => all ??= [.. typeof(FromNativeCommand).GetFields(BindingFlags.Public | BindingFlags.Static)
        .Select(entry => entry.GetValue(null)).OfType<NativeCommand>()];
    static NativeCommand[]? all;
}
