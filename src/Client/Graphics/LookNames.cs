using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Finds models and effects by the checksums of their names, until the game core's tables of looks answer.</summary>
[Pending]
static class LookNames
{
    static Dictionary<uint, string>? models, effects;

    public static string Model(uint symbol) => Find(models ??= Bundles.Available.ToDictionary(Crc32.Of), symbol, "model");

    public static string Effect(uint symbol) => Find(
        effects ??= Bundles.Load("effect").Contents.Where(asset => asset.Kind == typeof(SceneObject)).Select(asset => asset.Name).ToDictionary(Crc32.Of),
        symbol, "effect");

    static string Find(Dictionary<uint, string> names, uint symbol, string kind) => names.GetValueOrDefault(symbol) ?? $"no {kind} 0x{symbol:X8}";
}
