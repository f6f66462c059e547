using Quorlane.Engine;

namespace Quorlane.Client.Boot;

/// <summary>What the rest of the game sees of the boot scene.</summary>
[Pending]
public abstract class BootstrapBase : Component
{
    /// <summary>None once the game has taken over.</summary>
    public static BootstrapBase? Instance { get; protected set; }
}

/// <summary>Leads from the start of the program to the first scene of the game.</summary>
[Pending]
public sealed class Bootstrap : BootstrapBase
{
    /// <summary>The page with news on the title would lie over every dialog.</summary>
    public void HideWebview() { }
    public void ShowWebview() { }
}
