namespace Quorlane.Rules;

/// <summary>The first step of a way, where it leads, and how many steps it has.</summary>
public readonly record struct Way(Direction FirstStep, Cell Goal, int Length);

/// <summary>Finds the way to the nearest cell that somebody looks for.</summary>
public sealed class Paths
{
    static readonly Direction[] StraightFirst = [.. Directions.All.OrderBy(direction => direction.IsDiagonal())];

    readonly int[] visited = new int[Ground.MaxWidth * Ground.MaxHeight];
    /// <summary>The last step to each cell that was looked at.</summary>
    readonly Direction[] came = new Direction[Ground.MaxWidth * Ground.MaxHeight];
    readonly int[] length = new int[Ground.MaxWidth * Ground.MaxHeight];
    readonly Cell[] queue = new Cell[Ground.MaxWidth * Ground.MaxHeight];
    int search;

    /// <summary>The shortest way.</summary>
    /// <param name="isGoal">The goal itself may be something that carries nobody, such as a chest.</param>
    /// <param name="passes">Cells to keep to; whatever carries the being when null.</param>
    /// <param name="reach">How many cells to look at before giving up.</param>
    public Way? Find(Floor floor, Being being, Func<Cell, bool> isGoal, Func<Cell, bool>? passes = null,
        int reach = int.MaxValue)
    {
        search++;
        int end = 0;
        queue[end++] = being.At;
        visited[Ground.At(being.At)] = search;
        length[Ground.At(being.At)] = 0;
        for (int at = 0; at < end && at < reach; at++)
        {
            var cell = queue[at];
            foreach (var direction in StraightFirst)
            {
                var next = cell.Step(direction);
                int place = Ground.At(next);
                if (visited[place] == search) continue;
                bool corner = (being.Ways & Ways.Wall) != 0 || floor.Ground.IsCornerFree(cell, direction);
                if (!corner) continue;
                int steps = length[Ground.At(cell)] + 1;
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

    /// <summary>All cells of the way that was found last, the goal at the end.</summary>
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
        return came[Ground.At(cell)];
    }

    Cell Before(Cell cell) => cell.Step(came[Ground.At(cell)].Turn(4));
}
