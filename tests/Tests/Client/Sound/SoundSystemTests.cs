/*
 * Plays sounds through SoundSystem and checks them in two ways: by the log entries, which this
 * class receives and keeps as notes, and by the levels and samples of Sounds.Mixer. The
 * constructor creates the system, registers the log and waits until the main mode is ready. At
 * that point only some sounds can be played, so tests that need those of the game call StartGame
 * first. Loading and fading take frames, so tests must let frames pass before they look at the
 * outcome. TakeNotes also empties the notes, so each call shows what was started since the last.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using Quorlane.ContentBuilder.Music;
using Quorlane.Engine;
using Quorlane.GameCore;
using static Quorlane.Client.Sound.SoundSystem.OptionVolumeType;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.Tests;

/// <summary>Tests the sound system with the real audio server and mixer, but without a sound device.</summary>
public class SoundSystemTests : CoreTest, SoundSystem.ILog
{
    static SoundSystem System => SoundSystem.Instance;

    public SoundSystemTests()
    {
        SoundSystem.CreateInstance(true);
        System.SetLogInterface(this);
        System.InitializeGameMainMode();
        FramesUntil(System.IsReady);
    }

    /// <summary>
    /// Cuts off the leading "Sound ", which leaves notes such as "Play. BGM_TITLE". A shorter entry
    /// would throw.
    /// </summary>
    void SoundSystem.ILog.AddLog(string log) => AddNote(log["Sound ".Length..]);

    /// <summary>
    /// Looks at the condition before each frame, so one that already holds costs no time. After 300
    /// frames the test fails instead of hanging.
    /// </summary>
    static void FramesUntil(Func<bool> isSo)
    {
        for (int frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < 300, "It never happens.");
            Frames();
        }
    }

    static void StartGame(bool noVoice = false)
    {
        SoundAulo.Instance.SetNoVoice(noVoice);
        var start = SoundAulo.Instance.StartGame();
        // No frame has passed since the start was asked for, so the banks cannot be ready and the
        // effect must be refused.
        Assert.False(System.PlaySe("SE_SYS_DECIDE"), "It plays while the banks load.");
        FramesUntil(() => start.IsDone);
    }

    [Fact]
    public void Every_sound_is_heard_where_its_bank_is_loaded()
    {
        System.PlayBgm("BGM_TITLE", 0, 0);
        System.PlayEnv("ENV_SYS_TITLE_FIRE_LP", 0, 0);
        System.PlaySe("SE_SYS_DECIDE");
        // This effect has no loaded bank yet, so it leaves no note. After StartGame the same call
        // succeeds.
        System.PlaySe("SE_SYS_NG");
        Assert.Equal("Play. BGM_TITLE Play. ENV_SYS_TITLE_FIRE_LP Play. SE_SYS_DECIDE", TakeNotes());
        FramesUntil(() => !System.IsPlaySe("SE_SYS_DECIDE") && Sounds.Mixer.Level.X > 0);

        StartGame();
        Assert.True(System.PlayBgm("BGM_HOME", 0, 1));
        Assert.True(System.PlaySe("SE_SYS_NG"));
        Assert.True(System.PlayVoice("VO_090_AI_02"));
        Assert.False(System.PlayVoice("VO_HORN_GO"));
        // The bank is found from the name of the voice: VO_HORN_GO brings in VO_HORN, the bank
        // that is destroyed below.
        System.RequestLoadBankFromVoiceSymbol("VO_HORN_GO");
        var loaded = System.AllWaitRequestLoadBank();
        FramesUntil(() => loaded.IsDone);
        Assert.True(System.PlayVoice("VO_HORN_GO"));
        System.DestroyBank("VO_HORN");
        Assert.False(System.PlayVoice("VO_HORN_GO"));
        Assert.Equal("Play. BGM_HOME Play. SE_SYS_NG Play. VO_090_AI_02 Play. VO_HORN_GO", TakeNotes());

        var back = System.CloseGameMainMode();
        FramesUntil(() => back.IsDone);
        Assert.False(System.IsAllPlayBgm());
        System.PlayBgm("BGM_HOME", 0, 0);
        System.PlayBgm("BGM_TITLE", 0, 0);
        // Closing the main mode drops the bank of BGM_HOME but keeps that of BGM_TITLE.
        Assert.Equal("Play. BGM_TITLE", TakeNotes());
    }

    [Fact]
    public void Options_count_at_once_and_bring_music_back()
    {
        System.PlayBgm("BGM_TITLE", 1, 0);
        // Options count in tenths, so 3 becomes a group volume of 0.3.
        System.SetOptionVolume(BGM, 3);
        Frames(2);
        Assert.Equal(0.3f, Sounds.Group("BGM").Volume, 0.001f);
        System.StopBgm(1, 1);
        Frames(30);
        // The music is asked for again in the midst of its fade of one second. The next 40 frames
        // pass the moment at which the old fade would have ended it.
        Assert.True(System.PlayBgm("BGM_TITLE", 1, 0));
        Frames(40);
        Assert.True(System.IsPlayBgm(1), "Music that faded away when it was wanted again is gone.");

        // Volume 0 stops the music but remembers it. An ambient sound asked for meanwhile is
        // remembered too, and both start once the volume rises.
        System.SetOptionVolume(BGM, 0);
        Assert.False(System.IsAllPlayBgm());
        System.PlayEnv("ENV_SYS_TITLE_FIRE_LP", 0, 0);
        TakeNotes();
        System.SetOptionVolume(BGM, 7);
        Assert.Equal("Play. BGM_TITLE Play. ENV_SYS_TITLE_FIRE_LP", TakeNotes());
        System.SetOptionVolume(BGM, 2);
        System.SetOptionVolume(SE, 0);
        Assert.True(System.PlaySe("SE_SYS_DECIDE"));
        Assert.Equal("", TakeNotes());
        // At volume 0 PlaySe returns true without starting anything. This call starts the effect
        // all the same, and the callback adds the second name to the notes.
        System.PlaySeStartCallback("SE_SYS_DECIDE", notice => AddNote(notice.EventName));
        Frames(4);
        Assert.Equal("Play. SE_SYS_DECIDE SE_SYS_DECIDE", TakeNotes());
    }

    [Fact]
    public void Effects_share_their_players_and_many_of_one_are_one()
    {
        StartGame();
        string[] effects = ["SE_SYS_START", "SE_MO_STAIR", "SE_SYS_REWARD", "SE_MO_MONEY", "SE_ST_HEAL_HARA", "SE_SYS_WINDOW"];
        Assert.All(effects, effect => Assert.True(System.PlaySe(effect)));
        // The same effect is refused in the frame in which it began, and accepted again five
        // frames later.
        Assert.False(System.PlaySe(effects[0]));
        // A true from PlaySe does not promise that the effect is heard: all six were accepted, but
        // the last two are not playing.
        Assert.Equal([true, true, true, true, false, false], effects.Select(System.IsPlaySe));
        Frames(5);
        Assert.True(System.PlaySe(effects[0]));
    }

    [Fact]
    public void All_else_is_silent_during_a_jingle()
    {
        StartGame();
        // Half a second of silence serves as the jingle. It goes into a bank that StartGame has
        // loaded, so it must come after that call.
        Bundles.Load("bank_bgm").Put("ME_TEST", SoundEncoder.Encode("ME_TEST", new Vector2[SoundClip.Rate / 2]));
        System.PlayBgm("BGM_HOME", 0, 0);
        // The second round shows that the music's volume is restored in full and can be lowered
        // again.
        for (int again = 0; again < 2; again++)
        {
            TakeNotes();
            System.PlayMe("ME_TEST");
            Assert.Equal("Play. ME_TEST", TakeNotes());
            Frames(20);
            Assert.Equal((0, 0.5f), (Sounds.Group("BGM").Volume, Sounds.Group("ME").Volume));
            Frames(40);
            Assert.Equal(0.5f, Sounds.Group("BGM").Volume);
        }
    }

    /// <summary>
    /// `expected` lists how loud the sound is three times: with the first tone, while the second tone replaces it, and with the second tone alone.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, "0.25 0.25 0.25")]
    [InlineData(0, 1, 0, "0.25 0.31 0.25")]
    [InlineData(0, 1, 1, "0.25 0.25 0.25")]
    [InlineData(1, 1, 0, "0.25 0.31 0.25")]
    public void Sounds_come_and_go_without_a_change_of_others(int channel, float fadeOut, float fadeIn, string expected)
    {
        StartGame();
        // Both tones have an amplitude of 0.5, which the group volume of 0.5 turns into 0.25.
        // Their different wavelengths let them add up by their squares. Halfway through a fade a
        // tone keeps about 0.71 of its amplitude, so one full and one fading tone give 0.25 × √1.5
        // = 0.31, and two fading ones give 0.25 again.
        foreach (var (name, wave) in new[] { ("BGM_LOW", 192), ("BGM_HIGH", 96) })
            Bundles.Load("bank_bgm")
                .Put(name, SoundEncoder.Encode(name, [.. Enumerable.Range(0, 3 * SoundClip.Rate).Select(i => new Vector2(MathF.Sin(i * MathF.Tau / wave) / 2))]));
        System.PlayBgm("BGM_LOW", channel, 0);
        Frames(10);
        string heard = Loudness();
        System.StopBgm(channel, fadeOut);
        System.PlayBgm("BGM_HIGH", 1 - channel, fadeIn);
        Frames(30);
        heard += Loudness();
        Frames(40);
        Assert.Equal(expected, (heard + Loudness()).Trim());
        Assert.False(System.IsPlayBgm(channel));
        System.AllFadeout(1);
        Frames(10);
        // Stops the sounds in the midst of their fade, and silence must follow within a few
        // frames.
        System.AllStop();
        Frames(5);
        Assert.Equal(" 0.00", Loudness());
    }

    /// <summary>
    /// Mixes a fiftieth of a second and takes the root of twice the mean square, which is the
    /// amplitude for a sine. It reads only the X side. Mixing by hand also moves the sounds
    /// onwards.
    /// </summary>
    static string Loudness()
    {
        var moment = new Vector2[SoundClip.Rate / 50];
        Sounds.Mixer.Mix(moment);
        return $" {MathF.Sqrt(2 * moment.Average(frame => frame.X * frame.X)):F2}";
    }

    [Fact]
    public void Music_that_changes_at_once_leaves_nothing_behind()
    {
        System.PlayBgm("BGM_TITLE", 0, 0);
        // Takes over channel 0 from music that has only just been asked for. If the first were
        // forgotten while still starting, StopBgm could not reach it, and it would show in the
        // level after the five seconds mixed below.
        System.PlayBgm("ENV_SYS_TITLE_FIRE_LP", 0, 0);
        Frames(5);
        System.StopBgm(0, 0);
        Frames(5);
        Sounds.Mixer.Mix(new Vector2[SoundClip.Rate * 5]);
        Assert.Equal(0, Sounds.Mixer.Level.X, 0.001f);
    }

    [Theory]
    [InlineData("VO_FLUTE", false, true)]
    [InlineData("VO_FLUTE", true, false)]
    [InlineData("VO_NOBODY", false, false)]
    public void The_core_hears_of_every_bank_that_it_asks_for(string bank, bool noVoice, bool isThere)
    {
        StartGame(noVoice);
        ToNativeController.CreateInstance();
        var toCore = ToNativeController.Instance;
        // Begin must come before the requests and End after them, as the events are expected
        // between these two marks. Execute then passes them on to the core.
        toCore.Begin();
        System.RequestLoadBank(bank, false);
        System.RequestLoadBank(bank, true);
        var loaded = System.AllWaitRequestLoadBank();
        FramesUntil(() => loaded.IsDone);
        Assert.Equal(isThere, SoundAulo.Instance.GetAudioBank(bank) != null);
        toCore.End();
        toCore.Execute();
        ToNativeController.DeleteInstance();
        // Two requests for one bank give a single event, and it also comes if the bank is unknown
        // or voices are turned off. Otherwise the core would wait for it in vain.
        uint[] expected = [(uint)BEGIN, (uint)SOUND__LOAD_FINISHED, Crc32.Of(bank), (uint)END];
        Assert.Equal(expected, MemoryMarshal.Cast<byte, uint>(EntryPoints.Core.Events).ToArray());
    }
}
