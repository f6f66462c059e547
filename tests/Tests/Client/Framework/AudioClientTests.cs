/*
 * Sends commands through the client, lets frames pass so that the server can carry them out, and
 * then measures what the mixer plays or notes what the callbacks report. The constructor loads a
 * project, a bank and a channel, and puts test tones of known loudness into the bank. Until waits
 * for a status, and Playing uses it to wait for an event. Two tables hold most commands: Doings
 * checks the sound, and Questions checks the answers.
 */
using System.Numerics;
using Quorlane.Client.Framework.Aulo;
using Quorlane.Client.Framework.Native;
using Quorlane.ContentBuilder.Music;
using Quorlane.Engine;
using static Quorlane.Client.Framework.Aulo.AudioPartStatus;

namespace Quorlane.Tests.Framework;

/// <summary>Tests the audio client together with the real server and mixer, and checks what they play.</summary>
public class AudioClientTests : EngineTest
{
    /// <summary>
    /// The peak of the test tones. Expected values are written as parts of it.
    /// </summary>
    const float Loud = 0.5f;

    /// <summary>
    /// The loop covers 14400 - 4800 = 9600 samples, which is 100 whole waves of 96, so the tone
    /// goes on evenly where it jumps back.
    /// </summary>
    static readonly SoundClip tone = Tone(null), endless = Tone(new(4800, 14400)), brief = Tone(null, 0.05f);

    readonly AudioProject project;
    readonly AudioBank bank;
    readonly AudioChannel channel;

    /// <summary>
    /// The order matters: the file name is set before AudioProject is first read, and the project
    /// must be available before its bank and channel are asked for. The first assertion makes sure
    /// that no project is left from another test.
    /// </summary>
    public AudioClientTests()
    {
        AuloSetting.ProjectFileName = "AuloProject.json";
        Assert.False(AudioControlManager.IsAudioProjectAvailable);
        AudioControlManager.SetSampleRate(SoundClip.Rate);
        project = AudioControlManager.AudioProject;
        Until(project, Available);
        bank = project.GetBank("bank_boot");
        channel = project.GetChannel("SE");
        Until(bank, Available);
        Until(channel, Available);
        var sounds = Bundles.Load("bank_boot");
        // The tones stand in under the names of events, so that playing such an event gives a
        // known loudness.
        sounds.Put("SE_TONE", tone);
        sounds.Put("SE_BRIEF", brief);
        sounds.Put("ENV_TONE", endless);
    }

    /// <summary>
    /// A sine with 96 samples a wave, the same in both ears. Sample 24 is a quarter of a wave and
    /// reaches Loud exactly, so any stretch of 96 samples contains the peak.
    /// </summary>
    static SoundClip Tone(SoundLoop? loop, float seconds = 3) =>
        SoundEncoder.Encode("tone", [.. Enumerable.Range(0, (int)(seconds * SoundClip.Rate)).Select(i => new Vector2(Loud * MathF.Sin(i * MathF.Tau / 96)))], loop);

    static void Until(AudioPart part, AudioPartStatus status) => Until(() => part.Status == status);

    /// <summary>
    /// Gives up after 100 frames, so that a change that does not come fails the test instead of
    /// blocking it.
    /// </summary>
    static void Until(Func<bool> isSo)
    {
        for (int frame = 0; !isSo(); frame++)
        {
            Assert.True(frame < 100, "It never happens.");
            Frames();
        }
    }

    /// <summary>Returns how loud the sound is in each ear, after all commands were carried out.</summary>
    static Vector2 Loudness() => LoudnessOfParts()[^1];

    /// <summary>Plays a tenth of a second in eight parts. Returns how loud each part is in each ear.</summary>
    static Vector2[] LoudnessOfParts()
    {
        // Gives the commands time to reach the server and take effect before anything is measured.
        Frames(6);
        var heard = new Vector2[SoundClip.Rate / 10];
        Sounds.Mixer.Mix(heard);
        // Takes the highest sample of a part, not its average. The parts let a test see changes
        // within the tenth of a second, and the last one is the furthest from any fade at the
        // start.
        return [.. heard.Chunk(heard.Length / 8).Select(moment => moment.Aggregate(Vector2.Zero, Vector2.Max))];
    }

