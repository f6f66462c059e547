namespace Quorlane.Rules;

/// <summary>Finds the way to the nearest cell that somebody looks for.</summary>
public sealed class Paths
{
    static readonly Direction[] StraightFirst = [.. Directions.All.OrderBy(direction => direction.IsDiagonal())];

    readonly int[] visited = new int[Ground.MostWidth * Ground.MostHeight];
    readonly Direction[] first = new Direction[Ground.MostWidth * Ground.MostHeight];
    readonly Cell[] queue = new Cell[Ground.MostWidth * Ground.MostHeight];
    int search;

    /// <summary>The first step of the shortest way, and where it leads.</summary>
    /// <param name="isGoal">The goal itself may be something that carries nobody, such as a chest.</param>
    /// <param name="passes">Cells to keep to; whatever carries the being when null.</param>
    /// <param name="reach">How many cells to look at before giving up.</param>
    public (Direction Step, Cell Goal)? Find(Floor floor, Being being, Func<Cell, bool> isGoal, Func<Cell, bool>? passes = null,
        int reach = int.MaxValue)
    {
        search++;
        int end = 0;
        queue[end++] = being.At;
        visited[Ground.At(being.At)] = search;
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
                var step = at == 0 ? direction : first[Ground.At(cell)];
                if (isGoal(next)) return (step, next);
                if (!floor.Carries(being, next) || passes != null && !passes(next)) continue;
                visited[place] = search;
                first[place] = step;
                queue[end++] = next;
            }
        }
        return null;
    }
}
