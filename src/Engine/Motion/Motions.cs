namespace Quorlane.Engine;

/// <summary>Something that changes by itself over time, such as a tween, an animator, a timeline or particles.</summary>
public interface IMotion
{
    /// <summary>Moves on by one frame. Returns false if the motion has ended.</summary>
    bool Advance();
}

/// <summary>All running motions. In each frame they move on after the routines and before the late updates.</summary>
public static class Motions
{
    static readonly List<IMotion> running = [];

    public static void Start(IMotion motion) => running.Add(motion);

    public static void Stop(IMotion motion)
    {
        int index = running.IndexOf(motion);
        // Do not remove the motion now, because other code may be going through the list.
        if (index >= 0) running[index] = Ended.Instance;
    }

    /// <summary>Returns the running motions of one kind. The caller can start and stop motions meanwhile.</summary>
    internal static IEnumerable<T> Running<T>() where T : IMotion
    {
        for (int i = 0; i < running.Count; i++)
            if (running[i] is T motion) yield return motion;
    }

    internal static void Advance()
    {
        // Only call the motions that are running now. Those that start meanwhile begin to move in the next frame.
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

    /// <summary>Takes the place of an ended motion until the list is cleaned up.</summary>
    sealed class Ended : IMotion
    {
        public static readonly Ended Instance = new();
        public bool Advance() => false;
    }
}
