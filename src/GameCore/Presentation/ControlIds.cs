namespace Quorlane.GameCore.Presentation;

/// <summary>Gives out the numbers by which the client knows the models and effects that the core has created.</summary>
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
