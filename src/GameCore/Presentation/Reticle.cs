using System.Numerics;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Marks the cells that a skill reaches, while a character uses it or the player selects it.</summary>
sealed class Reticle(CommandQueue commands)
{
    static readonly Vector4 partyColor = new(0.4f, 1, 0.92f, 0.6f), foeColor = new(1, 0.45f, 0.4f, 0.6f);

    bool isShown;

    /// <param name="minCellsToMark">If the skill reaches fewer cells than this, none are marked.</param>
    public void Show(Floor floor, Power power, Being user, Direction direction, int minCellsToMark = 2)
    {
        // Do not mark a skill that reaches the whole floor. The marks would show unknown parts of it.
        if (power.Reach.Shape == Shape.Floor) return;
        Cell[] cells = [.. power.Reach.CellsFrom(floor, user.At, direction).Where(cell => floor.Ground[cell] != Tile.Wall)];
        if (cells.Length < minCellsToMark) return;
        var color = user.Side == Side.Party ? partyColor : foeColor;
        // The client calls the marks on the floor "harabeam".
        HARABEAM__CLEAR.Write(commands.Next());
        foreach (var cell in cells) HARABEAM__SET_PIXEL.Write(commands.Next(), cell.X, cell.Y, color);
        HARABEAM__APPLY.Write(commands.Next());
        HARABEAM__SET_VISIBLE.Write(commands.Next(), true);
        isShown = true;
    }

    public void Hide()
    {
        if (!isShown) return;
        HARABEAM__SET_VISIBLE.Write(commands.Next(), false);
        isShown = false;
    }
}
