namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("base")] public CBase Base { get; private set; } = [];

    /// <summary>Texts that belong to the server. The game gives them back as they came.</summary>
    public sealed class CBase : OrderedDictionary<string, string?>;
}
