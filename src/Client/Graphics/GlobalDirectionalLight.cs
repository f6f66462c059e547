using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>The light that falls on every scene.</summary>
[Pending]
public sealed class GlobalDirectionalLight : SingletonComponent<GlobalDirectionalLight>
{
    /// <summary>0 for none.</summary>
    public void SetShadowType(int type) { }
}
