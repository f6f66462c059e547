namespace Quorlane.Engine;

/// <summary>Something that changes values over time by itself: a tween, an animator, a timeline, a particle system.</summary>
public interface IMotion
{
    /// <summary>Goes on by one frame. False ends the motion.</summary>
    bool Advance();
}

/// <summary>All running motions. They advance after the routines and before the late updates, in the order they began.</summary>
public static class Motions
{
    static readonly List<IMotion> running = [];

    public static void Start(IMotion motion) => running.Add(motion);
    public static void Stop(IMotion motion)
    {
        int at = running.IndexOf(motion);
        if (at >= 0) running[at] = Ended.Instance;
    }

    /// <summary>Those of one kind, in the order they began. Motions may begin and end while a caller goes through them.</summary>
    internal static IEnumerable<T> Running<T>() where T : IMotion
    {
        for (int i = 0; i < running.Count; i++)
            if (running[i] is T motion) yield return motion;
    }

    internal static void Advance()
    {
        // Motions that begin during the pass take their first step in the next frame.
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            var motion = running[i];
            bool goesOn = false;
            try { goesOn = motion.Advance(); }
            catch (Exception error) { Log.Error($"{motion.GetType().Name} failed and was ended", error); }
            if (!goesOn && running[i] == motion) running[i] = Ended.Instance;
        }
        running.RemoveAll(m => m == Ended.Instance);
    }

    internal static void Reset() => running.Clear();

    sealed class Ended : IMotion
    {
        public static readonly Ended Instance = new();
        public bool Advance() => false;
    }
}
