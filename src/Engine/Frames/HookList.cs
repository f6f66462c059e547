namespace Quorlane.Engine;

/// <summary>
/// The components that have one kind of frame hook, such as Update. They are called by their <see cref="FrameOrderAttribute"/>, and then in the order
/// in which they were added. Components can be added and removed while the list calls them.
/// </summary>
sealed class HookList<T> where T : class
{
    readonly record struct Entry(T? Member, int Order);

    readonly List<Entry> entries = [];
    readonly List<Entry> arrivals = [];
    bool calling;
    bool gaps;

    public void Add(T member)
    {
        var entry = new Entry(member, FrameOrderAttribute.Of(member.GetType()));
        if (calling) arrivals.Add(entry);
        else Insert(entry);
    }

    public void Remove(T member)
    {
        if (arrivals.RemoveAll(e => ReferenceEquals(e.Member, member)) > 0) return;
        int index = entries.FindIndex(e => ReferenceEquals(e.Member, member));
        if (index < 0) return;
        if (!calling)
        {
            entries.RemoveAt(index);
            return;
        }
        // Only empty the entry now, because Call still counts through the list.
        entries[index] = default;
        gaps = true;
    }

    public void Call(Action<T> hook)
    {
        calling = true;
        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i].Member is not { } member) continue;
            try { hook(member); }
            catch (Exception error) { Log.Error($"{member.GetType().Name} failed in its frame step", error); }
        }
        calling = false;
        if (gaps) entries.RemoveAll(e => e.Member == null);
        gaps = false;
        foreach (var entry in arrivals) Insert(entry);
        arrivals.Clear();
    }

    public void Clear()
    {
        entries.Clear();
        arrivals.Clear();
    }

    void Insert(Entry entry)
    {
        int index = entries.Count;
        while (index > 0 && entries[index - 1].Order > entry.Order) index--;
        entries.Insert(index, entry);
    }
}

/// <summary>
/// Sets when the frame hooks of a component run. Components with a negative order run before all others, those with a positive order after them.
/// Without this attribute the order is 0.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    static readonly Dictionary<Type, int> known = [];

    public int Order { get; } = order;

    internal static int Of(Type type)
    {
        if (known.TryGetValue(type, out int order)) return order;
        if (GetCustomAttribute(type, typeof(FrameOrderAttribute)) is FrameOrderAttribute attribute) order = attribute.Order;
        known[type] = order;
        return order;
    }
}
