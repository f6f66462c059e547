/*
 * Runs short Lua scenes in the message window and plays the part of the reader. SetScript wraps a
 * line of script into a scene, Play starts it, and the tests let frames pass until the box shows
 * its mark, note the text and tap. Two tests also open a message with Notice, without a script.
 * The scripts are shared by the whole process, so Dispose puts the former ones back.
 */
using Quorlane.Client.PlayerData;
using Quorlane.Client.Script;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;
using Quorlane.Records;

namespace Quorlane.Tests;

/// <summary>Tests the message window. The player reads the messages one after another, and none may stay when the scene is over.</summary>
public sealed class MessageWindowTests : GameTest
{
    /// <summary>
    /// Field initializers run before the constructors, so this holds the scripts from before any
    /// change.
    /// </summary>
    readonly Scripts before = Scripts.Shared;

    public MessageWindowTests() => EnterGame();

    public override void Dispose()
    {
        Scripts.Shared = before;
        base.Dispose();
    }

    static ScenarioScriptManager Manager => ScenarioScriptManager.Instance;
    static MessageWindow Window => MessageWindow.Instance;
    /// <summary>
    /// Null while no box is visible. Two visible boxes would throw, so each use also checks that
    /// there is at most one.
    /// </summary>
    static MessageBox? Box => Window.objectCtrl_.GetBelow<MessageBox>(includeInactive: false).SingleOrDefault();

    /// <param name="read">The messages that the player closes by a tap.</param>
    [Theory]
    [InlineData("say('a') say('b') close()", "a, b")]
    [InlineData("say('a') Wait(window:KeyWait_()) Wait(window:KeyWait_()) say('b') close()", "a, b")]
    [InlineData("say('a') window:ForceCloseMessage() say('b') close()", "b")]
    [InlineData("close() say('a[K]b|c[CN]') close()", "a, ab, abc")]
    [InlineData("say('  a  \\n\\n  b') close()", "a  \n\nb")]
    [InlineData("say('a') Wait(window:Explanation_('b')) Wait(window:Happy_(SymActor('NOBODY'), 'c')) close()", "a, b, c")]
    [InlineData("Wait(window:Narration_(TimeSec(0.1), TimeSec(0.1), 'a')) say('b') close()", "a, b")]
    [InlineData("say('') close()", "")]
    [InlineData("Wait(window:Talk_('words of a story')) close()", "words of a story")]
    [InlineData("say('a')", "")]
    [InlineData("say('a') say('b') nothing()", "a", "stopped by an error")]
    [InlineData("say('a') window:Talk_('a', 'b', 'c')", "", "No matched override function Talk_ to call")]
    public void Each_message_waits_for_the_tap_of_the_one_before(string source, string read, string? mistake = null)
    {
        var playing = Play(source);
        var taps = new List<string>();
        while (!playing.IsDone)
        {
            // The mark shows that the box waits for a tap. The scene may also end without another
            // message, so both are awaited.
            FramesUntil(() => playing.IsDone || Box?.Mark.Active == true);
            if (playing.IsDone) break;
            if (Box!.Text != "") taps.Add(Box.Text);
            // The mark must not appear before the last letter does. A single message can stop
            // several times: 'a[K]b|c[CN]' is read as a, ab and abc.
            Assert.Equal(Box.Text.Length, Box.Letters);
            Window.OnButtonClick(0);
            // Gives the tap time to work. Otherwise the same text could be noted twice.
            Frames(2);
        }
        Assert.Equal(read, string.Join(", ", taps));
        // Holds for scenes that forget to close the window or break off with an error, too.
        Assert.False(Window.IsOpen);
        string[] errors = TakeErrors();
        if (mistake == null) Assert.Empty(errors);
        else Assert.Contains(mistake, Assert.Single(errors));
    }

    [Fact]
    public void A_skipped_scene_takes_its_message_along()
    {
        var playing = Play("say('a') close()");
        FramesUntil(() => Box?.Mark.Active == true);
        // Cancels while the message waits for a tap that never comes. The scene must end all the
        // same.
        Manager.DebugCancel = true;
        FramesUntil(() => playing.IsDone);
        Assert.False(Window.IsOpen);
    }

