using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class SoundTests
{
    readonly Mixer mixer = new() { MostVoices = 2 };

    /// <summary>Every frame has a value of its own, so that a missing or doubled one shows.</summary>
    static SoundClip Counting(int length, SoundLoop? loop = null) =>
        SoundEncoder.Encode("counting", [.. Enumerable.Range(0, length).Select(i => new Vector2(i + 1, -i) / 32768)], loop, exact: true);

    static SoundClip Steady(float seconds, SoundLoop? loop = null) =>
        SoundEncoder.Encode("steady", [.. Enumerable.Repeat(new Vector2(0.5f), (int)(seconds * SoundClip.Rate))], loop, exact: true);

    static readonly SoundClip brief = Steady(0.1f), steady = Steady(3), looping = Steady(1, new(1000, 40000));

    Vector2[] Hear(float seconds)
    {
        var heard = new Vector2[(int)(seconds * SoundClip.Rate)];
        mixer.Mix(heard);
        return heard;
    }

    [Theory]
    [InlineData(0, 5000)]
    [InlineData(4096, 8192)]
    [InlineData(4095, 9001)]
    [InlineData(9990, 10000)]
    public void LoopsWithoutSeam(int start, int end)
    {
        mixer.Play(Counting(10000, new(start, end)));
        int wanted = 0;
        foreach (var frame in Hear(1))
        {
            Assert.Equal(new Vector2(wanted + 1, -wanted) / 32768, frame);
            if (++wanted == end) wanted = start;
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
    public void ReportsStartAndEndOnce(string how, Func<Mixer, PlayingSound> play)
    {
        var sound = play(mixer);
        var reports = new List<string>();
        sound.Started.Finally(() => reports.Add("start"));
        sound.Ended.Finally(() => reports.Add("end"));
        Assert.Empty(reports);
        for (int frame = 0; frame < 60; frame++)
        {
            Hear(1 / 60f);
            mixer.Report();
        }
        Assert.True(reports is ["start", "end"], $"{how}: {string.Join(", ", reports)}");
    }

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
    public void ChangesWithoutClick(string what, Action<PlayingSound> change, float after)
    {
        var sound = mixer.Play(steady);
        var heard = Hear(0.1f);
        Assert.All(heard, frame => Assert.Equal(0.5f, frame.X));
        change(sound);
        heard = [.. heard, .. Hear(0.5f)];
        float jump = heard.Zip(heard.Skip(1), (a, b) => Vector2.Distance(a, b)).Max();
        Assert.True(jump < 0.005f, $"{what} jumps by {jump}");
        Assert.Equal(after, heard[^1].X, 1e-4f);
    }

    [Fact]
    public void CrossFadeKeepsTheLoudness()
    {
        mixer.Play(steady, new() { Pan = -1 }).Stop(0.5f);
        mixer.Play(steady, new() { Pan = 1, FadeIn = 0.5f });
        Assert.All(Hear(1), frame => Assert.Equal(0.5f, frame.Length(), 0.002f));
    }

    [Fact]
    public void PausedSoundGoesOnWhereItStood()
    {
        var sound = mixer.Play(Counting(30000));
        Hear(0.1f);
        sound.Paused = true;
        Hear(0.3f);
        float stood = sound.Position;
        sound.Paused = false;
        Assert.Equal(0.1f, stood, 0.02f);
        Assert.Equal((stood + 0.1f) * SoundClip.Rate, Hear(0.1f)[^1].X * 32768, 600f);
    }

    [Fact]
    public void PackingIsHardlyHeard()
    {
        var random = new Random(1);
        float Tone(int i, float pitch) => MathF.Sin(i * pitch) * MathF.Exp(-i % 20000 / 8000f) * 0.2f;
        Vector2[] frames = [.. Enumerable.Range(0, 100000).Select(i => new Vector2(Tone(i, 0.05f) + Tone(i, 0.083f), Tone(i, 0.02f) + random.NextSingle() * 0.002f))];
        var clip = SoundEncoder.Encode("tones", frames);
        mixer.Play(clip);
        var heard = Hear(2);
        float noise = frames.Zip(heard, (a, b) => (a - b).LengthSquared()).Sum() / frames.Take(heard.Length).Sum(f => f.LengthSquared());
        Assert.True(noise < 1e-3f, $"noise {noise}");
        Assert.True(clip.Size < frames.Length * 4 / 4, $"{clip.Size} bytes");
    }

    [Theory]
    [InlineData(0, 100)]
    [InlineData(3, 1)]
    [InlineData(30, 40)]
    [InlineData(100, 2000)]
    public void BrokenFileIsSilent(int from, int count)
    {
        var file = new MemoryStream();
        Counting(30000).Write(file);
        byte[] bytes = [.. file.ToArray()[..from], .. file.ToArray()[Math.Min(from + count, (int)file.Length)..]];
        Assert.Throws<InvalidDataException>(() => SoundClip.Read("broken", new MemoryStream(bytes)));
    }

    [Fact]
    public void DamagedSoundBreaksOffInSilence()
    {
        var file = new MemoryStream();
        Counting(30000).Write(file);
        var bytes = file.ToArray();
        bytes.AsSpan(bytes.Length / 2).Fill(0xFF);
        var errors = new List<string>();
        void Note(LogLevel level, string text) => errors.Add(text);
        Log.Written += Note;
        var sound = mixer.Play(SoundClip.Read("damaged", new MemoryStream(bytes)));
        var heard = Hear(1);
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
    public void MusicIsFitToLoop(string path)
    {
        var clip = Bundles.Find<SoundClip>(path)!;
        var loop = Assert.NotNull(clip.Loop);
        mixer.Play(clip);
        var heard = Hear(clip.Seconds + 1);
        float Step(int at) => Vector2.Distance(heard[at], heard[at + 1]);
        float usual = Enumerable.Range(loop.Start, SoundClip.Rate).Max(Step);
        Assert.True(Step(loop.End - 1) <= usual, "the loop's seam clicks");
        Assert.True(heard.Max(f => MathF.Max(MathF.Abs(f.X), MathF.Abs(f.Y))) < 0.95f, "it is too loud");
        foreach (var moment in heard.Skip(loop.Start).Chunk(SoundClip.Rate * 2)) Assert.True(moment.Max(f => f.Length()) > 0.03f, "it stops in the middle");
    }
}
