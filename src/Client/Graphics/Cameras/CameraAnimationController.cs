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
    const float BlendSeconds = 0.35f;

    sealed record Ride(string Name, MotionState Motion, int NativeControlId, Quaternion Rotation, WrapMode Wrap)
    {
        public bool IsEndless => Wrap != WrapMode.Default || Motion.Loops;
    }

    Animator animationBody = null!;
    SceneObject root = null!;
    Ride? ride;
    float time;

    /// <summary>Where the game has placed the camera's rig, and where the ride has put it instead; null while the rig is where the game wants it.</summary>
    (Transform ByGame, Transform ByRide)? rigPlaces;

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

    /// <summary>Starts a ride, and ends a running one first. If there is no ride of this name, the game core is told at once that the ride has ended.</summary>
    public void PlayFromFileName(string fileName, int nativeControlId, Vector3 euler, WrapMode wrapMode)
    {
        End();
        if (Bundles.Find<MotionSet>($"cameraanimation/{fileName}") is not { } motions)
        {
            Log.WarnOnce($"There is no camera ride \"{fileName}\".");
            TellEnd(nativeControlId);
            return;
        }
        ride = new(fileName, motions.States[0], nativeControlId, Turn.Degrees(euler), wrapMode);
        time = 0;
        animationBody.Weight = 0;
        animationBody.Motions = motions;
        animationBody.Play(ride.Motion.Name);
    }

    /// <summary>Ends the ride at once, without leading the camera back slowly.</summary>
    public void Stop() => End();

    public void Update()
    {
        if (ride == null) return;
        time += Clock.Delta;
        if (!ride.IsEndless && time >= ride.Motion.Length) End();
    }

    /// <summary>Moves the camera's rig back to where the game had placed it, so that the game can place it again as if there were no ride.</summary>
    public void TakeBack()
    {
        if (rigPlaces is var (byGame, byRide) && root.LocalTransform == byRide) root.LocalTransform = byGame;
        rigPlaces = null;
    }

    /// <summary>Moves the camera's rig to where the ride wants it. Called in each frame, right after the game has placed the rig.</summary>
    /// <param name="at">The point that the game looks at.</param>
    public void CheckMainCameraAnimationOverwrite(Vector3 at)
    {
        if (ride == null) return;
        var byGame = root.LocalTransform;
        float weight = BlendWeight();
        var byRide = MoveCamera(1);
        var position = at + Vector3.Transform(byRide.Position, ride.Rotation);
        var rotation = ride.Rotation * byRide.Rotation;
        position = Vector3.Lerp(byGame.Position, position, weight);
        rotation = Quaternion.Slerp(byGame.Rotation, rotation, weight);
        // The ride also moves the camera on its rig. Subtract that, so that the camera itself ends up at the calculated position.
        var camera = MoveCamera(weight);
        rotation *= Quaternion.Inverse(camera.Rotation);
        root.LocalTransform = byGame with { Position = position - Vector3.Transform(camera.Position, rotation), Rotation = rotation };
        rigPlaces = (byGame, root.LocalTransform);
    }

    /// <summary>
    /// Applies the ride to the camera and its lens, and returns the camera's place on the rig. The weight goes from 0 for not at all to 1 for fully.
    /// </summary>
    Transform MoveCamera(float weight)
    {
        animationBody.Weight = weight;
        animationBody.NormalizedTime = SecondShown() / ride!.Motion.Length;
        return animationBody.Object.LocalTransform;
    }

    protected override void OnDisable() => End();

    void End()
    {
        if (ride is not { } ended) return;
        ride = null;
        TakeBack();
        // A weight of 0 resets the camera and its lens to how they were before the ride.
        animationBody.Weight = 0;
        animationBody.NormalizedTime = 0;
        TellEnd(ended.NativeControlId);
    }

    static void TellEnd(int nativeControlId)
    {
        if (nativeControlId != 0) ToNativeController.Current?.MakeCommand_FinishedCameraAnimation(nativeControlId);
    }

    /// <summary>
    /// Returns how far the ride decides where the camera is, from 0 to 1. It rises slowly
    /// at the start, and falls again before the end of rides that end by themselves.
    /// </summary>
    float BlendWeight()
    {
        float length = ride!.Motion.Length;
        float blendTime = MathF.Min(BlendSeconds, length / 3);
        float timeLeft = ride.IsEndless ? blendTime : length - time;
        return Ease.InOutSine.At(Math.Clamp(MathF.Min(time, timeLeft) / blendTime, 0, 1));
    }

    /// <summary>Returns which second of the motion is shown now.</summary>
    float SecondShown()
    {
        float length = ride!.Motion.Length;
        float thereAndBack = time % (2 * length);
        return ride.Wrap switch
        {
            WrapMode.PingPong => thereAndBack < length ? thereAndBack : 2 * length - thereAndBack,
            WrapMode.ClampForever => MathF.Min(time, length),
            _ => time % length,
        };
    }
}
