namespace Quorlane.GameCore.Presentation;

/// <summary>The numbers by which the client knows what the core has put into its world.</summary>
sealed class ControlIds
{
    const int Last = 0xFFFF;

    readonly HashSet<int> taken = [];
    int last;

    public int Take()
    {
        do last = last % Last + 1;
        while (!taken.Add(last));
        return last;
    }

    public void Free(int id) => taken.Remove(id);
}
