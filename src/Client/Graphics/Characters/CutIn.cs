using Quorlane.Client.Native;

namespace Quorlane.Client.Graphics;

/// <summary>Somebody who flies in and calls the name of a skill.</summary>
public sealed class CutIn : Component
{
    public Image picture { get; set; } = null!;
    public Image shadow { get; set; } = null!;
    public Label upperText { get; set; } = null!;
    public Label underText { get; set; } = null!;

    public bool IsPlayEnd => Get<Animator>() is not { NormalizedTime: < 1 };

    public static CutIn Create(Sprite who, string upperText, string underText)
    {
        var made = Layouts.Create("dungeon/CutIn").Get<CutIn>()!;
        made.picture.Sprite = made.shadow.Sprite = who;
        (made.upperText.Text, made.underText.Text) = (upperText, underText);
        return made;
    }
}

/// <summary>Shows the cut-ins of a figure, one at a time. The game core waits for the end of each, and hears of it once.</summary>
sealed class CutInPlayer(int nativeControlId)
{
    /// <summary>Seconds that one stays which nobody takes away.</summary>
    const float KeepTime = 10;

    CutIn? shown;
    bool deletes, isTold;
    float kept;

    /// <param name="picture">Without one it is over at once.</param>
    public void Play(string picture, string upperText, string underText, bool autoDelete)
    {
        Remove();
        (deletes, isTold, kept) = (autoDelete, false, 0);
        if (picture != "" && Bundles.Find<Sprite>($"{picture}/{picture}") is { } who) shown = CutIn.Create(who, upperText, underText);
        else TellEnd();
    }

    public void Update()
    {
        if (shown is not { IsPlayEnd: true }) return;
        TellEnd();
        if (deletes || (kept += Clock.Delta) >= KeepTime) Remove();
    }

    public void Remove()
    {
        if (shown == null) return;
        TellEnd();
        if (shown.Object.IsAlive) shown.Object.Destroy();
        shown = null;
    }

    void TellEnd()
    {
        // When the game ends in the middle of it, nobody waits any more.
        bool isAwaited = !isTold && nativeControlId != lunet.Frame.NATIVE_CONTROL_ID_NONE && ToNativeController.IsValid;
        if (isAwaited) ToNativeController.Instance.MakeCommand_CutInPlayFinished(nativeControlId);
        isTold = true;
    }
}
