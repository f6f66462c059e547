using Quorlane.Client.Shell;

namespace Quorlane.Client.Script;

/// <summary>What has been said so far.</summary>
[Pending]
public sealed class BackLogWindow : SingletonComponent<BackLogWindow>
{
    public void Add(string line) { }
}
