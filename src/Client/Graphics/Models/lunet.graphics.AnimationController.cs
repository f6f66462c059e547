using System.Text;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;

namespace Quorlane.Client.lunet.graphics;

/// <summary>Plays the animations of a model. Each part of the body has its own, and the game core is told their state once a frame.</summary>
public sealed class AnimationController(ClipPlayer player)
{
    const string WaitMotion = "wait00", WalkMotion = "walk", WalkState = "bd_walk";
    /// <summary>The probability, in percent, that the figure leans to the left in a cycle of walking or waiting; the same for the right.</summary>
    const int ShakePercent = 15;

    readonly Dictionary<string, BodyPart> parts = [];
    /// <summary>The names of the parts of the body, in the order in which they were first used.</summary>
    readonly List<string> partNames = [];
    readonly List<Bundle> bundles = [];

    /// <summary>The frame rate for which animations in <see cref="FixedTimeMode"/> are calculated. With 0, FixedTimeMode is off for all models.</summary>
    public static float FIXED_MODE_FRAME_RATE { get; set; } = 30;

    /// <summary>Called just before an animation starts, with the part of the body and the name of the animation.</summary>
    public Action<string, string>? PlayBefore { get; set; }

    /// <summary>The speed factor for all animations; 1 is normal. The speed of walking is also multiplied by WalkScale.</summary>
    public float MotionScale { get; set; } = 1;
    public float WalkScale { get; set; } = 1;

    /// <summary>Whether the figure sometimes leans to one side while it walks or waits.</summary>
    public bool WaitWalkShake { get; set; }

    /// <summary>Whether animations advance by the same time in each frame, however long the frame took.</summary>
    public bool FixedTimeMode { get => field && FIXED_MODE_FRAME_RATE != 0; set; }

    public IReadOnlyList<string> Parts => partNames;

    /// <summary>Makes the animations of a bundle available. Their names consist of a part of the body and a movement, such as "bd_walk".</summary>
    public void Add(Bundle movements) => bundles.Add(movements);

    public bool IsExist(string part, string key) => FindState($"{part}_{key}") != null;

    /// <param name="pureKey">The name of the animation without the suffix of its variant. For "walk_swd", the variant with a sword, it is "walk".</param>
    public void SetCurrent(string part, string key, string pureKey, float fBlendSec, bool bLoop)
    {
        var bodyPart = Find(part);
        // An animation can have variants. For example, "walk_swd" is the variant of "walk" for a figure with a sword.
        string nameWithoutVariant = pureKey;
        // The figure leans to one side in some cycles of walking and waiting, if WaitWalkShake allows this.
        bool isWalkOrWait = nameWithoutVariant is WalkMotion or WaitMotion;
        bool canLean = WaitWalkShake && isWalkOrWait;
        if (canLean) SetCycleWithRandomLean(bodyPart, key, nameWithoutVariant, fBlendSec);
        else bodyPart.Set(new(key, nameWithoutVariant, fBlendSec, bLoop));
    }

    public void SetNext(string part, string key, string pureKey, float fBlendSec, bool bLoop)
    {
        var bodyPart = Find(part);
        bodyPart.Next = new(key, NameWithoutVariant: pureKey, fBlendSec, bLoop);
        // Stop looping the current animation after this cycle. Otherwise the next one would never start.
        if (bodyPart.Current != null) bodyPart.Current = bodyPart.Current with { Loops = false };
    }

    public void ClearCurrent(string part) => Find(part).Current = null;
    public void ClearNext(string part) => Find(part).Next = null;
    public void PlayCurrent(string part) => Start(Find(part));

    public void Play(string part, string key, float fBlendSec, bool bLoop)
    {
        Find(part).Set(new(key, key, fBlendSec, bLoop));
        PlayCurrent(part);
    }

    /// <summary>Returns the name of the variant of an animation, such as "walk_swd" for the animation "walk" of a figure with a sword.</summary>
    public delegate string VariantChooser(string bodyPart, string nameWithoutVariant);

    /// <summary>Restarts all animations in another variant, such as the one for figures with a sword.</summary>
    public void ChangeVariants(VariantChooser chooseVariant)
    {
        foreach (var part in parts.Values)
        {
            if (part.Next is { } next) part.Next = InNewVariant(next, part);
            if (part.Current is not { } current) continue;
            part.ReplaceCurrent(InNewVariant(current, part));
            Start(part);
        }

        // The key is the name with the variant, such as "walk_swd".
        Motion InNewVariant(Motion motion, BodyPart part) => motion with { Key = chooseVariant(part.Name, motion.NameWithoutVariant) };
    }

