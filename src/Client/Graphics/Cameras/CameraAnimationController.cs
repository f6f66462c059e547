using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>Plays camera animations, which move the camera around the point that the game looks at.</summary>
public sealed class CameraAnimationController : Component, IUpdate
{
    /// <summary>What happens at the end of an animation. Default uses the setting of the animation itself.</summary>
    public enum WrapMode { Default = 0, Loop = 2, PingPong = 4, ClampForever = 8 }

    /// <summary>How many seconds the camera takes to blend from its normal position into an animation, and back at the end.</summary>
    const float BlendSeconds = 0.35f;

    sealed record CameraAnimation(string Name, MotionState Motion, int NativeControlId, Quaternion Rotation, WrapMode Wrap)
    {
        public bool IsEndless => Wrap != WrapMode.Default || Motion.Loops;
    }

    Animator animationBody = null!;
    SceneObject rig = null!;
    CameraAnimation? current;
    float time;

    /// <summary>The transforms of the camera's rig, as the game set it, and as the animation changed it; null without a change.</summary>
    (Transform ByGame, Transform ByAnimation)? rigTransforms;

    public bool IsPlaying => current != null;
    public bool IsPlayingClip(string fileName) => current?.Name == fileName;

    /// <param name="camera">The camera, which animations move relative to the rig.</param>
    /// <param name="rig">The parent object of the camera. The game moves the camera by moving the rig.</param>
    public void Attach(SceneObject camera, SceneObject rig)
    {
        animationBody = camera.GetOrAdd<Animator>();
        this.rig = rig;
        animationBody.ByHand = true;
    }

    /// <param name="euler">The angles, in degrees, by which the whole path of the camera is rotated in the world.</param>
    public void Play(uint gfxSymbol, int nativeControlId, Vector3 euler, WrapMode wrapMode) =>
        PlayFromFileName(GraphicsSystem.Instance.GetCameraAnimationParameterFromNativeDatabase(gfxSymbol).stFileName, nativeControlId, euler, wrapMode);

    /// <summary>Starts an animation, and ends the one that is running.</summary>
    public void PlayFromFileName(string fileName, int nativeControlId, Vector3 euler, WrapMode wrapMode)
    {
        End();
        if (Bundles.Find<MotionSet>($"cameraanimation/{fileName}") is not { } motions)
        {
            Log.WarnOnce($"There is no camera animation \"{fileName}\".");
            // Tell the game core at once that the missing animation has ended, because the core may be waiting for its end.
            TellEnd(nativeControlId);
            return;
        }
        current = new(fileName, motions.States[0], nativeControlId, Turn.Degrees(euler), wrapMode);
        time = 0;
        // The weight is the influence of the animation on the camera. It rises from 0, so that the camera does not jump.
        animationBody.Weight = 0;
        animationBody.Motions = motions;
        animationBody.Play(current.Motion.Name);
    }

    /// <summary>Ends the animation at once, without blending back.</summary>
    public void Stop() => End();

    public void Update()
    {
        if (current == null) return;
        time += Clock.Delta;
        if (!current.IsEndless && time >= current.Motion.Length) End();
    }

    /// <summary>Restores the camera's rig as the game had set it, so that the game does not notice the animation.</summary>
    public void RestoreRig()
    {
        // Undo the change by the animation, unless the game has moved the rig since then.
        if (rigTransforms is var (byGame, byAnimation) && rig.LocalTransform == byAnimation) rig.LocalTransform = byGame;
        rigTransforms = null;
    }

    /// <summary>Moves the camera's rig as the animation requires. Called in each frame, after the game has moved the rig.</summary>
    /// <param name="at">The point that the game looks at.</param>
    public void CheckMainCameraAnimationOverwrite(Vector3 at)
    {
        if (IsPlaying) BlendAnimationIntoCamera(lookedAt: at);
    }

    void BlendAnimationIntoCamera(Vector3 lookedAt)
    {
        var rigByGame = rig.LocalTransform;
        float weight = GetBlendWeight();
        var animatedCamera = FindAnimatedCamera(lookedAt);
        // Without an animation, the camera is where its rig is. So blend from the rig's position and rotation to those of the animated camera.
        var cameraPosition = Vector3.Lerp(rigByGame.Position, animatedCamera.Position, weight);
        var cameraRotation = Quaternion.Slerp(rigByGame.Rotation, animatedCamera.Rotation, weight);
        // Move the camera within its rig, as the animation says. Then move the rig, so that the camera ends up at the blended position.
        MoveCameraInRig(weight);
        rig.LocalTransform = FindRigTransform(rigByGame, cameraPosition, cameraRotation);
        // Remember both transforms, so that RestoreRig can undo this change in the next frame.
        rigTransforms = (rigByGame, rig.LocalTransform);
    }

    /// <summary>Returns the position and rotation that the camera has in the animation, without any blending.</summary>
    /// <param name="lookedAt">The point that the game looks at. The animation moves the camera around it.</param>
    (Vector3 Position, Quaternion Rotation) FindAnimatedCamera(Vector3 lookedAt)
    {
        MoveCameraInRig(weight: 1);
        var pose = animationBody.Object.LocalTransform;
        return (lookedAt + Vector3.Transform(pose.Position, current!.Rotation), current.Rotation * pose.Rotation);
    }

    /// <summary>Returns where the rig must stand, so that the camera in it is at the given position and has the given rotation.</summary>
    Transform FindRigTransform(Transform rigByGame, Vector3 cameraPosition, Quaternion cameraRotation)
    {
        var cameraInRig = animationBody.Object.LocalTransform;
        var rigRotation = cameraRotation * Quaternion.Inverse(cameraInRig.Rotation);
        var rigPosition = cameraPosition - Vector3.Transform(cameraInRig.Position, rigRotation);
        return rigByGame with { Position = rigPosition, Rotation = rigRotation };
    }

    /// <summary>Gives the camera its current pose in the animation, relative to the rig.</summary>
    /// <param name="weight">The influence of the animation, from 0 to 1.</param>
    void MoveCameraInRig(float weight)
    {
        animationBody.Weight = weight;
        animationBody.NormalizedTime = GetMotionTime() / current!.Motion.Length;
    }

    protected override void OnDisable() => End();

    void End()
    {
        if (current is not { } ended) return;
        current = null;
        RestoreRig();
        // A weight of 0 resets the camera and its field of view to their state before the animation.
        animationBody.Weight = 0;
        animationBody.NormalizedTime = 0;
        TellEnd(ended.NativeControlId);
    }

    static void TellEnd(int nativeControlId)
    {
        if (nativeControlId != 0) ToNativeController.Current?.MakeCommand_FinishedCameraAnimation(nativeControlId);
    }

    /// <summary>Returns the influence of the animation on the camera's position, from 0 to 1.</summary>
    float GetBlendWeight()
    {
        float length = current!.Motion.Length;
        float blendTime = MathF.Min(BlendSeconds, length / 3);
        float timeLeft = current.IsEndless ? blendTime : length - time;
        return Ease.InOutSine.At(Math.Clamp(MathF.Min(time, timeLeft) / blendTime, 0, 1));
    }

    /// <summary>Returns the current position in the animation, in seconds from its start.</summary>
    float GetMotionTime()
    {
        float length = current!.Motion.Length;
        float thereAndBack = time % (2 * length);
        return current.Wrap switch
        {
            WrapMode.PingPong => thereAndBack < length ? thereAndBack : 2 * length - thereAndBack,
            WrapMode.ClampForever => MathF.Min(time, length),
            _ => time % length,
        };
    }
}
