using System.Numerics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Lets the camera ride around what it looks at, as the client's clips have it.</summary>
sealed class Rides(CommandQueue commands, Replies replies)
{
    /// <summary>Seconds that a ride may take.</summary>
    const float Limit = 4;

    int last;

    /// <summary>Whom the camera looks at instead of the party.</summary>
    public Vector3? Target { get; private set; }

    /// <param name="target">None for the party.</param>
    /// <returns>Lasts until the camera is back.</returns>
    public Pause Begin(string ride, Vector3? target = null)
    {
        Target = target;
        // Each has its own number, so that nobody takes the end of one for that of the next.
        var over = replies.Await(ToNativeCommand.CAMERA__FINISHED_ANIMATION, ++last, Limit);
        CAMERA__PLAY_ANIMATION.Write(commands.Next(), last, Crc32.Of(ride), Core.Rides.GetValueOrDefault(Crc32.Of(ride))?.Turn ?? default, false, false, false);
        return over;
    }

    /// <summary>The party is what counts again.</summary>
    public void Return() => Target = null;

    public void Stop()
    {
        Return();
        if (last > 0) CAMERA__STOP_ANIMATION.Write(commands.Next());
    }
}
