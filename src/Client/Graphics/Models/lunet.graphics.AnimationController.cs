using System.Text;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;

namespace Quorlane.Client.lunet.graphics;

/// <summary>
/// Moves the parts of a model: each has a movement, and perhaps one that follows. The game core hears once a frame how far each part is, since
/// it waits for the ends of movements.
/// </summary>
public sealed class AnimationController(ClipPlayer player)
{
    const string WaitMotion = "wait00", WalkMotion = "walk", WalkState = "bd_walk";
    /// <summary>How many of a hundred steps lean to each side.</summary>
    const int ShakePercent = 15;

    readonly Dictionary<string, BodyPart> parts = [];
    readonly List<string> order = [];
    readonly List<Bundle> sources = [];

    /// <summary>Pictures a second of animations that count frames; 0 when they follow the clock.</summary>
    public static float FIXED_MODE_FRAME_RATE { get; set; } = 30;

    /// <summary>Hears of each movement just before it starts.</summary>
    public Action<string, string>? PlayBefore { get; set; }

    /// <summary>Speeds up all movements, and walking once more.</summary>
    public float MotionScale { get; set; } = 1;
    public float WalkScale { get; set; } = 1;

    /// <summary>Walking and waiting look a little different from time to time.</summary>
    public bool WaitWalkShake { get; set; }

    /// <summary>Each picture is the same step on, however long it took.</summary>
    public bool FixedTimeMode { get => field && FIXED_MODE_FRAME_RATE != 0; set; }

    public IReadOnlyList<string> Parts => order;

    /// <summary>
    /// Makes the movements of a bundle known. Each is named by the part, "_", and its own name, such as "bd_walk", and read when it is first needed.
    /// </summary>
    public void Add(Bundle movements) => sources.Add(movements);

    public bool IsExist(string part, string key) => Know($"{part}_{key}") != null;

    /// <param name="pureKey">The movement without what distinguishes its kinds.</param>
    public void SetCurrent(string part, string key, string pureKey, float fBlendSec, bool bLoop)
    {
        var moved = Find(part);
        if (WaitWalkShake && pureKey is WalkMotion or WaitMotion) Vary(moved, key, pureKey, fBlendSec);
        else moved.Set(new(key, pureKey, fBlendSec, bLoop));
    }

    public void SetNext(string part, string key, string pureKey, float fBlendSec, bool bLoop)
    {
        var moved = Find(part);
        moved.Next = new(key, pureKey, fBlendSec, bLoop);
        // What goes on for ever would never give way.
        if (moved.Current != null) moved.Current = moved.Current with { Loops = false };
    }

    public void ClearCurrent(string part) => Find(part).Current = null;
    public void ClearNext(string part) => Find(part).Next = null;
    public void PlayCurrent(string part) => Start(Find(part));

    public void Play(string part, string key, float fBlendSec, bool bLoop)
    {
        Find(part).Set(new(key, key, fBlendSec, bLoop));
        PlayCurrent(part);
    }

    /// <summary>Begins all movements anew in another kind, such as with a weapon.</summary>
    /// <param name="kindOf">The name for a part and its movement.</param>
    public void Rename(Func<string, string, string> kindOf)
    {
        foreach (var part in parts.Values)
        {
            if (part.Next is { } next) part.Next = next with { Key = kindOf(part.Name, next.PureKey) };
            if (part.Current is not { } motion) continue;
            var following = part.Next;
            part.Set(motion with { Key = kindOf(part.Name, motion.PureKey) });
            part.Next = following;
            Start(part);
        }
    }

    public void ForceAllCurrentPlay()
    {
        player.StopAll();
        foreach (string part in order)
            if (Find(part).Current is { } motion) Play(part, motion.Key, 0, motion.Loops);
    }

    public void StopAnimation(string part)
    {
        if (StateOf(Find(part)) is { } state) player.Stop(state.Name);
    }

    public void ChangeSpeedAnimation(string part, float fSpeed)
    {
        var moved = Find(part);
        moved.Speed = fSpeed;
        ApplySpeed(moved);
    }

    public bool IsPause(string part) => Find(part).Speed == 0;

    /// <summary>It is on its way, in whatever kind. One that has ended still shows its last picture.</summary>
    public bool IsPlayAnimation(string part, string key) => parts.GetValueOrDefault(part) is { HasEnded: false, Current.PureKey: var now } && now == key;