    public void ForceAllCurrentPlay()
    {
        player.StopAll();
        foreach (string part in partNames)
            if (Find(part).Current is { } motion) Play(part, motion.Key, 0, motion.Loops);
    }

    public void StopAnimation(string part)
    {
        if (StateOf(Find(part)) is { } state) player.Stop(state.Name);
    }

    public void ChangeSpeedAnimation(string part, float fSpeed)
    {
        var bodyPart = Find(part);
        bodyPart.Speed = fSpeed;
        ApplySpeed(bodyPart);
    }

    public bool IsPause(string part) => Find(part).Speed == 0;

    /// <summary>Returns whether an animation is playing, in any variant. False after its end, even though its last frame stays visible.</summary>
    public bool IsPlayAnimation(string part, string key) =>
        parts.GetValueOrDefault(part) is { HasEnded: false, Current.NameWithoutVariant: var now } && now == key;

    /// <summary>Jumps to a point of the animation, from 0 to 1, and pauses there. A negative value stands for the end.</summary>
    public void SetAutoPause(string part, float fNormalizeTime)
    {
        var bodyPart = Find(part);
        bodyPart.PausesAt = fNormalizeTime;
        if (StateOf(bodyPart) is not { } state) return;
        // Show the pose of the pause without playing the animation up to it: jump to the end, and the next update goes back to the pause.
        // A negative value means that there is no pause. The animation then stays at its end.
        const float End = 1;
        state.NormalizedTime = End;
        // Let the animation run again if an earlier pause has stopped it.
        state.Speed = 1;
    }

    public void SetNormalizeTime(string part, float fNormalizeTime)
    {
        if (StateOf(Find(part)) is { } state) state.NormalizedTime = fNormalizeTime;
    }

    public void UpdateAnimation(int nativeControlId)
    {
        foreach (string name in partNames)
        {
            var bodyPart = Find(name);
            Update(bodyPart);
            bool belongsToGameCore = nativeControlId != Frame.NATIVE_CONTROL_ID_NONE;
            if (belongsToGameCore) SendStateToGameCore(nativeControlId, bodyPart);
        }
    }

    BodyPart Find(string name)
    {
        if (!parts.TryGetValue(name, out var found))
        {
            found = new(name);
            parts[name] = found;
            partNames.Add(name);
        }
        return found;
    }

    ClipState? StateOf(BodyPart part) => part.Current == null ? null : FindState(part.StateName);

    /// <summary>Returns the state of an animation such as "bd_walk"; null if no bundle has it.</summary>
    ClipState? FindState(string name)
    {
        if (player.Find(name) is { } known) return known;
        foreach (var bundle in bundles)
            if (bundle.Find<ClipFile>(name) is { } clip) return player.AddClip(clip);
        return null;
    }

    /// <summary>Sets the animation for one cycle of walking or waiting, in which the figure sometimes leans to one side.</summary>
    void SetCycleWithRandomLean(BodyPart part, string key, string nameWithoutVariant, float blend)
    {
        int chance = Fate.Dice().Next(100);
        string side = chance switch { < ShakePercent => "_left", < 2 * ShakePercent => "_right", _ => "" };
        string leaningKey = side == "" ? key : key.Replace(nameWithoutVariant, nameWithoutVariant + side);
        part.Set(new(IsExist(part.Name, leaningKey) ? leaningKey : key, nameWithoutVariant, blend, Loops: false));
        part.Next = new(key, nameWithoutVariant, blend, Loops: false);
    }

    void Start(BodyPart part)
    {
        if (part.Current is not { } motion) return;
        PlayBefore?.Invoke(part.Name, motion.NameWithoutVariant);
        if (FindState(part.StateName) is not { } state)
        {
            Log.WarnOnce($"\"{player.Object.Name}\" cannot play \"{part.StateName}\".");
            return;
        }
        state.Wrap = motion.Loops ? ClipWrap.Loop : ClipWrap.Hold;
        player.Play(state.Name, motion.Blend);
        state.NormalizedTime = part.StartsAt;
        ApplySpeed(part);
    }

