namespace Quorlane.Rules;

public partial class Being
{
    /// <summary>Writes or reads a being. Members of the party are saved with the party, so only their ID is saved here.</summary>
    /// <param name="current">The being to write; null while reading.</param>
    internal static Being Serialize(Snapshot snapshot, Run run, Being? current)
    {
        int id = snapshot.Number(current?.Id ?? 0);
        if (run.Party.Find(id) is { } member) return member;
        var being = current ?? new(run, id, run.Tables.Species[0], default, 1);
        being.Serialize(snapshot);
        return being;
    }

    internal void Serialize(Snapshot snapshot)
    {
        // While writing, the methods of the snapshot save and return their argument. While reading, they return the saved value.
        Species = snapshot.Row(run.Tables.Species, Species);
        Side = snapshot.Choice(Side);
        Level = snapshot.Number(Level);
        Experience = snapshot.Number(Experience);
        At = snapshot.Cell(At);
        Facing = snapshot.Choice(Facing);
        NextTurn = snapshot.Number(NextTurn);
        Goal = snapshot.Maybe(Goal);
        // While reading, "create" makes an object with any values, and "serialize" then reads the saved ones.
        Loot = snapshot.Maybe(Loot, serialize: item => Item.Serialize(snapshot, run.Tables, item), create: () => new(0, run.Tables.Money));
        BossRage = snapshot.Maybe(BossRage, serialize: rage => rage.Serialize(snapshot), create: () => new());
        SerializeStatuses(snapshot);
        // Read the life now, but set it only after UpdateValues, which can lower it.
        int hp = snapshot.Number(Hp);
        Sp = snapshot.Number(Sp);
        Belly = snapshot.Number(Belly);
        UpdateValues();
        Hp = hp;
    }

    void SerializeStatuses(Snapshot snapshot)
    {
        var savedStatuses = snapshot.List(statuses,
            active => new ActiveStatus(snapshot.Row(run.Tables.Statuses, active.Status), snapshot.Number(active.Turns)));
        if (!snapshot.IsReading) return;
        statuses.Clear();
        statuses.AddRange(savedStatuses);
    }
}