    /// <summary>The movement stands still as soon as it has come this far, from 0 to 1. Below 0 it goes on to its end.</summary>
    public void SetAutoPause(string part, float fNormalizeTime)
    {
        var moved = Find(part);
        moved.PausesAt = fNormalizeTime;
        if (StateOf(moved) is { } state)
        {
            state.NormalizedTime = 1;
            state.Speed = 1;
        }
    }

    public void SetNormalizeTime(string part, float fNormalizeTime)
    {
        if (StateOf(Find(part)) is { } state) state.NormalizedTime = fNormalizeTime;
    }

    public void UpdateAnimation(int nativeControlId)
    {
        foreach (string part in order)
        {
            var moved = Find(part);
            Update(moved);
            if (nativeControlId != Frame.NATIVE_CONTROL_ID_NONE) Report(nativeControlId, moved);
        }
    }

    BodyPart Find(string part)
    {
        if (!parts.TryGetValue(part, out var found))
        {
            parts[part] = found = new(part);
            order.Add(part);
        }
        return found;
    }

    ClipState? StateOf(BodyPart part) => part.Current == null ? null : Know(part.StateName);

    ClipState? Know(string state)
    {
        if (player.Find(state) is { } known) return known;
        foreach (var source in sources)
            if (source.Find<ClipFile>(state) is { } clip) return player.AddClip(clip);
        return null;
    }

    /// <summary>So one cycle is played, and after each the next is drawn again.</summary>
    void Vary(BodyPart part, string key, string pureKey, float blend)
    {
        int drawn = Fate.Dice().Next(100);
        string side = drawn < ShakePercent ? "_left" : drawn < 2 * ShakePercent ? "_right" : "";
        string varied = side == "" ? key : key.Replace(pureKey, pureKey + side);
        part.Set(new(IsExist(part.Name, varied) ? varied : key, pureKey, blend, Loops: false));
        part.Next = new(key, pureKey, blend, Loops: false);
    }

    void Start(BodyPart part)
    {
        if (part.Current is not { } motion) return;
        PlayBefore?.Invoke(part.Name, motion.PureKey);
        if (Know(part.StateName) is not { } state)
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
        part.Step = FixedTimeMode ? speed / FIXED_MODE_FRAME_RATE : 0;
        state.Speed = FixedTimeMode ? 0 : speed;
    }

    void Update(BodyPart part)
    {
        if (part.Current is not { } motion) return;
        var state = player.Find(part.StateName);
        if (state != null)
        {
            state.Time += part.Step;
            if (part.PausesAt >= 0 && state.NormalizedTime > part.PausesAt)
            {
                state.NormalizedTime = part.PausesAt;
                state.Speed = 0;
                part.Step = 0;
            }
        }
        part.HasEnded = !motion.Loops && (state is not { IsPlaying: true } || state.NormalizedTime >= part.EndsAt);
        if (!part.HasEnded || part.Next is not { } next) return;
        if (WaitWalkShake && next.PureKey is WalkMotion or WaitMotion) Vary(part, next.Key, next.PureKey, next.Blend);
        else part.Set(next);
        Start(part);
    }

    static void Report(int nativeControlId, BodyPart part)
    {
        var stream = GraphicsSystem.Instance.GetTemporaryDataExchangeByteMemoryStream();
        stream.Open(GraphicsSystem.DataExchangeShareBuffer);
        stream.WriteString(part.Name, Encoding.ASCII);
        stream.WriteString(part.Current?.PureKey ?? "", Encoding.ASCII);
        stream.WriteString(part.Next?.PureKey ?? "", Encoding.ASCII);
        stream.WriteBool(part.Current is { Loops: true });
        stream.WriteBool(part.HasEnded);
        stream.Close();
        Bind.LunetGraphics_CallbackUpdateAnimation(nativeControlId, GraphicsSystem.DataExchangeShareBuffer, stream.Position);
    }

    /// <param name="PureKey">The name by which the game core knows it.</param>
    sealed record Motion(string Key, string PureKey, float Blend, bool Loops);

    sealed class BodyPart(string name)
    {
        public string Name => name;
        public string StateName { get; private set; } = "";
        public Motion? Current, Next;
        public float Speed = 1, PausesAt = -1, Step, StartsAt, EndsAt = 1;
        public bool HasEnded;

        public void Set(Motion motion)
        {
            Current = motion;
            Next = null;
            HasEnded = false;
            StateName = $"{name}_{motion.Key}";
            // Whoever stands in a row should not breathe in step.
            bool waits = motion.PureKey == WaitMotion;
            (StartsAt, EndsAt) = waits ? (Fate.Dice().NextSingle() * 0.1f, 0.95f + Fate.Dice().NextSingle() * 0.05f) : (0, 1);
        }
    }
}
