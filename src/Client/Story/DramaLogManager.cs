using System.Numerics;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

/// <summary>Plays story scenes as a scrolling log.</summary>
[Pending]
public sealed class DramaLogManager : SingletonComponent<DramaLogManager>
{
    /// <summary>A story is on.</summary>
    [Pending] public bool IsDramaStarted => false;
    /// <summary>The player drags the log.</summary>
    [Pending] public bool IsDragged => false;

    [Pending] public Routine StartDrama(string entrySymbol, bool episode) => Nothing();
    [Pending] public Routine StopDrama(string entrySymbol) => Nothing();

    /// <summary>Where whoever speaks stands, from 0 on.</summary>
    [Pending] public int GetTalkerSlot() => 0;
    [Pending] public void AppearWindow(Vector2 target, float fSec, WindowAppearType windowAppearType) { }

    static async Routine Nothing() => await Wait.NextFrame;
}
