using Quorlane.Client.Native;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Graphics;

/// <summary>The picture of a character that flies in together with the name of a skill.</summary>
public sealed class CutIn : Component
{
    public Image picture { get; set; } = null!;
    public Image shadow { get; set; } = null!;
    public Label upperText { get; set; } = null!;
    public Label underText { get; set; } = null!;

    public bool IsPlayEnd => Get<Animator>() is not { NormalizedTime: < 1 };

    public static CutIn Create(Sprite character, string upperText, string underText)
    {
        var cutIn = Layouts.Create("dungeon/CutIn").Get<CutIn>()!;
        cutIn.picture.Sprite = character;
        cutIn.shadow.Sprite = character;
        cutIn.upperText.Text = upperText;
        cutIn.underText.Text = underText;
        return cutIn;
    }
}

/// <summary>Shows the cut-ins of a figure, one at a time. The game core waits for the end of each one.</summary>
sealed class CutInPlayer
{
    /// <summary>After how many seconds a finished cut-in is removed, if the game core has not removed it.</summary>
    const float MaxSecondsAfterEnd = 10;

    readonly int nativeControlId;
    readonly string bundle;
    readonly Sprite? picture;
    CutIn? cutIn;
    bool isRemovedAtEnd, isEndTold;
    float secondsAfterEnd;

    /// <param name="bundle">The name of the bundle with the picture of the figure. If it is empty, each cut-in ends at once.</param>
    public CutInPlayer(int nativeControlId, string bundle)
    {
        this.nativeControlId = nativeControlId;
        this.bundle = bundle;
        if (bundle == "") return;
        Bundles.Load(bundle);
        picture = Bundles.Borrow<Sprite>($"{bundle}/{bundle}");
        // Send the picture to the graphics card now, so that the game does not pause when the skill is used.
        _ = picture?.Texture.Id;
    }

    public void Play(string upperText, string underText, bool autoDelete)
    {
        Remove();
        isRemovedAtEnd = autoDelete;
        isEndTold = false;
        secondsAfterEnd = 0;
        if (picture == null)
        {
            ReportEndOnce();
            return;
        }
        cutIn = CutIn.Create(picture, upperText, underText);
        // Hide the button for automatic play, because the cut-in fills the screen.
        GameData.Current?.dungeon?.ShowAutoControls(false);
    }

    public void Update()
    {
        if (cutIn == null) return;
        bool hasPlayerTapped = InputSystem.Current?.IsEdge == true;
        if (hasPlayerTapped)
        {
            Remove();
            return;
        }
        if (!cutIn.IsPlayEnd) return;
        ReportEndOnce();
        // Some cut-ins stay on the screen after their end. The game core removes them, or this method does so after some seconds.
        secondsAfterEnd += Clock.Delta;
        bool staysOnScreen = !isRemovedAtEnd && secondsAfterEnd < MaxSecondsAfterEnd;
        if (!staysOnScreen) Remove();
    }

    public void Remove()
    {
        if (cutIn == null) return;
        ReportEndOnce();
        if (cutIn.Object.IsAlive) cutIn.Object.Destroy();
        cutIn = null;
    }

    public void End()
    {
        Remove();
        if (bundle != "") Bundles.Release(bundle);
    }

    /// <summary>Tells the game core that the cut-in has ended. Does nothing if the core already knows.</summary>
    void ReportEndOnce()
    {
        if (isEndTold) return;
        isEndTold = true;
        GameData.Current?.dungeon?.ShowAutoControls(true);
        // If the whole game is closing, ToNativeController may already be gone.
        if (nativeControlId != lunet.Frame.NATIVE_CONTROL_ID_NONE && ToNativeController.IsValid)
            ToNativeController.Instance.MakeCommand_CutInPlayFinished(nativeControlId);
    }
}
