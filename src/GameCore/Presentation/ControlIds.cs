namespace Quorlane.GameCore.Presentation;

/// <summary>Gives out the numbers by which the client knows the models and effects that the core has created.</summary>
sealed class ControlIds
{
    const int MaxId = 0xFFFF;

    readonly HashSet<int> taken = [];
    int lastId;

    /// <summary>Returns a free number. 0 is never used.</summary>
    public int Take()
    {
        do lastId = lastId % MaxId + 1;
        while (taken.Contains(lastId));
        taken.Add(lastId);
        return lastId;
    }

    public void Free(int id) => taken.Remove(id);
}
