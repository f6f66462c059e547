namespace Quorlane.Rules;

public partial class Being
{
    /// <summary>Writes or reads a being. Members of the party are saved with the party, so only their ID is saved here.</summary>
    internal static Being Serialize(Snapshot snapshot, Run run, Being? now)
    {
        int id = snapshot.Number(now?.Id ?? 0);
        if (run.Party.Find(id) is { } member) return member;
        var being = now ?? new(run, id, run.Tables.Species[0], default, 1);
        being.Serialize(snapshot);
        return being;
    }

    internal void Serialize(Snapshot snapshot)
    {
        Species = snapshot.Row(run.Tables.Species, Species);
        Side = snapshot.Choice(Side);
        Level = snapshot.Number(Level);
        Experience = snapshot.Number(Experience);
        At = snapshot.Cell(At);
        Facing = snapshot.Choice(Facing);
        NextTurn = snapshot.Number(NextTurn);
        Goal = snapshot.Maybe(Goal);
        Loot = snapshot.Maybe(Loot, item => Item.Serialize(snapshot, run.Tables, item), () => new(0, run.Tables.Money));
        Seethe = snapshot.Maybe(Seethe, seethe => seethe.Serialize(snapshot), () => new());
        var borne = snapshot.List(statuses, status => new ActiveStatus(snapshot.Row(run.Tables.Statuses, status.Status), snapshot.Number(status.Turns)));
        if (snapshot.IsReading)
        {
            statuses.Clear();
            statuses.AddRange(borne);
        }
        int hp = snapshot.Number(Hp);
        Sp = snapshot.Number(Sp);
        Belly = snapshot.Number(Belly);
        UpdateValues();
        Hp = hp;
    }
}
