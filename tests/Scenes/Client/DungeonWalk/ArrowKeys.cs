using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Reads eight directions from four keys. Two keys seldom go down in the same frame, so it waits a moment for the second one.</summary>
sealed class ArrowKeys : Component, IUpdate
{
    const int Patience = 3;

    Vector2 held, flicked;
    int frames;
    bool isFresh, isIgnored;

    public void Update()
    {
        var now = Input.Now.Arrows;
        if (now == held)
        {
            frames++;
            return;
        }
        // A short tap counts too.
        if (now == Vector2.Zero && isFresh) flicked = held;
        isIgnored &= now != Vector2.Zero;
        isFresh |= held == Vector2.Zero;
        (held, frames) = (now, 0);
    }

    /// <summary>Nothing counts until all keys have been let go.</summary>
    public void Ignore() => isIgnored = held != Vector2.Zero;

    public Direction? Take()
    {
        if (isIgnored) return null;
        var wanted = flicked != Vector2.Zero ? flicked : frames >= Patience ? held : Vector2.Zero;
        flicked = Vector2.Zero;
        if (wanted == Vector2.Zero) return null;
        isFresh = false;
        return new Cell(0, 0).Toward(new((int)wanted.X, -(int)wanted.Y));
    }
}
