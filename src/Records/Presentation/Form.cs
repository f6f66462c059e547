using System.Numerics;
using System.Text;

namespace Quorlane.Records;

/// <summary>The format of one value in a command.</summary>
public abstract class Form
{
    public abstract Type Type { get; }
    public abstract object? ReadAny(CommandStream from);
    public abstract void WriteAny(CommandStream to, object? value);

    public static readonly Form<int> S32 = Of(s => s.ReadS32(), (s, v) => s.WriteS32(v));
    public static readonly Form<uint> U32 = Of(s => s.ReadU32(), (s, v) => s.WriteU32(v));
    public static readonly Form<float> F32 = Of(s => s.ReadF32(), (s, v) => s.WriteF32(v));
    public static readonly Form<bool> Flag = Of(s => s.ReadBool(), (s, v) => s.WriteBool(v));

    /// <summary>A value that is only true if the number is 1.</summary>
    public static readonly Form<bool> OnlyOne = Of(s => s.ReadS32() == 1, (s, v) => s.WriteBool(v));
    public static readonly Form<string> Ascii = Text(Encoding.ASCII);
    public static readonly Form<string> Utf8 = Text(Encoding.UTF8);

    /// <summary>A number of 64 bits. The high word comes first.</summary>
    public static readonly Form<ulong> U64 = Of(s => (ulong)s.ReadU32() << 32 | s.ReadU32(), (s, v) =>
    {
        s.WriteU32((uint)(v >> 32));
        s.WriteU32((uint)v);
    });

    /// <summary>A position, a size, or three angles in degrees.</summary>
    public static readonly Form<Vector3> Xyz = new((s, ref v) =>
    {
        F32.Pass(s, ref v.X);
        F32.Pass(s, ref v.Y);
        F32.Pass(s, ref v.Z);
    });

    /// <summary>A colour: red, green, blue and opacity.</summary>
    public static readonly Form<Vector4> Rgba = new((s, ref v) =>
    {
        F32.Pass(s, ref v.X);
        F32.Pass(s, ref v.Y);
        F32.Pass(s, ref v.Z);
        F32.Pass(s, ref v.W);
    });

    /// <summary>Returns the format of a list, which begins with the number of its elements.</summary>
    public static Form<T[]> List<T>(Form<T> item) => new((s, ref v) =>
    {
        int count = s.IsWriting ? v.Length : s.ReadS32();
        if (s.IsWriting) s.WriteS32(count);
        else if ((uint)count > (uint)(s.End - s.Position)) throw new DamagedCommandException($"The number of entries cannot be {count}.");
        Row(item, count).Pass(s, ref v);
    });

    /// <summary>Returns the format of a list with a fixed number of elements.</summary>
    public static Form<T[]> Row<T>(Form<T> item, int count) => new((s, ref v) =>
    {
        if (!s.IsWriting) v = new T[count];
        for (int i = 0; i < count; i++) item.Pass(s, ref v[i]);
    });

    /// <summary>Returns the format of a record. If the stream contains another type of record, reading moves past it and throws an exception.</summary>
    public static Form<T> Record<T>() where T : class, IKorvo, new() => new((s, ref v) =>
    {
        if (s.IsWriting) Export(s, v);
        else Import(s, v = new());
    });

    internal static void Export(CommandStream to, IKorvo record) => to.SetPosition(record.ExportToKorvoV8Stream(to.Buffer, to.Position));

    internal static void Import(CommandStream from, IKorvo record)
    {
        int start = from.Position, end = start + SizeOf(record);
        from.SetPosition(Math.Min(end, from.End));
        if (end > from.End)
            throw new DamagedCommandException($"{record.GetType().Name} takes {end - start} words from word {start} on, but the stream ends at {from.End}.");
        record.ImportFromKorvoV8Stream(from.Buffer, start);
    }

    static int SizeOf(IKorvo record)
    {
        if (!sizes.TryGetValue(record.GetType(), out int size)) sizes[record.GetType()] = size = record.ExportToKorvoV8Stream(scratch, 0);
        return size;
    }
    static readonly Dictionary<Type, int> sizes = [];
    static readonly uint[] scratch = new uint[0x4000];

    static Form<string> Text(Encoding encoding) => Of(s => s.ReadString(encoding), (s, v) => s.WriteString(v, encoding));

    static Form<T> Of<T>(Func<CommandStream, T> read, Action<CommandStream, T> write) => new((s, ref v) =>
    {
        if (s.IsWriting) write(s, v);
        else v = read(s);
    });
}

/// <summary>Writes the value if the stream was opened for writing. Otherwise, reads the value from the stream.</summary>
public delegate void Pass<T>(CommandStream stream, ref T value);

public sealed class Form<T>(Pass<T> pass) : Form
{
    public override Type Type => typeof(T);
    public Pass<T> Pass => pass;

    public T Read(CommandStream from)
    {
        T value = default!;
        pass(from, ref value);
        return value;
    }

    public void Write(CommandStream to, T value) => pass(to, ref value);
    public override object? ReadAny(CommandStream from) => Read(from);
    public override void WriteAny(CommandStream to, object? value) => Write(to, (T)value!);
}
