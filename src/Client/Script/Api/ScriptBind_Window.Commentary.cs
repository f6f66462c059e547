/*
 * Shows commentary, narration and explanations by passing them to Window. The overloads with a
 * msgId look up the text with Text and call the overload that takes a string, so a change to the
 * string version affects both. The Routine from Window is returned as it is, and a script waits
 * for the message by awaiting it.
 */
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// Functions for messages that explain or narrate something, outside the dialogue of a story.
public sealed partial class ScriptBind_Window
{
    public Routine Happy_(SymActor actor, int msgId) => Happy_(actor, Text(msgId));
    /// <summary>
    /// Window takes the text before the symbol, the reverse of the order in scripts.
    /// </summary>
    public Routine Happy_(SymActor actor, string msg) => Window.Happy(msg, actor.GetSymbol());
    public Routine CommentarySysMsg_(int msgId) => CommentarySysMsg_(Text(msgId));
    /// <summary>
    /// Uses the same notice as CommentarySysAllMsg_; just the bAllAtOnce flag differs.
    /// </summary>
    public Routine CommentarySysMsg_(string msg) => Window.CommentaryNotice(msg, bAllAtOnce: false);
    public Routine CommentarySysAllMsg_(int msgId) => CommentarySysAllMsg_(Text(msgId));
    public Routine CommentarySysAllMsg_(string msg) => Window.CommentaryNotice(msg, bAllAtOnce: true);
    public Routine CommentaryTalk_(SymActor actor, int msgId) => CommentaryTalk_(actor, Text(msgId));
    public Routine CommentaryTalk_(SymActor actor, string msg) => Window.CommentaryTalk(msg, actor.GetSymbol());
    public void SetCommentaryPosition(float x, float y) => Window.SetCommentaryPosition(x, y);
    public Routine Narration_(TimeSec timeSec1, TimeSec timeSec2, int msgId) => Narration_(timeSec1, timeSec2, Text(msgId));
    /// <summary>
    /// The times go on as TimeSec values, without a conversion by GetSec here.
    /// </summary>
    public Routine Narration_(TimeSec timeSec1, TimeSec timeSec2, string msg) => Window.Narration(timeSec1, timeSec2, msg);
    public Routine NarrationB_(TimeSec timeSec1, TimeSec timeSec2, int msgId) => NarrationB_(timeSec1, timeSec2, Text(msgId));
    public Routine NarrationB_(TimeSec timeSec1, TimeSec timeSec2, string msg) => Window.NarrationB(timeSec1, timeSec2, msg);
    public Routine Explanation_(int msgId) => Explanation_(Text(msgId));
    public Routine Explanation_(string msg) => Window.Explanation(msg);
    public Routine ExplanationB_(int msgId) => ExplanationB_(Text(msgId));
    public Routine ExplanationB_(string msg) => Window.ExplanationB(msg);
}