    /// <summary>
    /// The table is static, so the actions get the test instance as t. Distance divides the
    /// loudness, and the far ear gets a fifth: at (-2, 0, 0) the left ear hears Loud / 2 and the
    /// right one Loud / 10. Tracks add up: 0.25 + 0.5 = 0.75, and 0.25 remains when track 1 is
    /// silent.
    /// </summary>
    public static TheoryData<string, Action<AudioClientTests>, float, float> Doings => new()
    {
        { "play", t => t.Play(), Loud, Loud },
        { "play what is not there", t => t.bank.PlayEvent("SE_NOTHING"), 0, 0 },
        { "stop", t => t.Play().Stop(), 0, 0 },
        { "stop before the server knows of it", t => t.bank.PlayEvent("SE_TONE")!.Stop(0), 0, 0 },
        { "stop all of the bank", t => { t.Play(); t.bank.StopBankEvents(); }, 0, 0 },
        { "stop all", t => { t.Play(); AuloFunction.StopAll(null); }, 0, 0 },
        { "destroy", t => AuloFunction.EventDestroy(t.Play().EventId, null), 0, 0 },
        { "unload", t => { t.Play(); t.bank.Unload(); }, 0, 0 },
        { "pause", t => t.Play().Pause(), 0, 0 },
        { "resume", t => { var e = t.Play(); e.Pause(); e.Resume(); }, Loud, Loud },
        { "pause all", t => { t.Play(); t.project.PauseAll(); }, 0, 0 },
        { "resume all", t => { t.Play(); t.project.PauseAll(); t.project.ResumeAll(); }, Loud, Loud },
        { "pause all at once", t => { t.Play(); t.project.PauseAllImmediate(); }, 0, 0 },
        { "come back from the background while paused", t => { t.Play(); t.project.PauseAll(); AuloFunction.NotifySuspend(1); AuloFunction.NotifySuspend(0); }, 0, 0 },
        { "come back from the background", t => { t.Play(); AuloFunction.NotifySuspend(1); AuloFunction.NotifySuspend(0); }, Loud, Loud },
        { "soften the channel", t => { t.Play(); t.channel.SetVolume(0.5f); }, Loud / 2, Loud / 2 },
        { "soften the event", t => AuloFunction.SetEventVolume(t.Play().EventId, 0.5f, 0, null), Loud / 2, Loud / 2 },
        { "soften everything", t => { t.Play(); AuloFunction.SetMasterVolume(0.5f, 0.05f, null); }, Loud / 2, Loud / 2 },
        { "play far ahead", t => t.PlayAt(new(0, 0, 5)), Loud / 5, Loud / 5 },
        { "play to the right", t => t.PlayAt(new(1, 0, 0)), Loud / 5, Loud },
        { "wander to the left", t => t.PlayAt(new(1, 0, 0)).Panning(new(-2, 0, 0), 0.05f), Loud / 2, Loud / 10 },
        { "play two tracks", t => t.PlayTracks(0.25f, 0.5f), Loud * 0.75f, Loud * 0.75f },
        { "silence one track", t => t.PlayTracks(0.25f, 0.5f).SetMultitrackVolume(1, 0, 0), Loud / 4, Loud / 4 },
    };

    [Theory, MemberData(nameof(Doings))]
    public void What_commands_do_is_heard(string what, Action<AudioClientTests> act, float left, float right)
    {
        act(this);
        var heard = Loudness();
        // Compares both ears at once and allows a small distance. The message names the row and
        // what was heard.
        Assert.True(Vector2.Distance(heard, new(left, right)) < 0.02f, $"{what}: {heard}");
    }

    [Fact]
    public void A_hall_rings_on()
    {
        channel.CreateEffectChainAndConnectToMixgroup("HALL");
        var played = Play();
        // Called for its effect, not its result: mixing a tenth of a second fills the hall with
        // sound.
        Loudness();
        played.Stop(0);
        // The event has stopped, so what is still heard comes from the effect. Without its wet
        // part there must be silence.
        Assert.True(Loudness().X > 0.005f);
        channel.SetEffectParameter(0, AudioParamType.WetLevel, 0);
        Assert.Equal(0, Loudness().X, 1e-4f);
    }

    [Fact]
    public void A_dream_comes_in_waves()
    {
        channel.CreateEffectChainAndConnectToMixgroup("DREAM");
        Play();
        channel.SetEffectParameter(0, AudioParamType.Amplitude, 1);
        channel.SetEffectParameter(0, AudioParamType.Frequency, 10);
        // Switches the second effect off, so that only the waves of the first are measured.
        channel.EnableEffect(1, false);
        // Ten waves a second put one whole wave into the tenth of a second, so at least one of the
        // eight parts must be quiet.
        Assert.True(LoudnessOfParts().Min(moment => moment.X) < Loud / 5);
        channel.EnableEffect(0, false);
        // With the effect off even the quietest part is as loud as the plain tone.
        Assert.Equal(Loud, LoudnessOfParts().Min(moment => moment.X), 0.02f);
    }

