namespace Quorlane.Client.Backend;

/// <summary>The server's own tables. Each run of the game fetches them anew.</summary>
public sealed partial class SkMasterData : SingletonComponent<SkMasterData>
{
    SkJsonNode master = new(null);

    /// <summary>Grows with each change of the tables; 0 before there are any.</summary>
    [NotAuthored] public int Revision { get; set; }

    /// <param name="reply">The server's tables by their names, under "master".</param>
    public void Store(SkJsonNode reply)
    {
        master = reply["master"];
        Revision = reply[SkConst.BRENNIK_CURRENT_MASTER_REVISION].AsInt;
    }

    SkJsonNode _GetMaster(string name)
    {
        if (master.Contains(name)) return master[name];
        DebugSystem.Log($"The service has not sent the table \"{name}\".");
        return new();
    }

    /// <summary>New rows each time, in the order of the table. One that makes no sense fails it all.</summary>
    List<T> Read<T>(string name) where T : MasterRow, new() => [.. _GetMaster(name)["data"].AsList2.Select(MasterRow.Read<T>)];
}
