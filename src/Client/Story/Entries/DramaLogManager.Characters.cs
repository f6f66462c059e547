namespace Quorlane.Client.Story;

// This part of the class shows the moods of speaking characters, and the sparks and ash in the air.
public sealed partial class DramaLogManager
{
    public enum FaceEffectType { ANGRY, SURPRISE, SAD, FINE, MAX }
    public enum SparksType { Off, Fire, Ash, Both }

    static readonly string[] faceAnimatorTemplate = ["Anime_Drama_Face_Vigor", "Anime_Drama_Face_Jump", "Anime_Drama_Face_Tremble", "Anime_Drama_Face_Exhilarated"];

    internal SparksType currentSparksType { get; set; }
    internal float currentSparkSpeed { get; set; } = 1;
    /// <summary>The animator that moves a figure to show its mood; null if no mood is shown.</summary>
    Animator? moodAnimator;

    public bool IsFaceEffectBusy => moodAnimator.IsAlive();

    public void StartFaceEffect(FaceEffectType type, SceneObject? target) => Run(FaceEffectCoroutine(type, target));

    /// <summary>Moves a figure to show its mood, and waits until the movement is over.</summary>
    public async Routine FaceEffectCoroutine(FaceEffectType type, SceneObject? target)
    {
        if (!target.IsAlive() || type >= FaceEffectType.MAX) return;
        EndMood();
        var animator = target.Add<Animator>();
        moodAnimator = animator;
        animator.Motions = Bundles.Find<MotionSet>("drama/" + faceAnimatorTemplate[(int)type]);
        animator.Restart();
        while (animator.IsAlive() && animator.NormalizedTime < 1) await Wait.NextFrame;
        bool hasNewMoodBegun = moodAnimator != animator;
        if (!hasNewMoodBegun) EndMood();
    }

    /// <summary>Ends the movement for a mood, and puts the figure back into its normal position.</summary>
    void EndMood()
    {
        if (moodAnimator.IsAlive())
        {
            // At the end of the animation, the figure is in its normal position.
            moodAnimator.NormalizedTime = 1;
            moodAnimator.Remove();
        }
        moodAnimator = null;
    }

    public void SetSparks(SparksType type, float speed)
    {
        currentSparksType = type;
        currentSparkSpeed = speed;
        ShowParticles(FireParticle, type is SparksType.Fire or SparksType.Both);
        ShowParticles(AshParticle, type is SparksType.Ash or SparksType.Both);

        void ShowParticles(SceneObject effect, bool isShown)
        {
            effect.Active = isShown;
            foreach (var particles in effect.GetBelow<Particles>()) particles.Pace = speed;
        }
    }
}
