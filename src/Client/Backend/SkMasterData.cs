using Quorlane.Client.Shell;

namespace Quorlane.Client.Backend;

/// <summary>The server's own tables.</summary>
[Pending]
public sealed class SkMasterData : SingletonComponent<SkMasterData>;