    /// <summary>A message can open over the log of a story. Taps must lead to the end of both.</summary>
    [Fact]
    public void A_message_may_come_in_the_midst_of_a_story()
    {
        // Here say opens a box, while talk writes to the log of the story. The two alternate, so
        // the reader has to serve both.
        SetScript("""
            ScriptBind_System():SetSectionCount(2)
            local function talk(text) window:BeginTalk(SymActor('AKARI'), 0) Wait(window:Talk_(text)) end
            say('first') talk('a') say('b') talk('c') Wait(window:TalkNarration_(TimeSec(0), TimeSec(0), 'd')) close()
            """);
        var playing = Manager.ExecuteDrama("scene", true, true);
        var read = new List<string>();
        for (int i = 0; i < 3000 && !playing.IsDone; i++)
        {
            // A waiting box gets the tap first; otherwise the log does. Only texts of the box are
            // noted, which is why "a", "c" and "d" are missing below.
            if (Box?.Mark.Active == true)
            {
                read.Add(Box.Text);
                Window.OnButtonClick(0);
            }
            else DramaLogManager.Instance.OnPointerUp();
            Frames(2);
        }
        Assert.True(playing.IsDone);
        Assert.Equal(["first", "b"], read);
    }

    /// <summary>The player's name may contain letters that are commands in texts. They must have no effect.</summary>
    [Theory]
    [InlineData("はらぺこ", "はらぺこ")]
    [InlineData("[K]a|b<", "［K］a｜b＜")]
    public void Stories_call_the_player_by_name(string name, string called)
    {
        // Must be set before the texts are fetched, as the name is put in then. Letters with a
        // meaning in texts become their full-width forms, such as ［ for [, and so remain plain
        // letters.
        UiaData.Instance.Player.PublicData.Name = name;
        var words = Enumerable.Range(1, 20).Select(number => DramaLogManager.Instance.GetScriptText((int)SymbolHash.Of($"ch07m010_scene02_{number:00}")));
        Assert.Single(words, text => text.StartsWith($"{called}！"));
    }

    [Fact]
    public void Whoever_speaks_last_is_heard()
    {
        var notice = Window.Notice("the core", false, new());
        var playing = Play("say('a') close()");
        FramesUntil(() => Box?.Text == "a" && Box.Mark.Active);
        // The message of the script has replaced the notice, whose routine must end without a tap,
        // or its caller would wait forever.
        Assert.True(notice.IsDone);
        // Closing the window from outside also ends the wait of the scene, so it can run to its
        // end.
        Window.Close(true);
        FramesUntil(() => playing.IsDone);
    }

    [Fact]
    public void The_next_message_is_there_in_the_frame_of_the_tap()
    {
        Play("say('a') say('b') close()");
        FramesUntil(() => Box?.Mark.Active == true);
        Window.OnButtonClick(0);
        // A single frame is allowed, so that no gap is seen between two messages.
        Frames();
        Assert.Equal("b", Box!.Text);
    }

    /// <param name="letters">How many letters are visible in each frame.</param>
    [Theory]
    [InlineData(10, false, false, 8, 9, 10, 10)]
    [InlineData(20, false, true, 15, 16, 20, 20)]
    [InlineData(20, true, false, 20, 20)]
    public void Most_of_a_text_is_there_at_once(int length, bool allAtOnce, bool taps, params int[] letters)
    {
        // Three quarters of the letters are there at once, and then one more comes in each frame:
        // 20 letters start with 15, and 10 start with 8, as 7.5 is rounded up. A tap on an
        // unfinished text does not close it but brings the rest, here two frames later.
        var notice = Window.Notice(new('a', length), allAtOnce, new());
        foreach (int seen in letters)
        {
            Assert.Equal(seen, Box!.Letters);
            if (taps && seen == letters[0]) Window.OnButtonClick(0);
            Frames();
        }
        // The text is complete now, so this tap closes it.
        Window.OnButtonClick(0);
        FramesUntil(() => notice.IsDone);
        Assert.False(Window.IsOpen);
    }

    /// <summary>
    /// Returns while the scene is still running; the caller must let frames pass to bring it on.
    /// </summary>
    Routine Play(string source)
    {
        SetScript(source);
        return Manager.ExecuteSimpleScene("scene");
    }

    void SetScript(string source)
    {
        // Builds on the scripts from before the test, so a second call would replace the test's
        // script and not add to it. The name of the Lua function is that of the scene followed by
        // _start.
        Scripts.Shared = new([.. before.All, new Script("test", $$"""
            local window = ScriptBind_Window()
            local function say(text) Wait(window:SysMsg_(text)) end
            local function close() Wait(window:CloseMessage_(0)) end
            function scene_start() {{source}} end
            """, [new GameCore.Stories.Scene("scene", Curtain.None, Covered.ScreenAndWorld)])]);
        // Must follow the change above, so that the manager starts with the new scripts.
        Manager.Initialize();
        Frames(3);
    }
}
