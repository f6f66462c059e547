namespace Quorlane.Client.Backend;

/// <summary>The tables that the server provides. The game loads them at each start.</summary>
public sealed partial class SkMasterData : SingletonComponent<SkMasterData>
{
    SkJsonNode master = new(null);

    /// <summary>The revision number of the tables. It increases with each change, and is 0 before the tables are loaded.</summary>
    [NotAuthored] public int Revision { get; set; }

    /// <param name="reply">The reply of the server. Its member "master" contains the tables, with their names as keys.</param>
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

    /// <summary>Returns the rows of a table as new objects, in the order of the table. Throws if a row is invalid.</summary>
    List<T> Read<T>(string name) where T : MasterRow, new() => [.. _GetMaster(name)["data"].AsList2.Select(MasterRow.Read<T>)];
}
