/*
 * Plays short scripts in the running game and checks what they do to sounds, curtains, light,
 * camera and effects, and what is left of it after the scene. Play wraps the text into a scene,
 * runs it to its end and can stop in between, when the script prints "end" or "changed", to let a
 * test look at the game. Sounds and printed words go into the same list of notes, so their order
 * can be compared in one string. What Play reads while it waits for such a word is gone from the
 * notes afterwards.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Api;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;

namespace Quorlane.Tests;

/// <summary>Tests what scripts can do to sounds, curtains, light and camera. Afterwards the game must have everything back as before.</summary>
public sealed class SceneCommandTests : GameTest, SoundSystem.ILog
{
    readonly Scripts before = Scripts.Shared;

    public SceneCommandTests()
    {
        EnterGame();
        // PlayBgm is called again until it returns true. The log interface is set only after that,
        // so the first start of BGM_HOME is not in the notes of any test.
        FramesUntil(() => SoundSystem.Instance.PlayBgm("BGM_HOME", 0, 0));
        SoundSystem.Instance.SetLogInterface(this);
        Log.Written += Hear;
    }

    public override void Dispose()
    {
        // Without this, the handler would go on adding notes to a test that is over.
        Log.Written -= Hear;
        Scripts.Shared = before;
        base.Dispose();
    }

    /// <summary>
    /// Cuts off the first six characters without looking at them: "Sound Play. BGM_HOME" becomes
    /// "Play. BGM_HOME". A shorter text would throw.
    /// </summary>
    void SoundSystem.ILog.AddLog(string log) => AddNote(log["Sound ".Length..]);

    /// <summary>
    /// Notes only what a script prints. Other log lines are left out, so they cannot disturb the
    /// expected strings.
    /// </summary>
    void Hear(LogLevel level, string text)
    {
        const string Says = "A script says: ";
        if (text.StartsWith(Says)) AddNote(text[Says.Length..]);
    }

    /// <summary>
    /// The expected notes hold both what the script does and what the end of the scene puts right.
    /// Fading in BGM_HOME while it plays gives no note, but after BGM_SHOP or a stop, "Play.
    /// BGM_HOME" must follow by itself. Sounds on the second channels have nothing to return to, so
    /// they get a "Stop." instead.
    /// </summary>
    [Theory]
    [InlineData("sound:PlayBgm(SymSound('BGM_HOME'))", "Play. BGM_HOME")]
    [InlineData("sound:FadeInBgm(SymSound('BGM_HOME'), TimeSec(1))", "")]
    [InlineData("sound:FadeInBgm(SymSound('BGM_SHOP'), TimeSec(1), Volume(0.2))", "Play. BGM_SHOP Play. BGM_HOME")]
    [InlineData("sound:StopBgm() print(sound:IsPlaySe(SymSound('SE_SYS_HINT'))) Wait(sound:WaitBgm_())", "false Play. BGM_HOME")]
    [InlineData("sound:PlaySe(SymSound('SE_SYS_HINT')) Wait(sound:WaitSe_(SymSound('SE_SYS_HINT'))) print('over')", "Play. SE_SYS_HINT over")]
    [InlineData("sound:PlayMe(SymSound('ME_GIFT')) Wait(sound:WaitMe_()) print('over')", "Play. ME_GIFT over")]
    [InlineData("sound:PlayEnv2(SymSound('ENV_DRIP')) sound:PlayBgm2(SymSound('BGM_SHOP'), Volume(1))", "Play. ENV_DRIP Play. BGM_SHOP Stop. BGM_SHOP Stop. ENV_DRIP")]
    [InlineData("Wait(sound:LoadData_(SymSound('BGM_SHOP'))) sound:FadeOut(TimeSec(0)) sound:PlayVoice()", "Play. BGM_HOME", "No matched override function PlayVoice to call")]
    public void Sounds_come_and_go(string script, string heard, string? mistake = null)
    {
        Play("local sound = ScriptBind_Sound() " + script);
        string[] errors = TakeErrors();
        if (mistake == null) Assert.Empty(errors);
        else Assert.Contains(mistake, Assert.Single(errors));
        Assert.Equal(heard, TakeNotes());
        // Waits for the final state: music on channel 0, and silence on the second channels for
        // music and surroundings.
        FramesUntil(() => SoundSystem.Instance is { } sounds && sounds.IsPlayBgm(0) && !sounds.IsPlayBgm(1) && !sounds.IsPlayEnv(1));
    }

    [Fact]
    public void Music_that_is_turned_on_in_a_story_goes_on_after_it()
    {
        var sounds = SoundSystem.Instance;
        sounds.SetOptionVolume(SoundSystem.OptionVolumeType.BGM, 0);
        // The script plays the music at volume 0 and prints "changed"; only then is the volume
        // raised. Play has taken the notes up to "changed", so the "Play. BGM_SHOP" expected below
        // comes from raising the volume, not from the script's own command.
        Play("ScriptBind_Sound():PlayBgm(SymSound('BGM_SHOP')) print('changed') Wait()", () => sounds.SetOptionVolume(SoundSystem.OptionVolumeType.BGM, 5));
        Assert.Equal("Play. BGM_SHOP Stop. BGM_SHOP Play. BGM_HOME", TakeNotes());
    }

    /// <summary>If the script does not wait, the curtain moves while the script goes on.</summary>
    [Theory]
    [InlineData("screen:FadeOutTop_(TimeSec(1), true)", 60, 1)]
    [InlineData("screen:FadeOutTop_(TimeSec(1), false)", 0, 0)]
    [InlineData("screen:FadeOutTop_(TimeSec(0), false)", 0, 1)]
    [InlineData("screen:WaitFade_()", 0, 0)]
    [InlineData("screen:ChangeColorFilter_(Color(1, 0, 0, 0.5), TimeSec(0.5), true)", 30, 0)]
    public void Curtains_take_their_time(string command, int frames, float opacity)
    {
        int begun = 0, ended = 0;
        Log.Written += Count;
        // The last Wait() keeps the scene alive after "end", so that the curtain can be measured
        // before the scene is put away. The colour filter must leave the top curtain at 0.
        Play($"local screen = ScriptBind_Screen() print('begin') Wait({command}) print('end') Wait()", () =>
            Assert.InRange(Fader.Instance.GetParameter(FadeConst.Pattern.TOP).color.A, opacity, opacity + 0.05f));
        Log.Written -= Count;
        // One second is 60 frames here, and half a second is 30. With false as its second argument
        // the command takes no frames, and the curtain has hardly begun to move, which is why up
        // to 0.05 is allowed above the expected opacity. Three more frames are allowed for the
        // steps between the two prints.
        Assert.InRange(ended - begun, frames, frames + 3);

        void Count(LogLevel level, string text)
        {
            if (text.EndsWith("begin")) begun = Clock.Frame;
            if (text.EndsWith("end")) ended = Clock.Frame;
        }
    }

    [Fact]
    public void The_world_is_as_it_was()
    {
        var camera = MainCamera.Instance;
        var sun = GlobalDirectionalLight.Instance.MainDirectionalLight;
        // Gives the light a known colour, to which it must return.
        sun.SetColor(Color.White);
        // The light changes twice on purpose. Afterwards it must be white again, not red, so the
        // colour from before the first change has to be the one that is kept.
        Play("""
            ScriptBind_CameraObj():SetShakeDungeon(Vector2(1, 0), TimeSec(0.1))
            ScriptBind_CameraObj():SetZoom(2, TimeSec(0))
            ScriptBind_MapObj(''):ChangeDungeonColor(Color(1, 0, 0, 1), TimeSec(0))
            ScriptBind_MapObj(''):ChangeLightColor(Color(1, 0, 0, 1), TimeSec(0))
            ScriptBind_MapObj(''):ChangeLightColor(Color(0, 0, 1, 1), TimeSec(0))
            print('changed')
            Wait()
            """, () => Assert.True(camera.IsShake && sun.GetColor() == new Color(0, 0, 1)));
        Assert.False(camera.IsShake);
        Assert.Equal(Color.White, sun.GetColor());
    }

    /// <summary>The effect must move with the speaker, and must disappear when it has finished.</summary>
    [Fact]
    public void Effects_play_beside_whoever_speaks()
    {
        // AllLoadWait_ must come before the character and the effect are used, because Load only
        // begins the loading. The effect is created after BeginTalk, so there is a speaker to whom
        // it can be attached.
        Play("""
            local effects = ScriptBind_Effect()
            ScriptBind_CharaSystem():Load(SymActor('AKARI'), '')
            effects:Load(SymEffect('SPARK'))
            Wait(ScriptBind_System():AllLoadWait_())
            ScriptBind_Window():BeginTalk(SymActor('AKARI'), 0)
            ScriptBind_CharaObj('AKARI'):AppearTo(Vector2(0, 0), Curve(0.2), CharaAppearType.FALL_DOWN, WindowAppearType.RISE_UP)
            effects:Create('sparks', SymEffect('SPARK'))
            effects:Play('sparks')
            print('end')
            Wait(effects:Wait_('sparks'))
            print('over')
            """, () =>
        {
            // The position is zero relative to the parent, and the parent is the speaker, so the
            // effect moves with her.
            var effect = ScriptFunc_Effect.Instance.FindSlot("sparks")!.TransformObject;
            Assert.Equal((Vector3.Zero, ScenarioScriptManager.Instance.FindProductionDramaCharacter("AKARI")!.TransformObject), (effect.Position, effect.Parent));
        });
        Assert.Equal("over", TakeNotes());
        Assert.Null(ScriptFunc_Effect.Instance.FindSlot("sparks"));
    }

    /// <param name="meanwhile">Called when the script has printed "end" or "changed", to check the game; null for nothing.</param>
    void Play(string script, Action? meanwhile = null)
    {
        // The new script is added to the existing ones, so it can still use them. The text becomes
        // the body of scene_start. Initialize follows once the script is in place, and only then
        // can the scene be started by its name.
        Scripts.Shared = new([.. before.All, new Script("test", $"function scene_start() {script} end", [new GameCore.Stories.Scene("scene")])]);
        ScenarioScriptManager.Instance.Initialize();
        var playing = ScenarioScriptManager.Instance.ExecuteDrama("scene", _bDebug: true, bEpisode: true);
        if (meanwhile != null)
        {
            // TakeNotes empties the list, so the pieces are collected here until the text ends
            // with one of the two words. The script needs a Wait after that word, or the scene may
            // be over before the check.
            string said = "";
            FramesUntil(() => (said += TakeNotes()).EndsWith("end") || said.EndsWith("changed"));
            meanwhile();
        }
        FramesUntil(() => playing.IsDone);
    }
}
