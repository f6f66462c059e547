using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lights only what the guided member can see, and leaves the rest dark: the whole room, or a circle around him in passages and dark rooms.</summary>
sealed class Light(CommandQueue commands)
{
    const int Narrow = 1, Wide = 2, InRoom = 3;
    const int Bright = 0, Half = 2;

    Room? lit;
    int kind;

    public void Clear()
    {
        lit = null;
        kind = 0;
    }

    public void Follow(Run run)
    {
        var floor = run.Floor;
        var leader = run.Guided;
        var room = floor.Ground.RoomAt(leader.At) is { IsDark: false } bright ? bright : null;
        Become(room != null ? InRoom : floor.Ground[leader.At] == Tile.Road ? Wide : Narrow);
        SPOT_VIEW__SET_TARGET_POSITION.Write(commands.Next(), Grid.Of(leader.At));
        if (room == null || room == lit) return;
        lit = room;
        SPOT_VIEW__CLEAR.Write(commands.Next());
        for (int y = -1; y <= room.Height; y++)
            for (int x = -1; x <= room.Width; x++)
            {
                bool isEdge = x < 0 || y < 0 || x == room.Width || y == room.Height;
                SPOT_VIEW__SET_PIXEL.Write(commands.Next(), room.Corner.X + x, room.Corner.Y + y, isEdge ? Half : Bright);
            }
        SPOT_VIEW__APPLY.Write(commands.Next());
    }

    void Become(int next)
    {
        if (next == kind) return;
        if (kind == 0) SPOT_VIEW__SET_VISIBLE.Write(commands.Next(), true);
        SPOT_VIEW__SET_TYPE.Write(commands.Next(), kind = next);
    }
}
