namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("base")] public CBase Base { get; private set; } = [];

    /// <summary>Texts that only the server uses. The game sends them back unchanged.</summary>
    public sealed class CBase : OrderedDictionary<string, string?>;
}
