/*
 * Lets events hand their handlers one typed, read-only value.
 */
namespace Quorlane.Client.Framework;

public delegate void NotifyEventHandler<T>(object sender, NotifyEventArgs<T> args);

public sealed class NotifyEventArgs<T>(T notice) : EventArgs
{
    public T Notice => notice;
}
