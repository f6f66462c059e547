using System.Numerics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Plays camera rides: clips of the client that move the camera around a place.</summary>
sealed class Rides(CommandQueue commands, Replies replies)
{
    /// <summary>How many seconds to wait at most for the end of a camera movement.</summary>
    const float Limit = 4;

    int lastId;

    /// <summary>The place that the camera looks at while it moves along a path; null if it looks at the party.</summary>
    public Vector3? Target { get; private set; }

    /// <summary>Moves the camera along a path. Returns a pause that lasts until the movement ends.</summary>
    /// <param name="target">The place at which the camera looks; null for the party.</param>
    public Pause Begin(string ride, Vector3? target = null)
    {
        Target = target;
        // Give each movement of the camera its own id, so that the end of an old one is not taken for the end of this one.
        lastId++;
        var untilOver = replies.Await(ToNativeCommand.CAMERA__FINISHED_ANIMATION, lastId, Limit);
        uint animationHash = Crc32.Of(ride);
        // Get the angles by which the whole path of the camera is rotated. Paths without such data are not rotated.
        var rotationOfPath = Core.Rides.GetValueOrDefault(animationHash)?.Turn ?? default;
        const bool Loops = false, HoldsAtEnd = false, PlaysBackAndForth = false;
        CAMERA__PLAY_ANIMATION.Write(commands.Next(), lastId, animationHash, rotationOfPath, Loops, HoldsAtEnd, PlaysBackAndForth);
        return untilOver;
    }

    /// <summary>Lets the camera look at the party again.</summary>
    public void LookAtParty() => Target = null;

    public void Stop()
    {
        LookAtParty();
        if (lastId > 0) CAMERA__STOP_ANIMATION.Write(commands.Next());
    }
}
