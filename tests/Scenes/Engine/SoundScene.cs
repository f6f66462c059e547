/*
 * Plays music and effects through a page of buttons and judges them by the mixer's level and the
 * state of each sound. SoundPage keeps the current music and the latest effect; choosing a tune or
 * jumping within one goes through Change, which fades from the old sound to a new one. LevelMeter
 * samples the mixer on its own and draws the last levels as bars.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays some music and sound effects.</summary>
sealed class SoundScene : TestScene
{
    readonly List<PlayingSound> effects = [];

    SoundPage Page => Canvas.GetBelow<SoundPage>().First();

    protected override void Open() => Layouts.Create("scenes/Sound", Canvas);

    public SoundScene()
    {
        Tap("bank_boot/BGM_TITLE");
        Until("the title music plays", () => Page.Music is { Started.IsSettled: true } && Sounds.Mixer.Level.X > 0.01f);
        Wait(3);
        Look("title");
        // Loop points are counted in samples, so dividing by the rate gives seconds. The jump
        // lands one second before the loop's end.
        Do("jump close to the loop's end", () => Page.JumpTo(Page.Music!.Clip.Loop!.Value.End / (float)SoundClip.Rate - 1));
        Until("it goes on from the loop's start", () => Page.Music!.Position < Page.Music.Clip.Loop!.Value.Start / (float)SoundClip.Rate + 1);
        Tap("Pause");
        Wait(1.5f);
        Check("it is silent and still there", () => Sounds.Mixer.Level.X < 0.001f && !Page.Music!.IsOver);
        Tap("Pause");
        // Filled in by the next step. The page replaces its Music when the tune changes, so the
        // old sound must be kept here to see both.
        PlayingSound? before = null;
        Do("remember the music", () => before = Page.Music);
        Tap("bank_bgm/BGM_HOME");
        Wait(0.5f);
        Check("both sound while one turns into the other", () => !before!.IsOver && Page.Music!.Started.IsSettled);
        Until("the old one has gone", () => before!.IsOver);
        Do("play every effect", () => effects.AddRange(Canvas.Find("Buttons")!.GetBelow<Button>().Select(PlayEffect)));
        Wait(0.1f);
        Check("all sound at once", () => effects.Count == 18 && effects.All(e => e is { Started.IsSettled: true, Clip.Length: > 0 }));
        Look("everything");
        Until("all have ended", () => effects.All(e => e.IsOver));
        Do("turn the music down", () => Player.Drag(Canvas.Find("MusicVolume")!, new(-400, 0)));
        Wait(1.5f);
        Check("hardly anything is left", () => Sounds.Mixer.Level.X < 0.1f);
        Tap("Stop");
        Until("the music has faded away", () => Page.Music!.IsOver);
    }

    /// <summary>
    /// The click sets the page's Effect before Invoke returns, so what is read next belongs to this
    /// button.
    /// </summary>
    PlayingSound PlayEffect(Button button)
    {
        button.Click.Invoke();
        return Page.Effect!;
    }
}

/// <summary>The page with the buttons that play sounds, and with details of the current music.</summary>
sealed class SoundPage : Component, IUpdate
{
    const float ChangeTime = 1.2f;

    public Label Title { get; set; } = null!;
    public Label Time { get; set; } = null!;
    public Image Progress { get; set; } = null!;
    public SceneObject Loop { get; set; } = null!;

    public PlayingSound? Music { get; private set; }
    public PlayingSound? Effect { get; private set; }

    IEnumerable<Toggle> Tunes => Object.GetBelow<Toggle>();

    public void PlayEffect(string path) => Effect = Sounds.Play(Bundles.Find<SoundClip>(path));
    public void SetMusicVolume(float volume) => Sounds.Group("music").Volume = volume;
    public void SetEffectVolume(float volume) => Sounds.Group("effects").Volume = volume;

    public void Pause()
    {
        if (Music != null) Music.Paused = !Music.Paused;
    }

    public void Stop()
    {
        Music?.Stop(ChangeTime);
        // Clears the choice without raising Changed.
        foreach (var tune in Tunes) tune.SetSilently(false);
    }

    /// <summary>
    /// Starts the same clip anew at the given second, so Music becomes another object and the two
    /// overlap during the fade.
    /// </summary>
    public void JumpTo(float seconds) => Change(Music!.Clip, seconds);

    public void Update()
    {
        bool plays = Music is { IsOver: false };
        Title.Text = plays ? Tunes.FirstOrDefault(t => t.IsOn)?.Object.Find("Label")?.Get<Label>()?.Text ?? "" : "曲を選んでください";
        // The cast comes before the division: 125.4 seconds become 125, which gives "2:05".
        Time.Text = plays ? $"{(int)Music!.Position / 60}:{(int)Music.Position % 60:00}" : "";
        Progress.Fill = plays ? Music!.Position / Music.Clip.Seconds : 0;
        Loop.Active = plays;
        // Places the mark at the loop's start as a share of the whole clip. The cast to float
        // keeps this from being a division of whole numbers. A tune that plays here must have a
        // loop.
        if (plays) Loop.Rect!.AnchorTo(new((float)Music!.Clip.Loop!.Value.Start / Music.Clip.Length, 0.5f));
    }

    protected override void OnCreate()
    {
        foreach (var tune in Tunes)
            tune.Changed.Add<bool>(on =>
            {
                // A tune being turned off reports a change too, but only the one turned on may
                // start music.
                if (on) Change(Bundles.Find<SoundClip>(tune.Object.Name), 0);
            });
    }

    protected override void OnDestroy() => Music?.Stop(ChangeTime);

    /// <summary>
    /// The very first music starts without a fade, as there is nothing to fade from. Later changes
    /// take 1.2 seconds.
    /// </summary>
    void Change(SoundClip? clip, float from) =>
        Music = Sounds.CrossFade(Music, clip, Music == null ? 0 : ChangeTime, new() { Group = Sounds.Group("music"), From = from });
}

/// <summary>Shows how loud the last moments were, as bars that move to the left.</summary>
sealed class LevelMeter : Graphic, IUpdate
{
    const int Bars = 56;

    readonly Vector2[] levels = new Vector2[Bars];
    int frames;

    /// <summary>The colour of high bars, which stand for loud moments.</summary>
    public Color Loud { get; set; }

    public void Update()
    {
        frames++;
        // Takes a sample in every third frame, so 56 bars cover 168 frames, about 2.8 seconds at
        // 60 frames a second.
        if (frames % 3 != 0) return;
        // Moves all levels one place to the left, dropping the oldest and freeing the last place
        // for the new one.
        Array.Copy(levels, 1, levels, 0, Bars - 1);
        levels[^1] = Sounds.Mixer.Level;
        MarkDirty();
    }

    protected override void Populate(UiMesh mesh)
    {
        var min = Rect.Min;
        var size = Rect.Size;
        float step = size.X / Bars, middle = min.Y + size.Y / 2;
        for (int i = 0; i < Bars; i++)
        {
            // Draw the left channel upwards and the right channel downwards. The height is the square root of the level, which is closer to how loud
            // a person hears it.
            var height = Vector2.SquareRoot(levels[i]) * (size.Y / 2) + new Vector2(1.5f);
            float x = min.X + i * step;
            // Apart from the added 1.5, a left level of 0.25 gives a quarter of the full height,
            // and 0.25 * 4 - 0.9 is 0.1, barely tinted. A level of 1 gives 1.1, which is cut to
            // the full loud colour.
            var color = Color.Lerp(Color, Loud, Math.Clamp(height.X / size.Y * 4 - 0.9f, 0, 1));
            // The added 1.5 on either side keeps a thin line visible in silence. Using 0.6 of the
            // step leaves a gap between bars.
            mesh.AddQuad(new(x, middle - height.Y), new(x + step * 0.6f, middle + height.X), Vector2.Zero, Vector2.One, color.Packed);
        }
    }
}
