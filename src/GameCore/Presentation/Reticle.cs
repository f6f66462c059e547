using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Marks the cells that a skill reaches, while it is done or thought of.</summary>
sealed class Reticle(CommandQueue commands)
{
    static readonly Vector4 ours = new(0.4f, 1, 0.92f, 0.6f), theirs = new(1, 0.45f, 0.4f, 0.6f);

    bool isShown;

    /// <param name="least">Fewer cells need no marks.</param>
    public void Show(Floor floor, Power power, Being by, Direction ahead, int least = 2)
    {
        var cells = Reached(floor, power.Reach, by.At, ahead).Where(cell => floor.Ground.Has(cell) && floor.Ground[cell] != Tile.Wall).ToArray();
        if (cells.Length < least) return;
        HARABEAM__CLEAR.Write(commands.Next());
        foreach (var cell in cells) HARABEAM__SET_PIXEL.Write(commands.Next(), cell.X, cell.Y, by.Side == Side.Party ? ours : theirs);
        HARABEAM__APPLY.Write(commands.Next());
        HARABEAM__SET_VISIBLE.Write(commands.Next(), isShown = true);
    }

    public void Hide()
    {
        if (isShown) HARABEAM__SET_VISIBLE.Write(commands.Next(), isShown = false);
    }

    static IEnumerable<Cell> Reached(Floor floor, Reach reach, Cell at, Direction ahead)
    {
        return reach.Shape switch
        {
            Shape.Front => Enumerable.Range(-(reach.Range / 2), reach.Range / 2 * 2 + 1).Select(turn => at.Step(ahead.Turn(turn))),
            Shape.Shot or Shape.Lob or Shape.Beam => Enumerable.Range(1, reach.Range).Select(steps => at.Step(ahead, steps))
                .TakeWhile(cell => floor.Ground[cell] != Tile.Wall),
            Shape.Around => Square(at, reach.Range),
            Shape.Leap => Square(at, 2).Where(cell => Math.Abs(cell.X - at.X) * Math.Abs(cell.Y - at.Y) == 2),
            Shape.Fan => Square(at, reach.Range).Where(cell => cell != at && at.Toward(cell) == ahead),
            Shape.Any or Shape.Room => floor.Ground.RoomAt(at) is { } room ? floor.Ground.CellsOf(room) : Square(at, floor.SightAt(at)),
            _ => [],
        };
    }

    static IEnumerable<Cell> Square(Cell middle, int radius) =>
        from y in Enumerable.Range(-radius, 2 * radius + 1)
        from x in Enumerable.Range(-radius, 2 * radius + 1)
        select new Cell(middle.X + x, middle.Y + y);
}
