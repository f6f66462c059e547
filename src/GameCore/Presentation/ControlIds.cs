namespace Quorlane.GameCore.Presentation;

/// <summary>Assigns the ids by which the client knows the models and effects that the core has created.</summary>
sealed class ControlIds
{
    const int MaxId = 0xFFFF;

    readonly HashSet<int> taken = [];
    int lastId;

    /// <summary>Returns an unused id, which is never 0.</summary>
    public int Take()
    {
        do lastId = lastId % MaxId + 1;
        while (taken.Contains(lastId));
        taken.Add(lastId);
        return lastId;
    }

    public void Free(int id) => taken.Remove(id);
}
