namespace Quorlane.Client.Script.Api;

/// <summary>What a script waits for in place of a command that does nothing yet.</summary>
[Pending]
static class ToCome
{
    public static async Routine Nothing() => await Wait.NextFrame;
}
