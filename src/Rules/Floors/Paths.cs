namespace Quorlane.Rules;

/// <summary>A way: its first step, its last cell and its number of steps.</summary>
public readonly record struct Way(Direction FirstStep, Cell Goal, int Length);

/// <summary>Finds the shortest way to the nearest cell that fulfils a condition.</summary>
public sealed class Paths
{
    static readonly Direction[] StraightFirst = [.. Directions.All.OrderBy(direction => direction.IsDiagonal())];

    readonly int[] visited = new int[Ground.MaxWidth * Ground.MaxHeight];
    /// <summary>The direction of the last step to each cell, in the current search.</summary>
    readonly Direction[] came = new Direction[Ground.MaxWidth * Ground.MaxHeight];
    readonly int[] length = new int[Ground.MaxWidth * Ground.MaxHeight];
    readonly Cell[] queue = new Cell[Ground.MaxWidth * Ground.MaxHeight];
    int search;

    /// <summary>Returns the shortest way to a goal; null if there is none.</summary>
    /// <param name="isGoal">Returns whether a cell is a goal. The goal may be a cell on which the being cannot stand, such as one with a chest.</param>
    /// <param name="passes">Returns whether the way may lead over a cell; null if all cells are allowed on which the being can stand.</param>
    /// <param name="reach">The number of cells to search before giving up.</param>
    public Way? Find(Floor floor, Being being, Func<Cell, bool> isGoal, Func<Cell, bool>? passes = null,
        int reach = int.MaxValue)
    {
        search++;
        int end = 0;
        queue[end++] = being.At;
        visited[Ground.IndexOf(being.At)] = search;
        length[Ground.IndexOf(being.At)] = 0;
        for (int at = 0; at < end && at < reach; at++)
        {
            var cell = queue[at];
            foreach (var direction in StraightFirst)
            {
                var next = cell.Step(direction);
                int place = Ground.IndexOf(next);
                if (visited[place] == search) continue;
                bool corner = (being.Ways & Ways.Wall) != 0 || floor.Ground.IsCornerFree(cell, direction);
                if (!corner) continue;
                int steps = length[Ground.IndexOf(cell)] + 1;
                came[place] = direction;
                if (isGoal(next)) return new(FirstStepTo(next, steps), next, steps);
                if (!floor.CanStand(being, next) || passes != null && !passes(next)) continue;
                visited[place] = search;
                length[place] = steps;
                queue[end++] = next;
            }
        }
        return null;
    }

    /// <summary>Returns all cells of the way that was found last. The goal is the last of them.</summary>
    public Cell[] Trace(Way way)
    {
        var cells = new Cell[way.Length];
        var cell = way.Goal;
        for (int i = cells.Length - 1; i >= 0; i--, cell = Before(cell)) cells[i] = cell;
        return cells;
    }

    Direction FirstStepTo(Cell cell, int steps)
    {
        for (; steps > 1; steps--) cell = Before(cell);
        return came[Ground.IndexOf(cell)];
    }

    Cell Before(Cell cell) => cell.Step(came[Ground.IndexOf(cell)].Turn(4));
}
