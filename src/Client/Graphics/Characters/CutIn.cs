using Quorlane.Client.Native;
using Quorlane.Client.Ui.Gestures;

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
        made.upperText.Text = upperText;
        made.underText.Text = underText;
        return made;
    }
}

/// <summary>Shows the cut-ins of a figure, one at a time. The game core waits for the end of each, and hears of it once.</summary>
sealed class CutInPlayer
{
    /// <summary>Seconds that one stays which nobody takes away.</summary>
    const float KeepTime = 10;

    readonly int nativeControlId;
    readonly string bundle;
    readonly Sprite? who;
    CutIn? shown;
    bool deletes, isTold;
    float kept;

    /// <param name="picture">Comes and goes with the figure. Without one all cut-ins are over at once.</param>
    public CutInPlayer(int nativeControlId, string picture)
    {
        this.nativeControlId = nativeControlId;
        bundle = picture;
        if (bundle == "") return;
        Bundles.Load(bundle);
        who = Bundles.Borrow<Sprite>($"{bundle}/{bundle}");
        // Its pixels are sent now, so that nothing stops in the moment of the skill.
        _ = who?.Texture.Id;
    }

    public void Play(string upperText, string underText, bool autoDelete)
    {
        Remove();
        deletes = autoDelete;
        isTold = false;
        kept = 0;
        if (who == null)
        {
            TellEnd();
            return;
        }
        shown = CutIn.Create(who, upperText, underText);
        GameData.Current?.dungeon?.ShowAutoControls(false);
    }

    public void Update()
    {
        if (shown == null) return;
        // Whoever taps wants to go on.
        if (InputSystem.Current?.IsEdge == true) Remove();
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

    public void End()
    {
        Remove();
        if (bundle != "") Bundles.Release(bundle);
    }

    void TellEnd()
    {
        if (isTold) return;
        isTold = true;
        GameData.Current?.dungeon?.ShowAutoControls(true);
        // When the game ends in the middle of it, nobody waits any more.
        if (nativeControlId != lunet.Frame.NATIVE_CONTROL_ID_NONE && ToNativeController.IsValid) ToNativeController.Instance.MakeCommand_CutInPlayFinished(nativeControlId);
    }
}
