namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The game plays itself, as a test.</summary>
    [Pending]
    public bool IsAgingMode() => false;
}
