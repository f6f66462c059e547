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

    public static CutIn Create(Sprite who, string upperText, string underText)
    {
        var made = Layouts.Create("dungeon/CutIn").Get<CutIn>()!;
        made.picture.Sprite = made.shadow.Sprite = who;
        made.upperText.Text = upperText;
        made.underText.Text = underText;
        return made;
    }
}

/// <summary>Shows the cut-ins of a figure, one at a time. The game core waits for the end of each, and is told once.</summary>
sealed class CutInPlayer
{
    /// <summary>How many seconds a finished cut-in stays if the game core does not remove it.</summary>
    const float KeepTime = 10;

    readonly int nativeControlId;
    readonly string bundle;
    readonly Sprite? who;
    CutIn? shown;
    bool deletes, isTold;
    float kept;

    /// <param name="picture">The bundle with the picture. It stays loaded as long as the figure exists. If it is empty, each cut-in ends at once.</param>
    public CutInPlayer(int nativeControlId, string picture)
    {
        this.nativeControlId = nativeControlId;
        bundle = picture;
        if (bundle == "") return;
        Bundles.Load(bundle);
        who = Bundles.Borrow<Sprite>($"{bundle}/{bundle}");
        // Send the picture to the graphics card now, so that the game does not pause when the skill is used.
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
        // End the cut-in when the player taps.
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
        // Tell the game core, unless it has already been closed.
        if (nativeControlId != lunet.Frame.NATIVE_CONTROL_ID_NONE && ToNativeController.IsValid) ToNativeController.Instance.MakeCommand_CutInPlayFinished(nativeControlId);
    }
}
