using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

// This part of the class shows and hides speeches, and sets the titles above them.
public sealed partial class DramaLogManager
{
    /// <summary>Seconds from the start of a speech until its text box and its words begin to fade in.</summary>
    const float AppearDelay = 0.066f;
    /// <summary>Seconds in which the text box of a speech fades in. Its words fade in at the same time.</summary>
    const float AppearTime = 0.132f;
    /// <summary>Seconds from the start of a speech until its text box begins to move.</summary>
    const float WindowDelay = 0.1f;
    /// <summary>Seconds that a speech window takes to rise or to grow.</summary>
    internal const float WindowTime = 0.2f;
    /// <summary>Seconds that a new speech window takes to slide in from the side.</summary>
    const float SlideInTime = 0.3f;
    /// <summary>The y position from which a new speech window rises.</summary>
    const float RiseFrom = -400;
    /// <summary>How much <see cref="WipeMessage"/> lowers the opacity of the entries in each frame. With 0.05, they disappear within 20 frames.</summary>
    const float WipeStep = 0.05f;

    internal bool isEntryAppearing { get; set; }
    internal bool wipeBusy { get; private set; }
    internal Shake? windowShake { get; private set; }
    internal string titleName { get; private set; } = "";
    internal string subtitleName { get; private set; } = "";
    internal string subTimeName { get; private set; } = "";
    /// <summary>The number of entries in the scene. The progress bar is full when the last of them has appeared.</summary>
    internal int sectionCount { get; private set; } = 1;

    /// <summary>Lets the text box of a speech appear, with the movement that the script has chosen.</summary>
    /// <param name="target">The position of the speaker's figure. A text box that slides in comes from the same side.</param>
    public void AppearWindow(Vector2 target, float fSec, WindowAppearType windowAppearType)
    {
        var window = talk.window;
        window.StopTweens();
        window.Position = Vector3.Zero;
        window.Scale = Vector3.One;
        if (ScenarioScriptManager.Instance.IsFastMode()) return;
        isEntryAppearing = true;
        switch (windowAppearType)
        {
            case WindowAppearType.NO_MOVE: break;
            case WindowAppearType.RISE_UP: window.MoveTo(0, 0, WindowTime, Ease.OutBack).From(0, RiseFrom).After(WindowDelay); break;
            case WindowAppearType.CENTER_ZOOM_IN: window.ScaleTo(1, WindowTime, Ease.OutBack).From(new Vector3(0, 0, 1)).After(WindowDelay); break;
            case WindowAppearType.HORIZONTAL_SLIDE:
                float width = GameSystem.GetVirtualResolutionW();
                float startX = target.X < 0 ? -width : width;
                window.MoveTo(0, 0, SlideInTime, Ease.OutCubic).From(startX, 0).After(WindowDelay);
                break;
            default: return;
        }
        var textBox = talk.GetCurrentTextBg().Object.Parent!;
        textBox.FadeTo(1, AppearTime).From(0).After(AppearDelay);
    }

    /// <summary>Fades in the words of a speech, and then plays its voice.</summary>
    public void AppearText()
    {
        if (mainObject.IsAlive() && mainObject.Get<AlphaGroup>() is { } wholeEntry) wholeEntry.Alpha = 1;
        if (ScenarioScriptManager.Instance.IsFastMode())
        {
            talk.SetTextAlpha(1);
            isEntryAppearing = false;
            return;
        }
        talk.textCanvas.Object.FadeTo(1, AppearTime).From(0).After(AppearDelay).AtEnd(() =>
        {
            isEntryAppearing = false;
            bool hasVoice = PlayTalkVoice();
            talk.SetVoice(hasVoice ? Voices.Current : null, start: true);
        });
    }

    public void StartWindowShake(float fSize, float fSec)
    {
        StopWindowShake();
        windowShake = new(talk.Object, new(0, TALK_CURRENT_POS_Y), fSize, fSec);
    }

    public void StopWindowShake()
    {
        windowShake?.Destroy();
        windowShake = null;
    }

    /// <summary>Fades out all entries that the player has read. They come back when the next entry moves into the log, unless the script keeps them hidden.</summary>
    public async Routine WipeMessage(float _)
    {
        // Fade out the canvas with the older entries. The newest entry of the log is not on this canvas, so fade it out separately.
        var olderEntries = DramaBackLogCanvas.Instance;
        wipeBusy = LastReadEntry != null;
        try
        {
            for (float alpha = 1 - WipeStep; alpha > 0; alpha -= WipeStep)
            {
                // End the fade if the log has no entries, or has been cleared in the meantime.
                if (LastReadEntry is not { } fadingEntry) break;
                olderEntries.SetAlpha(alpha);
                fadingEntry.Object.GetOrAdd<AlphaGroup>().Alpha = alpha;
                await Wait.NextFrame;
            }
            if (LastReadEntry is { } lastReadEntry) MoveAllEntriesOffScreen(lastReadEntry);
        }
        finally
        {
            // Make the older entries opaque again. They stay hidden, because they are outside the screen now.
            olderEntries.SetAlpha(1);
            wipeBusy = false;
        }
    }

    /// <summary>Hides all entries that the player has read, by moving them outside the screen. Makes the newest of them opaque again.</summary>
    void MoveAllEntriesOffScreen(BaseCommon lastReadEntry)
    {
        foreach (var entry in logbuffer) Hide(entry);
        Hide(lastReadEntry.Object);
        lastReadEntry.Object.GetOrAdd<AlphaGroup>().Alpha = 1;
    }

    public void SetDramaTitle(string str)
    {
        titleName = str;
        MainTitle.Text = str;
    }

    public void SetDramaSubTitle(string str)
    {
        subtitleName = str;
        SubTitle.Text = str;
        // Hide an empty subtitle, so that the title has the header to itself.
        SubTitle.Object.Active = str != "";
    }

    /// <param name="str">A time such as "12:30", or any other text. The colon of a time blinks, unless it is a full-width colon.</param>
    public void SetDramaSubTime(string str)
    {
        subTimeName = str;
        string[] parts = str.Split(':', '：');
        bool isTime = parts.Length > 1 && parts[0] != "";
        // SecondFlashing is the colon. SecondL and SecondR are the digits on its left and right.
        SecondFlashing.Active = isTime;
        SecondR.Object.Active = isTime;
        SecondL.Object.Active = isTime;
        FreeText.Object.Active = !isTime;
        if (isTime)
        {
            SecondL.Text = parts[0];
            SecondR.Text = parts[1];
        }
        else FreeText.Text = str;
        // The colon in a time such as "12:30" blinks, but a full-width colon does not.
        bool isColonBlinking = str.Contains(':');
        SecondFlashing.Get<Animator>()?.Weight = isColonBlinking ? 1 : 0;
    }

    public void SetSectionCount(int count) => sectionCount = Math.Max(count, 1);
}