    void ApplySpeed(BodyPart part)
    {
        if (StateOf(part) is not { } state) return;
        float speed = part.Speed * MotionScale * (part.StateName == WalkState ? WalkScale : 1);
        part.SecondsPerFrame = FixedTimeMode ? speed / FIXED_MODE_FRAME_RATE : 0;
        state.Speed = FixedTimeMode ? 0 : speed;
    }

    void Update(BodyPart part)
    {
        if (part.Current is not { } motion) return;
        var state = player.Find(part.StateName);
        if (state != null) Advance(state, part);
        bool isPlaying = state is { IsPlaying: true };
        bool isAtEnd = !isPlaying || state!.NormalizedTime >= part.EndsAt;
        part.HasEnded = isAtEnd && !motion.Loops;
        if (!part.HasEnded || part.Next is not { } next) return;
        // The figure leans to one side in some cycles of walking and waiting, if WaitWalkShake allows this.
        bool isWalkOrWait = next.NameWithoutVariant is WalkMotion or WaitMotion;
        bool canLean = WaitWalkShake && isWalkOrWait;
        if (canLean) SetCycleWithRandomLean(part, next.Key, next.NameWithoutVariant, next.Blend);
        else part.Set(next);
        Start(part);
    }

    /// <summary>Advances an animation by one frame, but not past the point where it has to pause.</summary>
    static void Advance(ClipState state, BodyPart part)
    {
        state.Time += part.SecondsPerFrame;
        bool mustPause = part.PausesAt >= 0 && state.NormalizedTime > part.PausesAt;
        if (!mustPause) return;
        state.NormalizedTime = part.PausesAt;
        state.Speed = 0;
        part.SecondsPerFrame = 0;
    }

    /// <summary>Tells the game core which animations of a body part are playing and waiting, and whether the current one has ended.</summary>
    static void SendStateToGameCore(int nativeControlId, BodyPart part)
    {
        var stream = GraphicsSystem.Instance.GetTemporaryDataExchangeByteMemoryStream();
        stream.Open(GraphicsSystem.DataExchangeShareBuffer);
        stream.WriteString(part.Name, Encoding.ASCII);
        stream.WriteString(part.Current?.NameWithoutVariant ?? "", Encoding.ASCII);
        stream.WriteString(part.Next?.NameWithoutVariant ?? "", Encoding.ASCII);
        stream.WriteBool(part.Current is { Loops: true });
        stream.WriteBool(part.HasEnded);
        stream.Close();
        Bind.LunetGraphics_CallbackUpdateAnimation(nativeControlId, GraphicsSystem.DataExchangeShareBuffer, stream.Position);
    }

    /// <param name="NameWithoutVariant">The name without the suffix of a variant. This is the name that the game core knows.</param>
    sealed record Motion(string Key, string NameWithoutVariant, float Blend, bool Loops);

    sealed class BodyPart(string name)
    {
        public string Name => name;
        public string StateName { get; private set; } = "";
        public Motion? Current, Next;
        public float Speed = 1;
        /// <summary>How many seconds the animation advances in each frame; 0 if it advances by the real time.</summary>
        public float SecondsPerFrame;
        /// <summary>The point at which the animation stops and stays, from 0 for its start to 1 for its end; negative for no such point.</summary>
        public float PausesAt = -1;
        /// <summary>The point at which the animation starts, from 0 for its start to 1 for its end.</summary>
        public float StartsAt;
        /// <summary>The point at which the animation counts as ended, from 0 to 1.</summary>
        public float EndsAt = 1;
        public bool HasEnded;

        /// <summary>Sets the current animation, and removes the next one.</summary>
        public void Set(Motion motion)
        {
            Next = null;
            ReplaceCurrent(motion);
        }

        /// <summary>Sets the current animation, and keeps the next one.</summary>
        public void ReplaceCurrent(Motion motion)
        {
            Current = motion;
            HasEnded = false;
            StateName = $"{name}_{motion.Key}";
            StartsAt = 0;
            EndsAt = 1;
            if (motion.NameWithoutVariant != WaitMotion) return;
            // Start and end the waiting animation at random points, so that figures in a row do not breathe in unison.
            StartsAt = Fate.Dice().NextSingle() * 0.1f;
            EndsAt = 0.95f + Fate.Dice().NextSingle() * 0.05f;
        }
    }
}
