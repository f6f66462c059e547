using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Takes the camera on a ride: a motion of the bundle "cameraanimation" moves the camera and its lens around the point that the game looks at. The ride
/// sets off from where the camera is and comes back there, and whoever asked for it always hears of its end.
/// </summary>
public sealed class CameraAnimationController : Component, IUpdate
{
    /// <summary>What happens at a ride's end. By default it does what it is made for.</summary>
    public enum WrapMode { Default = 0, Loop = 2, PingPong = 4, ClampForever = 8 }

    /// <summary>Seconds to set off, and to come back.</summary>
    const float Ease = 0.35f;

    sealed record Ride(string Name, MotionState Way, int NativeControlId, Quaternion Turn, WrapMode Wrap)
    {
        public bool IsEndless => Wrap != WrapMode.Default || Way.Loops;
    }

    Animator animationBody = null!;
    SceneObject root = null!;
    Ride? ride;
    float time;

    /// <summary>Where the game has the camera, and where the ride has put it instead.</summary>
    (Place Game, Place Ride)? moved;

    public bool IsPlaying => ride != null;
    public bool IsPlayingClip(string fileName) => ride?.Name == fileName;

    /// <param name="camera">What a ride moves.</param>
    /// <param name="rig">What stands where the camera is, and during a ride at the point that the game looks at.</param>
    public void Attach(SceneObject camera, SceneObject rig)
    {
        animationBody = camera.GetOrAdd<Animator>();
        root = rig;
        animationBody.ByHand = true;
    }

    /// <param name="euler">The way that the ride's own z axis points, in degrees.</param>
    public void Play(uint gfxSymbol, int nativeControlId, Vector3 euler, WrapMode wrapMode) =>
        PlayFromFileName(GraphicsSystem.Instance.GetCameraAnimationParameterFromNativeDatabase(gfxSymbol).stFileName, nativeControlId, euler, wrapMode);

    /// <summary>A ride that is on ends first, and one that does not exist ends at once.</summary>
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

    /// <summary>Comes back at once.</summary>
    public void Stop() => End();

    public void Update()
    {
        if (ride == null) return;
        time += Clock.Delta;
        if (!ride.IsEndless && time >= ride.Way.Length) End();
    }

    /// <summary>Lets the game place the camera as if there were no ride.</summary>
    public void TakeBack()
    {
        if (moved is var (game, shown) && root.Place == shown) root.Place = game;
        moved = null;
    }

    /// <summary>Puts the rig where the ride is, as soon as the game has placed it.</summary>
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
        // The rig stands so that the camera on it comes to the place between the game's and the ride's.
        var camera = ShowCamera(share);
        rotation *= Quaternion.Inverse(camera.Rotation);
        root.Place = game with { Position = position - Vector3.Transform(camera.Position, rotation), Rotation = rotation };
        moved = (game, root.Place);
    }

    /// <summary>Moves the camera and its lens by a share of the ride.</summary>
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
        // At no share of the way everything is as it was before.
        animationBody.Weight = 0;
        animationBody.NormalizedTime = 0;
        Tell(over.NativeControlId);
    }

    static void Tell(int nativeControlId)
    {
        if (nativeControlId != 0) ToNativeController.Current?.MakeCommand_FinishedCameraAnimation(nativeControlId);
    }

    /// <summary>How much of the picture is the ride's: it takes over softly, and gives back what will come to an end.</summary>
    float Share()
    {
        float ease = MathF.Min(Ease, ride!.Way.Length / 3), left = ride.IsEndless ? ease : ride.Way.Length - time;
        return Engine.Ease.InOutSine.At(Math.Clamp(MathF.Min(time, left) / ease, 0, 1));
    }

    /// <summary>The moment of the ride that shows now.</summary>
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