    [Fact]
    public void An_event_tells_of_its_life()
    {
        // Declared first because the callbacks refer to it. They run in later frames, when it has
        // been assigned.
        AudioEvent? played = null;
        played = bank.PlayEvent("SE_BRIEF", notice => AddNote($"start {notice.BankName} {notice.EventName} {notice.EventId == played!.EventId}"),
            notice => AddNote($"end {notice.EventId == played!.EventId}"), () => AddNote($"success {played!.Status}"), () => AddNote("error"));
        // The client numbers its instances at once, but EventId stays at -1 until the server has
        // given one.
        Assert.Equal((1, Initialization, -1), (played!.EventInstanceId, played.Status, played.EventId));
        Until(() => played.Status == Ended);
        Assert.Equal((true, -1), (played.PlayCompleted, played.EventId));
        // Success is reported while the status is still Initialization, before the start. EventId
        // is valid in both notices and returns to -1 only afterwards.
        Assert.Equal("success Initialization start bank_boot SE_BRIEF True end True", TakeNotes());

        // An unknown name still gives an event, which fails later and calls only the error
        // callback. It also uses up an instance number.
        played = bank.PlayEvent("SE_NOTHING", _ => AddNote("start"), _ => AddNote("end"), () => AddNote("success"), () => AddNote("error"))!;
        Until(() => played.Status == InitializationError);
        Assert.Equal((2, "error"), (played.EventInstanceId, TakeNotes()));

        played = bank.PlayEvent("SE_TONE", fadeTime: 0.1f)!;
        Until(() => played.Status == Available);
        // With a fade the event stays in Finalization until the sound has died away, which takes
        // more than four frames here.
        played.Stop();
        Assert.Equal(Finalization, played.Status);
        Frames(4);
        Assert.Equal(Finalization, played.Status);
        Until(() => played.Status == Ended);
    }

    [Fact]
    public void Banks_come_and_go_in_the_order_of_the_wishes()
    {
        bank.Unload();
        // The bank refuses events from the moment of Unload, before the server has finished.
        Assert.Null(bank.PlayEvent("SE_TONE"));
        var again = project.GetBank("bank_boot");
        // A bank on its way out is not given out again. The new one refuses events until it is
        // available itself.
        Assert.NotSame(bank, again);
        Assert.Null(again.PlayEvent("SE_TONE"));
        Until(again, Available);
        Until(bank, Ended);
        var names = again.GetEventNames();
        Until(names, Available);
        Assert.Contains("SE_SYS_DECIDE", names.EventNames);

        // The first project file does not know this bank. After the update it must be asked for
        // anew, because the failed one does not recover.
        var unknown = project.GetBank("bank_se");
        Until(unknown, InitializationError);
        var more = project.UpdateProject("AdditionalBank_A.json");
        Until(() => more.IsDone);
        Until(project.GetBank("bank_se"), Available);

        var tearDown = project.TearDown();
        // A second wish to tear down returns null while the first is under way.
        Assert.Null(project.TearDown());
        Until(project, Ended);
        Assert.True(tearDown!.IsSuccess);
        // Once the old project has ended, the property gives a new one.
        Assert.NotSame(project, AudioControlManager.AudioProject);
    }

    [Fact]
    public void Loops_report_their_marks()
    {
        // Set before the event starts, so that the first mark is not missed. The range cuts off
        // the part that the tags have in common.
        AuloFunction.SetMarkerFoundCallback(answer => AddNote(answer.markerTag["XIPH_CUE_LOOP".Length..]));
        bank.PlayEvent("ENV_TONE");
        Frames(36);
        // The loop ends after 14400, 24000 and 33600 samples played. Two ends and a third start
        // mean that 36 frames lie between the last two of these.
        Assert.Equal("START END START END START", TakeNotes());
    }

