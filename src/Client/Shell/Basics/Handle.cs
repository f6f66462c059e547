namespace Quorlane.Client.Shell;

/// <summary>Names an object of one kind by its number. A serial number tells it from earlier owners of the same number.</summary>
public sealed class Handle<T>
{
    public const int MAX_UNIQUE_ID = ushort.MaxValue;

    static ushort s_uUniqueId;

    ushort id, uniqueId;

    public bool IsNull => id == 0;
    public ushort GetId() => id;
    public ushort GetUniqueId() => uniqueId;
    public uint GetHandle() => id;

    public void Initialize(int id)
    {
        this.id = (ushort)id;
        uniqueId = ++s_uUniqueId;
    }

    /// <summary>The serial number stays.</summary>
    public void SetNull() => id = 0;
}
