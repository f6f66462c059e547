using Quorlane.Client.Shell;

namespace Quorlane.Client.Backend;

/// <summary>The server's own tables.</summary>
[Pending]
public sealed class SkMasterData : SingletonComponent<SkMasterData>
{
    /// <summary>Grows with each change of the tables.</summary>
    public int Revision { get; private set; }

    /// <param name="reply">The server's tables by their names.</param>
    public void Store(SkJsonNode reply) => Revision = reply[SkConst.BRENNIK_CURRENT_MASTER_REVISION].AsInt;
}
