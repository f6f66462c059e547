using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Changes the expression of a face, and lets it blink. The face's texture holds all expressions, one below the other.</summary>
/// <param name="show">Shows a part of the texture. X and Y are its size, Z and W its offset, from 0 to 1.</param>
sealed class Eyes(Action<Vector4> show)
{
    /// <summary>The shortest time between two blinks, in seconds.</summary>
    const float MinOpenTime = 1;
    /// <summary>The longest random time, in seconds, that is added to MinOpenTime.</summary>
    const float ExtraOpenTime = 3;
    /// <summary>Seconds that the eyes are closed when they blink.</summary>
    const float BlinkTime = 0.15f;

    CharacterModel.EyeType type = CharacterModel.EyeType.NORMAL;
    bool isOpen = true;
    float secondsSinceChange, openTime = RandomOpenTime();

    public void Change(CharacterModel.EyeType eye)
    {
        if (eye == type && isOpen) return;
        type = eye;
        SetOpen(true);
    }

    public void Update(bool mayBlink)
    {
        if (type != CharacterModel.EyeType.NORMAL || !mayBlink)
        {
            if (!isOpen) SetOpen(true);
            return;
        }
        secondsSinceChange += Clock.Delta;
        float secondsUntilChange = isOpen ? openTime : BlinkTime;
        if (secondsSinceChange < secondsUntilChange) return;
        SetOpen(!isOpen);
        if (isOpen) openTime = RandomOpenTime();
    }

    void SetOpen(bool open)
    {
        isOpen = open;
        secondsSinceChange = 0;
        int row = Math.Max((int)(open ? type : CharacterModel.EyeType.CLOSE) - 1, 0);
        show(new(1, 1, 0, row / 4f));
    }

    static float RandomOpenTime() => MinOpenTime + Fate.Dice().NextSingle() * ExtraOpenTime;
}
