using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lights only what the controlled member can see: the whole room if it is lit, or else a circle around him.</summary>
sealed class Light(CommandQueue commands)
{
    /// <summary>The client's value for a small circle of light, as in passages and dark rooms.</summary>
    const int NarrowCircle = 1;
    /// <summary>The client's value for a wide circle of light, as the party has it on roads.</summary>
    const int WideCircle = 2;
    /// <summary>The client's value for light in a whole room.</summary>
    const int WholeRoom = 3;
    /// <summary>The client's values for the brightness of cells.</summary>
    const int Bright = 0, HalfBright = 2;

    /// <summary>The room that was lit last on this floor; null if there was none yet.</summary>
    Room? litRoom;
    /// <summary>The current shape of the light: NarrowCircle, WideCircle or WholeRoom; 0 until the light of a floor is first shown.</summary>
    int shape;

    public void Clear()
    {
        litRoom = null;
        shape = 0;
    }

    public void Update(Run run)
    {
        var floor = run.Floor;
        var controlledMember = run.Guided;
        var center = controlledMember.At;
        var room = floor.Ground.RoomAt(center);
        bool isInLitRoom = room is { IsDark: false };
        int circle = floor.Ground[center] == Tile.Road ? WideCircle : NarrowCircle;
        SetShape(isInLitRoom ? WholeRoom : circle);
        SPOT_VIEW__SET_TARGET_POSITION.Write(commands.Next(), Grid.PositionOf(center));
        if (isInLitRoom && room != litRoom) LightRoom(room!);
    }

    /// <summary>Lights all cells of a room fully, and the cells around the room by half.</summary>
    void LightRoom(Room room)
    {
        litRoom = room;
        SPOT_VIEW__CLEAR.Write(commands.Next());
        for (int y = -1; y <= room.Height; y++)
            for (int x = -1; x <= room.Width; x++)
            {
                // Also light the walls around the room, but less.
                bool isEdge = x < 0 || y < 0 || x == room.Width || y == room.Height;
                SPOT_VIEW__SET_PIXEL.Write(commands.Next(), room.Corner.X + x, room.Corner.Y + y, isEdge ? HalfBright : Bright);
            }
        SPOT_VIEW__APPLY.Write(commands.Next());
    }

    void SetShape(int newShape)
    {
        if (newShape == shape) return;
        bool isFirst = shape == 0;
        if (isFirst) SPOT_VIEW__SET_VISIBLE.Write(commands.Next(), true);
        shape = newShape;
        SPOT_VIEW__SET_TYPE.Write(commands.Next(), shape);
    }
}
