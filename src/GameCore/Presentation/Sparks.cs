using System.Numerics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Effects, from their start until the client tells of their end. What goes on for ever is stopped in time.</summary>
sealed class Sparks(CommandQueue commands, ControlIds ids)
{
    /// <summary>Seconds until nothing new comes from an effect, and until it has to be gone.</summary>
    const float Time = 1.2f, Limit = 4;

    readonly Dictionary<int, float> ages = [];

    /// <param name="on">The figure that it goes with.</param>
    public void Play(string effect, Vector3 place, int? on)
    {
        int id = ids.Take();
        ages[id] = 0;
        EFFECT__CREATE.Write(commands.Next(), id, Crc32.Of(effect), place, 0);
        if (on is { } master) EFFECT__SET_MASTER_MODEL.Write(commands.Next(), id, master, true, true);
    }

    public void Pass(float time)
    {
        foreach (var (id, age) in ages.ToArray())
        {
            if (age < Time && age + time >= Time) EFFECT__RETIRE.Write(commands.Next(), id);
            if ((ages[id] = age + time) >= Limit) End(id);
        }
    }

    public void End(int id)
    {
        if (!ages.Remove(id)) return;
        EFFECT__DESTROY.Write(commands.Next(), id);
        ids.Free(id);
    }

    public void Clear()
    {
        foreach (int id in ages.Keys.ToArray()) End(id);
    }
}