    /// <summary>
    /// The expected text is the result code and then the value. 0 stands for success and 1 for
    /// refusal, as for an unknown event, channel or project.
    /// </summary>
    public static TheoryData<string, Action<AudioClientTests, Action<AuloResult, object?>>, string> Questions => new()
    {
        { "volume of all", (_, say) => AuloFunction.GetMasterVolume(a => say(a, a.volume)), "0 1" },
        { "volume of an event", (t, say) => AuloFunction.GetEventVolume(t.Play().EventId, a => say(a, a.volume)), "0 1" },
        { "an event plays", (t, say) => AuloFunction.IsEventPlaying(t.Play().EventId, a => say(a, a.isPlaying)), "0 True" },
        { "no event plays", (_, say) => AuloFunction.IsEventPlaying(99, a => say(a, a.isPlaying)), "0 False" },
        { "memory", (_, say) => AuloFunction.GetCurrentMemoryUsage(a => say(a, a.usedBytes > 100_000)), "0 True" },
        { "memory reports", (_, say) => AuloFunction.SetMemoryReporting(1, a => say(a, "")), "0 " },
        { "a key", (_, say) => AuloFunction.SetExternalAudioDataCallback(new byte[16], a => say(a, "")), "0 " },
        { "another rate", (_, say) => AuloFunction.SetSampleRate(44100, a => say(a, "")), "1 " },
        { "no such event", (_, say) => AuloFunction.EventPause(99, a => say(a, "")), "1 " },
        { "no such channel", (_, say) => AuloFunction.GetChannelVolume(99, a => say(a, a.volume)), "1 0" },
        { "no such effect", (_, say) => AuloFunction.EnableEffect(0, true, 5, a => say(a, "")), "1 " },
        { "no such project", (t, say) => { AuloFunction.InitProject("Nobody.json", a => say(a, "")); Frames(); t.TakeErrors(); }, "1 " },
        { "no music", (_, say) => AuloFunction.IsUserMusicActive(a => say(a, a.IsActive)), "0 False" },
        { "music", (_, say) => { AudioControlManager.MediaPlayer.Play(AudioMediaPlayerPlayType.Shuffle); AuloFunction.IsUserMusicActive(a => say(a, a.IsActive)); }, "0 True" },
        { "paused music", (_, say) =>
            {
                var player = AudioControlManager.MediaPlayer;
                player.Play(AudioMediaPlayerPlayType.Normal);
                player.Pause();
                // Asked between Pause and Resume: paused music does not count as active.
                AuloFunction.IsUserMusicActive(a => say(a, a.IsActive));
                player.Resume();
                player.Stop();
            }, "0 False" },
        { "music of no kind", (_, say) => AuloFunction.PlayMediaPlayer(AudioMediaPlayerPlayType.Invalid, a => say(a, "")), "1 " },
    };

    [Theory, MemberData(nameof(Questions))]
    public void Every_question_has_its_answer(string what, Action<AudioClientTests, Action<AuloResult, object?>> ask, string answer)
    {
        ask(this, (result, value) => AddNote($"{result.Result} {value}"));
        Frames(2);
        // The name of the question stands on both sides, so that a failure shows which row it was.
        Assert.Equal((what, answer), (what, TakeNotes()));
    }

    [Fact]
    public void A_refused_command_ends_the_part()
    {
        var rate = new SetSampleRate(8000);
        // Nothing has been started, so there is nothing to end.
        Assert.Null(rate.Finalized());
        // Attached before the command starts, so that its failure cannot be missed.
        rate.JobFailed += (sender, args) => AddNote($"{sender == rate} {args.Notice.Name} {args.Notice.ErrorObj!.ErrorCode} {args.Notice.ErrorObj.ErrorMessage}");
        Assert.NotNull(rate.Initialized());
        // A part can be started only once, and a second call returns null.
        Assert.Null(rate.Initialized());
        Until(rate, InitializationError);
        Assert.Equal("True SetSampleRate 1 SetSampleRate: ", TakeNotes());
        // The refusal has already ended the part, so it cannot be finalized either.
        Assert.Null(rate.Finalized());
    }

    /// <summary>
    /// These three return only when the event is available, so its EventId can be used at once. A
    /// test of what happens earlier must call the bank itself.
    /// </summary>
    AudioEvent Play() => Playing(bank.PlayEvent("SE_TONE"));
    AudioEvent3D PlayAt(Vector3 place) => Playing(bank.PlayEvent3D("SE_TONE", place));
    /// <summary>
    /// The place in the list is the number of the track: SE_TONE is 0 and ENV_TONE is 1.
    /// </summary>
    MultitrackAudioEvent PlayTracks(params float[] volumes) => Playing(bank.PlayMultitrackFromEvent(["SE_TONE", "ENV_TONE"], volumes));

    static T Playing<T>(T? played) where T : AudioEvent
    {
        // The bank returns null if it is not available, and the test then fails here with an
        // exception.
        Until(() => played!.IsAvailable);
        return played!;
    }
}
