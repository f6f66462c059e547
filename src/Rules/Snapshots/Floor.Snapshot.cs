namespace Quorlane.Rules;

public partial class Floor
{
    /// <summary>Writes or reads a floor with everything on it.</summary>
    /// <param name="current">The floor to write; null while reading.</param>
    internal static Floor Serialize(Snapshot snapshot, Run run, Floor? current)
    {
        // There is no floor yet while reading, so begin with an empty ground.
        var currentGround = current?.Ground ?? new Ground(width: 0, height: 0);
        // While writing, Serialize saves the current ground and returns it. While reading, it returns the saved ground.
        var ground = currentGround.Serialize(snapshot);
        var floor = snapshot.IsReading ? new Floor(ground) : current!;
        floor.SerializeKnownCells(snapshot);
        // While writing, List saves what lies on the floor. While reading, it returns the saved things, so put them on the new floor.
        var items = snapshot.List(floor.Items, item => Item.Serialize(snapshot, run.Tables, item));
        if (snapshot.IsReading) items.ForEach(item => floor.Add(item, item.At));
        var beings = snapshot.List(floor.Beings, being => Being.Serialize(snapshot, run, being));
        if (snapshot.IsReading) beings.ForEach(being => floor.Add(being, being.At));
        int houseNumber = snapshot.Number(floor.MonsterHouse?.Number ?? 0);
        floor.MonsterHouse = houseNumber > 0 ? ground.Rooms[houseNumber - 1] : null;
        return floor;
    }

    /// <summary>Writes or reads which cells are known.</summary>
    void SerializeKnownCells(Snapshot snapshot)
    {
        // Save how many successive cells are unknown, then how many are known, and so on. The first number can be 0.
        bool isKnown = false;
        int start = 0;
        while (start < known.Length)
        {
            int end = start;
            while (end < known.Length && known[end] == isKnown) end++;
            // While writing, Number saves the given length. While reading, it ignores this length and returns the saved one.
            int length = snapshot.Number(end - start);
            if (snapshot.IsReading) known.AsSpan(start, length).Fill(isKnown);
            start += length;
            isKnown = !isKnown;
        }
    }
}

public partial class Ground
{
    /// <summary>While writing, saves this ground and returns it. While reading, returns a new ground with the saved values.</summary>
    internal Ground Serialize(Snapshot snapshot)
    {
        // While writing, Number saves and returns its argument. While reading, it returns the saved number.
        int width = snapshot.Number(Width);
        int height = snapshot.Number(Height);
        var ground = snapshot.IsReading ? new(width, height) : this;
        var savedRooms = snapshot.List(Rooms, room => SerializeRoom(snapshot, room));
        if (snapshot.IsReading) ground.Rooms.AddRange(savedRooms);
        ground.SerializeCells(snapshot);
        return ground;
    }

    /// <summary>Writes or reads a room.</summary>
    /// <param name="room">The room to write; null while reading.</param>
    static Room SerializeRoom(Snapshot snapshot, Room? room) => new(snapshot.Number(room?.Number ?? 0), snapshot.Cell(room?.Corner ?? default),
        snapshot.Number(room?.Width ?? 0), snapshot.Number(room?.Height ?? 0))
    {
        IsDark = snapshot.Flag(room?.IsDark ?? false),
        Thresholds = snapshot.List(room?.Thresholds ?? [], snapshot.Cell),
    };

    /// <summary>Writes or reads the tile and the room of each cell. Saves successive equal cells only once, with their count.</summary>
    void SerializeCells(Snapshot snapshot)
    {
        int start = 0;
        while (start < tiles.Length)
        {
            int end = start;
            while (end < tiles.Length && tiles[end] == tiles[start] && rooms[end] == rooms[start]) end++;
            // While writing, Choice and Number save and return their argument. While reading, they return the saved value.
            var tile = snapshot.Choice(tiles[start]);
            byte room = (byte)snapshot.Number(rooms[start]);
            int length = snapshot.Number(end - start);
            if (snapshot.IsReading)
            {
                tiles.AsSpan(start, length).Fill(tile);
                rooms.AsSpan(start, length).Fill(room);
            }
            start += length;
        }
    }
}
