namespace Quorlane.Rules;

/// <summary>A way: its first step, its last cell and its number of steps.</summary>
public readonly record struct Way(Direction FirstStep, Cell Goal, int Length);

/// <summary>Finds the shortest way to the nearest cell that fulfils a condition.</summary>
public sealed class Paths
{
    static readonly Direction[] StraightFirst = [.. Directions.All.OrderBy(direction => direction.IsDiagonal())];

    /// <summary>For each cell, the number of the last search that has reached it. So the array need not be cleared before a search.</summary>
    readonly int[] reachedBy = new int[Ground.MaxWidth * Ground.MaxHeight];
    /// <summary>For each cell, the direction of the last step to it in the current search.</summary>
    readonly Direction[] lastStep = new Direction[Ground.MaxWidth * Ground.MaxHeight];
    /// <summary>For each cell, the number of steps to it in the current search.</summary>
    readonly int[] steps = new int[Ground.MaxWidth * Ground.MaxHeight];
    /// <summary>The cells that the current search has reached, the nearest first.</summary>
    readonly Cell[] queue = new Cell[Ground.MaxWidth * Ground.MaxHeight];
    int currentSearch;

    /// <summary>Returns the shortest way to a goal; null if there is none.</summary>
    /// <param name="isGoal">Returns whether a cell is a goal, even if the being cannot stand there, as on a chest.</param>
    /// <param name="passes">Returns whether the way may lead over a cell; null to allow all on which the being can stand.</param>
    /// <param name="maxCells">The number of cells to search before giving up.</param>
    public Way? Find(Floor floor, Being being, Func<Cell, bool> isGoal, Func<Cell, bool>? passes = null,
        int maxCells = int.MaxValue)
    {
        currentSearch++;
        queue[0] = being.At;
        reachedBy[Ground.IndexOf(being.At)] = currentSearch;
        steps[Ground.IndexOf(being.At)] = 0;
        int reachedCells = 1;
        for (int at = 0; at < reachedCells && at < maxCells; at++)
        {
            var cell = queue[at];
            int stepsToNext = steps[Ground.IndexOf(cell)] + 1;
            foreach (var direction in StraightFirst)
            {
                var next = cell.Step(direction);
                int index = Ground.IndexOf(next);
                if (reachedBy[index] == currentSearch) continue;
                bool isCornerFree = (being.Ways & Ways.Wall) != 0 || floor.Ground.IsCornerFree(cell, direction);
                if (!isCornerFree) continue;
                lastStep[index] = direction;
                if (isGoal(next)) return new(FirstStepTo(next, stepsToNext), next, stepsToNext);
                if (!floor.CanStand(being, next)) continue;
                if (passes != null && !passes(next)) continue;
                reachedBy[index] = currentSearch;
                steps[index] = stepsToNext;
                queue[reachedCells] = next;
                reachedCells++;
            }
        }
        return null;
    }

    /// <summary>Returns all cells of a way, from the first step to the goal. Only works until the next search.</summary>
    public Cell[] Trace(Way way)
    {
        var cells = new Cell[way.Length];
        var cell = way.Goal;
        for (int i = cells.Length - 1; i >= 0; i--)
        {
            cells[i] = cell;
            cell = CellBefore(cell);
        }
        return cells;
    }

    /// <summary>Returns the first step of the way to a cell that the current search has reached.</summary>
    Direction FirstStepTo(Cell cell, int stepsToCell)
    {
        for (int i = 1; i < stepsToCell; i++) cell = CellBefore(cell);
        return lastStep[Ground.IndexOf(cell)];
    }

    /// <summary>Returns the cell from which the current search has reached the given one.</summary>
    Cell CellBefore(Cell cell) => cell.Step(lastStep[Ground.IndexOf(cell)].Turn(4));
}
