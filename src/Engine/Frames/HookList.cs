namespace Quorlane.Engine;

/// <summary>The components with one kind of frame hook, such as Update, in the order in which they are called.</summary>
sealed class HookList<T> where T : class
{
    readonly record struct Entry(T? Member, int Order);

    readonly List<Entry> entries = [];
    readonly List<Entry> addedDuringCall = [];
    bool isCalling;
    bool hasEmptyEntries;

    public void Add(T member)
    {
        var entry = new Entry(member, FrameOrderAttribute.Of(member.GetType()));
        if (isCalling) addedDuringCall.Add(entry);
        else Insert(entry);
    }

    public void Remove(T member)
    {
        if (addedDuringCall.RemoveAll(e => ReferenceEquals(e.Member, member)) > 0) return;
        int index = entries.FindIndex(e => ReferenceEquals(e.Member, member));
        if (index < 0) return;
        if (!isCalling)
        {
            entries.RemoveAt(index);
            return;
        }
        // Do not remove the entry now, because Call is going through the list. It removes empty entries at its end.
        entries[index] = default;
        hasEmptyEntries = true;
    }

    public void Call(Action<T> hook)
    {
        isCalling = true;
        for (int i = 0; i < entries.Count; i++)
        {
            if (entries[i].Member is not { } member) continue;
            try { hook(member); }
            catch (Exception error) { Log.Error($"{member.GetType().Name} failed in its frame step", error); }
        }
        isCalling = false;
        if (hasEmptyEntries) entries.RemoveAll(e => e.Member == null);
        hasEmptyEntries = false;
        foreach (var entry in addedDuringCall) Insert(entry);
        addedDuringCall.Clear();
    }

    public void Clear()
    {
        entries.Clear();
        addedDuringCall.Clear();
    }

    void Insert(Entry entry)
    {
        int index = entries.Count;
        while (index > 0 && entries[index - 1].Order > entry.Order) index--;
        entries.Insert(index, entry);
    }
}

/// <summary>Sets when the frame hooks of a component run: lower numbers first. Without this attribute, the order is 0.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FrameOrderAttribute(int order) : Attribute
{
    static readonly Dictionary<Type, int> orders = [];

    public int Order { get; } = order;

    internal static int Of(Type type)
    {
        if (orders.TryGetValue(type, out int order)) return order;
        if (GetCustomAttribute(type, typeof(FrameOrderAttribute)) is FrameOrderAttribute attribute) order = attribute.Order;
        orders[type] = order;
        return order;
    }
}
