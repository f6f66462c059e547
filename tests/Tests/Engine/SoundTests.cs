/*
 * Drives a Mixer directly, without the game's frames, and compares the sound it puts out with
 * frames that were computed beforehand. Each Mix call moves the mixer on by the given time, so the
 * order and length of the calls are the timeline of a test; Report is called separately. Passage
 * gives frames that can be told apart, for tests of position, and Steady gives constant loudness,
 * for tests of volume. The last test checks the real music in the bundles.
 */
using System.Numerics;
using Quorlane.ContentBuilder.Music;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class SoundTests
{
    readonly Mixer mixer = new() { MaxVoices = 2 };

    /// <summary>Creates a sound that begins silently and never repeats. So a test can tell each of its frames from all others.</summary>
    static Vector2[] Passage(int length) =>
        [.. Enumerable.Range(0, length).Select(i => MathF.Min(i / 900f, 1) * new Vector2(Tones(i), Tones(i + 50000)))];

    static float Tones(int i) => (MathF.Sin(i * 0.0503f) + MathF.Sin(i * 0.0831f) + MathF.Sin(i * 0.1973f)) * 0.2f;

    const int Turn = 960;

    /// <summary>Creates a sound whose left and right channels take turns. Together they are always equally loud.</summary>
    static SoundClip Steady(float seconds, SoundLoop? loop = null) =>
        SoundEncoder.Encode("steady",
            [.. Enumerable.Range(0, (int)(seconds * SoundClip.Rate)).Select(i => 0.5f * new Vector2(MathF.Cos(i * MathF.Tau / Turn), MathF.Sin(i * MathF.Tau / Turn)))], loop);

    /// <summary>
    /// The loop spans 40 whole turns of 960 frames, so its end fits its start without any blending.
    /// </summary>
    static readonly SoundClip brief = Steady(0.1f), steady = Steady(3), looping = Steady(1, new(960, 960 * 41));

    Vector2[] Mix(float seconds)
    {
        var heard = new Vector2[(int)(seconds * SoundClip.Rate)];
        mixer.Mix(heard);
        return heard;
    }

    [Theory]
    [InlineData(0, 5000)]
    [InlineData(960, 1920)]
    [InlineData(4095, 9001)]
    [InlineData(9200, 9300)]
    public void Loops_without_seam(int start, int end)
    {
        // Change the end of the loop so that it leads back to its start, as in real music.
        var frames = Passage(10000);
        // Blends the last 50 frames into those that come before the start. At i = 0 the weight is
        // 0, so frame end - 1 becomes a copy of frame start - 1; at i = 49 it is 0.98, which
        // leaves the frame nearly as it was. With a start of 0, frame 0 stands in for the missing
        // ones, and it is silent.
        for (int i = 0; i < 50; i++) frames[end - 1 - i] = Vector2.Lerp(frames[Math.Max(start - 1 - i, 0)], frames[end - 1 - i], i / 50f);
        mixer.Play(SoundEncoder.Encode("passage", frames, new(start, end)));
        var heard = Mix(1);
        int wanted = 0;
        for (int i = 0; i < heard.Length; i++)
        {
            Assert.Equal(0, Vector2.Distance(frames[wanted], heard[i]), 0.05f);
            // Each repetition of the loop must be exactly equal to the first one.
            if (i >= end) Assert.Equal(heard[wanted], heard[i]);
            // Follows the position in the clip: with a loop from 960 to 1920, heard[1920] is
            // compared with frame 960 again.
            wanted++;
            if (wanted == end) wanted = start;
        }
    }

    public static TheoryData<string, Func<Mixer, PlayingSound>> Endings => new()
    {
        { "by itself", mixer => mixer.Play(brief) },
        { "after a delay", mixer => mixer.Play(brief, new() { Delay = 0.2f, FadeIn = 1 }) },
        { "begun behind its end", mixer => mixer.Play(brief, new() { From = 5 }) },
        { "stopped before it began", mixer => Stopped(mixer.Play(steady), 0) },
        { "stopped during its delay", mixer => Stopped(mixer.Play(steady, new() { Delay = 100 }), 0.3f) },
        { "stopped twice", mixer => Stopped(Stopped(mixer.Play(steady), 0.3f), 0) },
        { "stopped while paused", mixer =>
            {
                var sound = mixer.Play(steady);
                sound.Paused = true;
                return Stopped(sound, 0.3f);
            } },
        { "stopped in its loop", mixer => Stopped(mixer.Play(looping), 0.3f) },
        { "dropped as the quietest", mixer =>
            {
                // The mixer has two voices, so the third Play must push one out. This sound lasts
                // three seconds and the test mixes one, so it can end in time only by being
                // dropped. It must be chosen although the looping sound has volume 0.
                var quiet = mixer.Play(steady, new() { Volume = 0.1f });
                mixer.Play(looping, new() { Volume = 0 });
                mixer.Play(steady);
                return quiet;
            } },
    };

    static PlayingSound Stopped(PlayingSound sound, float fade)
    {
        sound.Stop(fade);
        return sound;
    }

    [Theory, MemberData(nameof(Endings))]
    public void Reports_start_and_end_once(string how, Func<Mixer, PlayingSound> play)
    {
        var sound = play(mixer);
        var reports = new List<string>();
        sound.Started.Finally(() => reports.Add("start"));
        sound.Ended.Finally(() => reports.Add("end"));
        // Even a sound that was stopped before its first Mix has reported nothing yet. Both
        // reports must come during the second that is mixed below.
        Assert.Empty(reports);
        for (int frame = 0; frame < 60; frame++)
        {
            Mix(1 / 60f);
            mixer.Report();
        }
        Assert.True(reports is ["start", "end"], $"{how}: {string.Join(", ", reports)}");
    }

    /// <summary>
    /// The number is the peak of the left channel after the change. Steady peaks at 0.5, so a
    /// volume of 0.2 leaves 0.1 and a group at half volume leaves 0.25. Panned fully to the right,
    /// the left channel is silent.
    /// </summary>
    public static TheoryData<string, Action<PlayingSound>, float> Changes => new()
    {
        { "volume", sound => sound.Volume = 0.2f, 0.1f },
        { "fade", sound => sound.FadeTo(0.2f, 0.4f), 0.1f },
        { "pan", sound => sound.Pan = 1, 0 },
        { "pause", sound => sound.Paused = true, 0 },
        { "group", sound => sound.Group.Volume = 0.5f, 0.25f },
        { "group pause", sound => sound.Group.Paused = true, 0 },
        { "stop", sound => sound.Stop(), 0 },
        { "stop with a fade", sound => sound.Stop(0.4f), 0 },
    };

    [Theory, MemberData(nameof(Changes))]
    public void Changes_without_click(string what, Action<PlayingSound> change, float after)
    {
        var sound = mixer.Play(steady);
        // Keeps the last frame before the change, so that a jump between the two Mix calls is
        // measured as well.
        Vector2[] heard = [Mix(0.1f)[^1]];
        change(sound);
        heard = [.. heard, .. Mix(0.5f)];
        float jump = heard.Zip(heard.Skip(1), (a, b) => Vector2.Distance(a, b)).Max();
        // The steady sound itself moves by about 0.5 * 6.283 / 960 = 0.0033 from frame to frame,
        // so the limit leaves room for a smooth fade but not for a cut.
        Assert.True(jump < 0.01f, $"{what} jumps by {jump}");
        Assert.Equal(after, heard[^Turn..].Max(frame => frame.X), 0.005f);
    }

    [Fact]
    public void Cross_fade_keeps_the_loudness()
    {
        mixer.Play(steady, new() { Pan = -1 }).Stop(0.5f);
        mixer.Play(steady, new() { Pan = 1, FadeIn = 0.5f });
        // One sound is on the left and the other on the right, so their powers simply add up. A
        // channel alone has 0.25 times the mean of a squared sine, 0.125. To stay there, the
        // squares of the two fades must add up to 1 at each moment; two straight fades would sink
        // to half the power in the middle.
        Assert.All(Mix(1).Chunk(Turn), turn => Assert.Equal(0.125f, turn.Average(frame => frame.LengthSquared()), 0.004f));
    }

    [Fact]
    public void Paused_sound_goes_on_where_it_stood()
    {
        var clip = SoundEncoder.Encode("passage", Passage(30000));
        mixer.Play(clip);
        var all = Mix(1);
        var sound = mixer.Play(clip);
        Mix(0.1f);
        sound.Paused = true;
        Mix(0.3f);
        float stood = sound.Position;
        sound.Paused = false;
        Assert.Equal(0.1f, stood, 0.02f);
        // The frames of the passage differ, so the exact value of the last one tells its place in
        // the first, unbroken playing. If it isn't found there, the index is -1 and the assert
        // fails.
        Assert.Equal((stood + 0.1f) * SoundClip.Rate, Array.IndexOf(all, Mix(0.1f)[^1]), 600f);
    }

    [Fact]
    public void Packing_is_hardly_heard()
    {
        var frames = Passage(100000);
        // The minus applies before the remainder, so the exponent runs from 0 down to about -2.5
        // and begins anew every 20000 frames. The volume thus falls from 1 to 0.08 and leaps back,
        // which gives the encoder sudden beginnings to pack.
        for (int i = 0; i < frames.Length; i++) frames[i] *= MathF.Exp(-i % 20000 / 8000f);
        var clip = SoundEncoder.Encode("tones", frames);
        mixer.Play(clip);
        var heard = Mix(2);
        float noise = frames.Zip(heard, (a, b) => (a - b).LengthSquared()).Sum() / frames.Take(heard.Length).Sum(f => f.LengthSquared());
        Assert.True(noise < 2e-3f, $"noise {noise}");
        Assert.True(clip.Size < frames.Length * 4 / 10, $"{clip.Size} bytes");
    }

    [Theory]
    [InlineData(0, 100)]
    [InlineData(3, 1)]
    [InlineData(30, 40)]
    [InlineData(100, 2000)]
    public void Broken_file_is_silent(int from, int count)
    {
        var file = new MemoryStream();
        steady.Write(file);
        byte[] bytes = [.. file.ToArray()[..from], .. file.ToArray()[Math.Min(from + count, (int)file.Length)..]];
        Assert.Throws<InvalidDataException>(() => SoundClip.Read("broken", new MemoryStream(bytes)));
    }

    [Fact]
    public void Damaged_sound_breaks_off_in_silence()
    {
        var file = new MemoryStream();
        steady.Write(file);
        var bytes = file.ToArray();
        bytes.AsSpan(bytes.Length / 2).Fill(0xFF);
        var errors = new List<string>();
        void Note(LogLevel level, string text) => errors.Add(text);
        Log.Written += Note;
        // Read must accept the file, since the damage lies in the sound data and shows only while
        // it is played. The sound then ends before its three seconds are over, with a single
        // error.
        var sound = mixer.Play(SoundClip.Read("damaged", new MemoryStream(bytes)));
        var heard = Mix(2);
        mixer.Report();
        Log.Written -= Note;
        Assert.True(sound.IsOver);
        Assert.Single(errors);
        Assert.All(heard, frame => Assert.True(frame.Length() < 1.2f));
    }

    public static TheoryData<string> Tunes =>
        [.. from bundle in Bundles.Available where bundle.StartsWith("bank_")
            from sound in Bundles.Load(bundle).Contents where sound.Name.StartsWith("BGM_")
            select $"{bundle}/{sound.Name}"];

    [Theory, MemberData(nameof(Tunes))]
    public void Music_is_fit_to_loop(string path)
    {
        var clip = Bundles.Find<SoundClip>(path)!;
        var loop = Assert.NotNull(clip.Loop);
        mixer.Play(clip);
        var heard = Mix(clip.Seconds + 1);
        float Step(int at) => Vector2.Distance(heard[at], heard[at + 1]);
        // The largest step within the first second of the loop is the measure for the seam,
        // because loud or bright music takes larger steps by nature. Mixing one second more than
        // the clip's length brings the seam into what is heard.
        float usual = Enumerable.Range(loop.Start, SoundClip.Rate).Max(Step);
        Assert.True(Step(loop.End - 1) <= usual, "the loop's seam clicks");
        Assert.True(heard.Max(f => MathF.Max(MathF.Abs(f.X), MathF.Abs(f.Y))) < 0.95f, "it is too loud");
        foreach (var moment in heard.Skip(loop.Start).Chunk(SoundClip.Rate * 2)) Assert.True(moment.Max(f => f.Length()) > 0.03f, "it stops in the middle");
    }
}
