using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

// What explains something beside the story.
public sealed partial class ScriptBind_Window
{
    [Pending] public Routine Happy_(SymActor actor, int msgId) => ToCome.Nothing();
    [Pending] public Routine Happy_(SymActor actor, string msg) => ToCome.Nothing();
    [Pending] public Routine CommentarySysMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine CommentarySysMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine CommentarySysAllMsg_(int msgId) => ToCome.Nothing();
    [Pending] public Routine CommentarySysAllMsg_(string msg) => ToCome.Nothing();
    [Pending] public Routine CommentaryTalk_(SymActor actor, int msgId) => ToCome.Nothing();
    [Pending] public Routine CommentaryTalk_(SymActor actor, string msg) => ToCome.Nothing();
    [Pending] public void SetCommentaryPosition(float x, float y) { }
    [Pending] public Routine Narration_(TimeSec timeSec1, TimeSec timeSec2, int msgId) => ToCome.Nothing();
    [Pending] public Routine Narration_(TimeSec timeSec1, TimeSec timeSec2, string msg) => ToCome.Nothing();
    [Pending] public Routine NarrationB_(TimeSec timeSec1, TimeSec timeSec2, int msgId) => ToCome.Nothing();
    [Pending] public Routine NarrationB_(TimeSec timeSec1, TimeSec timeSec2, string msg) => ToCome.Nothing();
    [Pending] public Routine Explanation_(int msgId) => ToCome.Nothing();
    [Pending] public Routine Explanation_(string msg) => ToCome.Nothing();
    [Pending] public Routine ExplanationB_(int msgId) => ToCome.Nothing();
    [Pending] public Routine ExplanationB_(string msg) => ToCome.Nothing();
}
