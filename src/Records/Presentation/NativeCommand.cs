/*
 * Ties the ID of a command to the forms that write and read its values, so that both ends share
 * one definition. Write puts the ID in the stream and then each value in the order of the forms.
 * To wraps a typed action in a Receiver, whose Run reads the values in that same order and then
 * calls the action. Run does not read the ID, so the stream must already stand behind it.
 */
using System.Runtime.CompilerServices;

namespace Quorlane.Records;

/// <summary>A command with which the game core tells the client what to show. Both use the same formats for its values.</summary>
public abstract class NativeCommand(uint id, string name, params Form[] forms)
{
    public uint Id => id;
    public string Name => name;
    /// <summary>
    /// The order is that of the values in the stream; for a PlainCommand the list is empty.
    /// </summary>
    public IReadOnlyList<Form> Forms => forms;

    /// <summary>Writes the command with values whose types are not known when the program is built.</summary>
    public void WriteAny(CommandStream to, params object?[] values)
    {
        to.WriteU32(id);
        // The forms set the count. With three forms and two values, this throws at index 2, when
        // the ID and two values are already written; surplus values are ignored.
        for (int i = 0; i < forms.Length; i++) forms[i].WriteAny(to, values[i]);
    }

    public override string ToString() => name;
}

/// <summary>Reads the values of a command and carries it out.</summary>
public sealed record Receiver(NativeCommand Command, Action<CommandStream> Run);

// There is one class for each number of values.

public sealed class PlainCommand(uint id, [CallerMemberName] string name = "") : NativeCommand(id, name)
{
    public void Write(CommandStream to) => to.WriteU32(Id);
    /// <summary>
    /// No values follow the ID, so the stream is ignored and nothing is read from it.
    /// </summary>
    public Receiver To(Action receiver) => new(this, _ => receiver());
}

/// <summary>
/// The compiler fills in the name from the field that is being initialised, so renaming a field
/// also changes Name and ToString.
/// </summary>
public sealed class NativeCommand<A>(uint id, Form<A> a,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a)
{
    public void Write(CommandStream to, A aValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
    }

    /// <summary>
    /// The value is read before the action starts, so if reading throws, the action is not called.
    /// </summary>
    public Receiver To(Action<A> receiver) =>
        new(this, from => receiver(a.Read(from)));
}

public sealed class NativeCommand<A, B>(uint id, Form<A> a, Form<B> b,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b)
{
    public void Write(CommandStream to, A aValue, B bValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
    }

    /// <summary>
    /// C# evaluates arguments from left to right, so a is read before b, as Write wrote them. The
    /// larger classes rely on this too.
    /// </summary>
    public Receiver To(Action<A, B> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from)));
}

public sealed class NativeCommand<A, B, C>(uint id, Form<A> a, Form<B> b, Form<C> c,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b, c)
{
    public void Write(CommandStream to, A aValue, B bValue, C cValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
        c.Write(to, cValue);
    }

    public Receiver To(Action<A, B, C> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from), c.Read(from)));
}

public sealed class NativeCommand<A, B, C, D>(uint id, Form<A> a, Form<B> b, Form<C> c, Form<D> d,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b, c, d)
{
    /// <summary>
    /// CREATE_NATIVE_TEXTURE, for example, writes 0x03000000 and then its four S32 values, with no
    /// count of values between them.
    /// </summary>
    public void Write(CommandStream to, A aValue, B bValue, C cValue, D dValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
        c.Write(to, cValue);
        d.Write(to, dValue);
    }

    public Receiver To(Action<A, B, C, D> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from), c.Read(from), d.Read(from)));
}

public sealed class NativeCommand<A, B, C, D, E>(uint id, Form<A> a, Form<B> b, Form<C> c, Form<D> d, Form<E> e,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b, c, d, e)
{
    /// <summary>
    /// The ID goes out first, so if a form throws midway, the stream keeps an incomplete command.
    /// </summary>
    public void Write(CommandStream to, A aValue, B bValue, C cValue, D dValue, E eValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
        c.Write(to, cValue);
        d.Write(to, dValue);
        e.Write(to, eValue);
    }

    public Receiver To(Action<A, B, C, D, E> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from), c.Read(from), d.Read(from), e.Read(from)));
}

public sealed class NativeCommand<A, B, C, D, E, F>(uint id, Form<A> a, Form<B> b, Form<C> c, Form<D> d, Form<E> e, Form<F> f,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b, c, d, e, f)
{
    public void Write(CommandStream to, A aValue, B bValue, C cValue, D dValue, E eValue, F fValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
        c.Write(to, cValue);
        d.Write(to, dValue);
        e.Write(to, eValue);
        f.Write(to, fValue);
    }

    public Receiver To(Action<A, B, C, D, E, F> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from), c.Read(from), d.Read(from), e.Read(from), f.Read(from)));
}

/// <summary>
/// A, B and the others must match the forms by position. Swapping two forms of the same type still
/// compiles, but changes the meaning of the stream.
/// </summary>
public sealed class NativeCommand<A, B, C, D, E, F, G>(uint id, Form<A> a, Form<B> b, Form<C> c, Form<D> d, Form<E> e, Form<F> f, Form<G> g,
    [CallerMemberName] string name = "") : NativeCommand(id, name, a, b, c, d, e, f, g)
{
    public void Write(CommandStream to, A aValue, B bValue, C cValue, D dValue, E eValue, F fValue, G gValue)
    {
        to.WriteU32(Id);
        a.Write(to, aValue);
        b.Write(to, bValue);
        c.Write(to, cValue);
        d.Write(to, dValue);
        e.Write(to, eValue);
        f.Write(to, fValue);
        g.Write(to, gValue);
    }

    /// <summary>
    /// Each form must consume just what it wrote, or the values after it are read from the wrong
    /// position.
    /// </summary>
    public Receiver To(Action<A, B, C, D, E, F, G> receiver) =>
        new(this, from => receiver(a.Read(from), b.Read(from), c.Read(from), d.Read(from), e.Read(from), f.Read(from), g.Read(from)));
}
