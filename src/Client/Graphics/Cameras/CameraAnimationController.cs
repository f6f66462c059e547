using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Plays camera rides. A ride is a motion of the bundle "cameraanimation" that moves the camera and changes its lens, around the point
/// that the game looks at. It starts where the camera stands and leads back there. The game core is always told when its ride has ended.
/// </summary>
public sealed class CameraAnimationController : Component, IUpdate
{
    /// <summary>What happens when the motion of a ride has ended. Default does what the motion itself says.</summary>
    public enum WrapMode { Default = 0, Loop = 2, PingPong = 4, ClampForever = 8 }

    /// <summary>Seconds in which the camera blends into a ride, and out of it at the end.</summary>
    const float Ease = 0.35f;

    sealed record Ride(string Name, MotionState Way, int NativeControlId, Quaternion Turn, WrapMode Wrap)
    {
        public bool IsEndless => Wrap != WrapMode.Default || Way.Loops;
    }

    Animator animationBody = null!;
    SceneObject root = null!;
    Ride? ride;
    float time;

    /// <summary>Where the game has placed the rig, and where the ride has put it instead; null while the rig is where the game wants it.</summary>
    (Place Game, Place Ride)? moved;

    public bool IsPlaying => ride != null;
    public bool IsPlayingClip(string fileName) => ride?.Name == fileName;

    /// <param name="camera">The object that a ride moves.</param>
    /// <param name="rig">The object that carries the camera. The game puts it where the camera should stand, and a ride puts it at the point that the
    /// game looks at.</param>
    public void Attach(SceneObject camera, SceneObject rig)
    {
        animationBody = camera.GetOrAdd<Animator>();
        root = rig;
        animationBody.ByHand = true;
    }

    /// <param name="euler">The angles, in degrees, by which the whole ride is turned in the world.</param>
    public void Play(uint gfxSymbol, int nativeControlId, Vector3 euler, WrapMode wrapMode) =>
        PlayFromFileName(GraphicsSystem.Instance.GetCameraAnimationParameterFromNativeDatabase(gfxSymbol).stFileName, nativeControlId, euler, wrapMode);

    /// <summary>Starts a ride, and ends a running one first. If there is no ride of this name, the game core is told at once that it has ended.</summary>
    public void PlayFromFileName(string fileName, int nativeControlId, Vector3 euler, WrapMode wrapMode)
    {
        End();
        if (Bundles.Find<MotionSet>($"cameraanimation/{fileName}") is not { } motions)
        {
            Log.WarnOnce($"There is no camera ride \"{fileName}\".");
            Tell(nativeControlId);
            return;
        }
        ride = new(fileName, motions.States[0], nativeControlId, Turn.Degrees(euler), wrapMode);
        time = 0;
        animationBody.Weight = 0;
        animationBody.Motions = motions;
        animationBody.Play(ride.Way.Name);
    }

    /// <summary>Ends the ride at once, without leading the camera back slowly.</summary>
    public void Stop() => End();

    public void Update()
    {
        if (ride == null) return;
        time += Clock.Delta;
        if (!ride.IsEndless && time >= ride.Way.Length) End();
    }

    /// <summary>Undoes what the ride did to the rig, so that the game can place it as if there were no ride.</summary>
    public void TakeBack()
    {
        if (moved is var (game, shown) && root.Place == shown) root.Place = game;
        moved = null;
    }

    /// <summary>Moves the rig to where the ride wants it. Called each frame, right after the game has placed it.</summary>
    public void CheckMainCameraAnimationOverwrite(Vector3 at)
    {
        if (ride == null) return;
        var game = root.Place;
        float share = Share();
        var whole = ShowCamera(1);
        var position = at + Vector3.Transform(whole.Position, ride.Turn);
        var rotation = ride.Turn * whole.Rotation;
        position = Vector3.Lerp(game.Position, position, share);
        rotation = Quaternion.Slerp(game.Rotation, rotation, share);
        // The camera has a place of its own on the rig. Subtract it, so that the camera itself ends up at the calculated position.
        var camera = ShowCamera(share);
        rotation *= Quaternion.Inverse(camera.Rotation);
        root.Place = game with { Position = position - Vector3.Transform(camera.Position, rotation), Rotation = rotation };
        moved = (game, root.Place);
    }

    /// <summary>
    /// Applies the ride to the camera and its lens, and returns the camera's place on the rig. The share goes from 0 for not at all to 1 for fully.
    /// </summary>
    Place ShowCamera(float share)
    {
        animationBody.Weight = share;
        animationBody.NormalizedTime = Moment() / ride!.Way.Length;
        return animationBody.Object.Place;
    }

    protected override void OnDisable() => End();

    void End()
    {
        if (ride is not { } over) return;
        ride = null;
        TakeBack();
        // A weight of 0 resets the camera and its lens to how they were before the ride.
        animationBody.Weight = 0;
        animationBody.NormalizedTime = 0;
        Tell(over.NativeControlId);
    }

    static void Tell(int nativeControlId)
    {
        if (nativeControlId != 0) ToNativeController.Current?.MakeCommand_FinishedCameraAnimation(nativeControlId);
    }

    /// <summary>
    /// Returns how far the ride decides where the camera is, from 0 to 1. It rises slowly
    /// at the start, and falls again before the end of rides that end by themselves.
    /// </summary>
    float Share()
    {
        float ease = MathF.Min(Ease, ride!.Way.Length / 3), left = ride.IsEndless ? ease : ride.Way.Length - time;
        return Engine.Ease.InOutSine.At(Math.Clamp(MathF.Min(time, left) / ease, 0, 1));
    }

    /// <summary>Returns the second of the motion that is shown now.</summary>
    float Moment()
    {
        float length = ride!.Way.Length, round = time % (2 * length);
        return ride.Wrap switch
        {
            WrapMode.PingPong => round < length ? round : 2 * length - round,
            WrapMode.ClampForever => MathF.Min(time, length),
            _ => time % length,
        };
    }
}
