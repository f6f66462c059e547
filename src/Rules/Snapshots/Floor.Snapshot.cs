namespace Quorlane.Rules;

public partial class Floor
{
    internal static Floor Serialize(Snapshot snapshot, Run run, Floor? now)
    {
        var floor = now ?? new(new(0, 0));
        var ground = floor.Ground.Serialize(snapshot);
        if (snapshot.IsReading) floor = new(ground);
        floor.SerializeKnownCells(snapshot);
        foreach (var item in snapshot.List(floor.Items, item => Item.Serialize(snapshot, run.Tables, item)))
            if (snapshot.IsReading) floor.Add(item, item.At);
        foreach (var being in snapshot.List(floor.Beings, being => Being.Serialize(snapshot, run, being)))
            if (snapshot.IsReading) floor.Add(being, being.At);
        int house = snapshot.Number(floor.House?.Number ?? 0);
        floor.House = house > 0 ? ground.Rooms[house - 1] : null;
        return floor;
    }

    /// <summary>Writes or reads which cells are known. Saves the lengths of alternating stretches, beginning with unknown cells.</summary>
    void SerializeKnownCells(Snapshot snapshot)
    {
        bool isKnown = false;
        for (int at = 0, end; at < known.Length; at = end, isKnown = !isKnown)
        {
            for (end = at; end < known.Length && known[end] == isKnown;) end++;
            end = at + snapshot.Number(end - at);
            if (snapshot.IsReading) known.AsSpan(at, end - at).Fill(isKnown);
        }
    }
}

public partial class Ground
{
    internal Ground Serialize(Snapshot snapshot)
    {
        var (width, height) = (snapshot.Number(Width), snapshot.Number(Height));
        var ground = snapshot.IsReading ? new(width, height) : this;
        var told = snapshot.List(Rooms, room => new Room(snapshot.Number(room?.Number ?? 0), snapshot.Cell(room?.Corner ?? default),
            snapshot.Number(room?.Width ?? 0), snapshot.Number(room?.Height ?? 0))
        {
            IsDark = snapshot.Flag(room?.IsDark ?? false),
            Thresholds = snapshot.List(room?.Thresholds ?? [], snapshot.Cell),
        });
        if (snapshot.IsReading) ground.Rooms.AddRange(told);
        for (int at = 0, end; at < tiles.Length; at = end)
        {
            // Find the end of a stretch of equal tiles that belong to the same room.
            for (end = at; end < tiles.Length && (tiles[end], rooms[end]) == (tiles[at], rooms[at]);) end++;
            var tile = snapshot.Choice(tiles[at]);
            byte room = (byte)snapshot.Number(rooms[at]);
            end = at + snapshot.Number(end - at);
            if (!snapshot.IsReading) continue;
            ground.tiles.AsSpan(at, end - at).Fill(tile);
            ground.rooms.AsSpan(at, end - at).Fill(room);
        }
        return ground;
    }
}
