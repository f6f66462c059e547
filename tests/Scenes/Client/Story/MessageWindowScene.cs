/*
 * Writes a small script scene, plays it and reads its messages one by one. The script waits on
 * each message, and Read taps only when the expected text is complete, so the Read calls must
 * follow the script's order. The shared scripts are replaced for this and put back at the end.
 */
using Quorlane.Client.Script;
using Quorlane.Engine;
using Quorlane.GameCore.Stories;

namespace Quorlane.TestScenes;

/// <summary>
/// Shows all kinds of messages that scripts can show outside of story scenes. Each message waits until the player has read the one before it.
/// </summary>
sealed class MessageWindowScene : GameScene
{
    const string Play = "messages";

    /// <summary>
    /// Taken when the scene is constructed, before any step replaces the shared scripts.
    /// </summary>
    readonly Scripts before = Scripts.Shared;

    static MessageWindow Window => MessageWindow.Instance;
    /// <summary>
    /// Single throws unless exactly one message box is active, so a box left over from another kind
    /// of message is noticed.
    /// </summary>
    static MessageBox Box => Window.objectCtrl_.GetBelow<MessageBox>(includeInactive: false).Single();

    public MessageWindowScene()
    {
        Do("read all news", News.Read);
        Do("write a scene", () =>
        {
            // In a raw string, \n reaches the script as a backslash and an n, and the script turns
            // it into a line break. The function becomes messages_start, after the name of the
            // scene.
            Scripts.Shared = new([.. before.All, new(Play, $"""
                local window = ScriptBind_Window()
                function {Play}_start()
                  Wait(window:SysMsg_("  弁がまわりました。\n  門が開きます。"))
                  Wait(window:SysAllMsg_("足もとに、気をつけて。[K]\nとくに、梅干しの種に。"))
                  Wait(window:NormalTalkActor_(SymActor("AKARI"), "ミナト。お弁当、持った？"))
                  window:SetCommentaryPosition(0, 320)
                  Wait(window:CommentarySysMsg_("道具は、ここから使えます。"))
                  Wait(window:CommentaryTalk_(SymActor("DIVU"), "お知らせします。\nここに、おにぎりがあります。"))
                  Wait(window:Happy_(SymActor("AKARI"), "やった！\n鍋のふたが、ぴったり合った！"))
                  Wait(window:Narration_(TimeSec(0.5), TimeSec(0.5), "下で、時が待っている。"))
                  Wait(window:ExplanationB_("[CN]門は、弁をひねると開く。"))
                  Wait(window:CloseMessage_(0))
                end
                """, [new(Play, Curtain.None, Covered.ScreenAndWorld)])]);
            // Runs after the scripts are replaced, so that the manager can find the new scene.
            ScenarioScriptManager.Instance.Initialize();
        });
        Do("play it", () => { ScenarioScriptManager.Instance.ExecuteSimpleScene(Play); });
        Read("a message", "弁がまわりました。\n門が開きます。");
        // [K] stops the message halfway: this part is read first, and the tap brings the rest
        // below it.
        Read("its first part", "足もとに、気をつけて。");
        Read("all of it", "足もとに、気をつけて。\nとくに、梅干しの種に。");
        Read("somebody speaks", "ミナト。お弁当、持った？");
        Read("a comment", "道具は、ここから使えます。");
        Read("a comment with a face", "お知らせします。\nここに、おにぎりがあります。");
        Read("good news", "やった！\n鍋のふたが、ぴったり合った！");
        Read("words alone", "下で、時が待っている。");
        Read("dark words alone", "門は、弁をひねると開く。");
        Until("the window has closed", () => !Window.IsOpen);
        Do("forget the scene", () => Scripts.Shared = before);
    }

    void Read(string look, string text)
    {
        // Letters reaches the text's length only when all of it is written out. For a text of 11
        // characters, 10 shown letters are still too early to tap.
        Until(look, () => Window.IsOpen && Box.Text == text && Box.Letters == text.Length && Box.Mark.Active);
        Wait(0.6f);
        Look(look);
        Tap("MessageWindow");
    }
}
