using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Finds effects by the checksums of their names, until the game core's table of effects answers.</summary>
[Pending]
static class LookNames
{
    static Dictionary<uint, string>? effects;

    public static string Effect(uint symbol)
    {
        effects ??= Bundles.Load("effect").Contents.Where(asset => asset.Kind == typeof(SceneObject))
            .ToDictionary(asset => Crc32.Of(asset.Name), asset => asset.Name);
        return effects.GetValueOrDefault(symbol) ?? $"no effect 0x{symbol:X8}";
    }
}
