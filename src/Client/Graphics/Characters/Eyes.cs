using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>
/// Changes the expression of a face, and lets it blink while it looks normal. The texture of a face holds all expressions, one below the other.
/// </summary>
/// <param name="show">Shows a part of the texture: its size in x and y, and its offset in z and w, as shares of the whole.</param>
sealed class Eyes(Action<Vector4> show)
{
    const float OpenTime = 1, OpenRange = 3, CloseTime = 0.15f;

    CharacterModel.EyeType type = CharacterModel.EyeType.NORMAL;
    bool isOpen = true;
    float passed, openTime = NextBlink();

    public void Change(CharacterModel.EyeType eye)
    {
        if (eye == type && isOpen) return;
        type = eye;
        Open(true);
    }

    public void Update(bool mayBlink)
    {
        if (type != CharacterModel.EyeType.NORMAL || !mayBlink)
        {
            if (!isOpen) Open(true);
            return;
        }
        if ((passed += Clock.Delta) < (isOpen ? openTime : CloseTime)) return;
        Open(!isOpen);
        if (isOpen) openTime = NextBlink();
    }

    void Open(bool open)
    {
        isOpen = open;
        passed = 0;
        int row = Math.Max((int)(open ? type : CharacterModel.EyeType.CLOSE) - 1, 0);
        show(new(1, 1, 0, row / 4f));
    }

    static float NextBlink() => OpenTime + Fate.Dice().NextSingle() * OpenRange;
}
