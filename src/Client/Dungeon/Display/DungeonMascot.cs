using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The lamp spirit that accompanies every party and comments on what it does. A tap turns its comments off or on.</summary>
public sealed class DungeonMascot : Component
{
    /// <summary>The text and the animation for each comment. The keys are the comment ids that the game core sends.</summary>
    static readonly Dictionary<int, (MESSAGE_MD_DUNGEON Text, string Motion)> comments = new()
    {
        [0] = (DIVU_MSG_NORMAL, "Calm"), [1] = (DIVU_MSG_LOST_WAY, "Lost"), [2] = (DIVU_MSG_FIND_ITEM, "Find"), [3] = (DIVU_MSG_FIND_MONSTER, "Fight"),
        [4] = (DIVU_MSG_RUNABOUT, "Alarm"), [5] = (DIVU_MSG_FIND_STAIR, "Stairs"), [6] = (DIVU_MSG_SEARCH_STAIR, "Explore"),
        [7] = (DIVU_MSG_GOTO_UNKICK_ROOM, "Explore"), [8] = (DIVU_MSG_SEARCH_UNKICK_ROOM, "Explore"), [9] = (DIVU_MSG_ANOTHER_ROOM, "Explore"),
        [10] = (DIVU_MSG_PANIC, "Lost"), [11] = (DIVU_MSG_ANOTHER_ROOM, "Explore"), [12] = (DIVU_MSG_FIND_RESCUE, "Rescue"),
        [13] = (DIVU_MSG_SEARCH_RESCUE, "Rescue"), [15] = (DIVU_MSG_PARTY_DEAD, "Fallen"), [16] = (DIVU_MSG_MONSTER_HOUSE, "Alarm"),
        [17] = (DIVU_MSG_FULL_ITEM, "Full"), [18] = (DIVU_MSG_ANOTHER_ROOM, "Stairs"), [19] = (DIVU_MSG_FIND_ESCAPE, "WayOut"),
        [20] = (DIVU_MSG_TRAP, "Alarm"), [21] = (DIVU_MSG_SEARCH_STAIR, "Stairs"),
    };

    const float AppearTime = 0.15f, VanishTime = 0.4f, TimeToRead = 5;

    int lastComment;
    bool isSilent;
    double readUntil;

    public SceneObject Balloon { get; set; } = null!;
    public Label bazookaStatus_ { get; set; } = null!;
    public Animator bazookaAnime_ { get; set; } = null!;

    public void Comment(int commentId)
    {
        lastComment = commentId;
        if (!comments.TryGetValue(commentId, out var comment)) return;
        bazookaAnime_.Play(comment.Motion);
        if (!isSilent) Say(Words.Of(comment.Text));
    }

    public void OnChangeDispBazookaText() => OnMascotTapped();

    void OnMascotTapped()
    {
        // If a comment of the mascot is still visible, turn its comments off. Otherwise, turn them on, and repeat the last one.
        bool isCommentVisible = Clock.Now < readUntil;
        isSilent = isCommentVisible;
        if (!isSilent)
        {
            Comment(lastComment);
            return;
        }
        readUntil = 0;
        Balloon.StopTweens();
        Balloon.FadeTo(0, AppearTime);
    }

    void Say(string text)
    {
        bazookaStatus_.Text = text;
        readUntil = Clock.Now + TimeToRead;
        Balloon.StopTweens();
        Balloon.FadeTo(1, AppearTime);
        Balloon.FadeTo(0, VanishTime).After(TimeToRead);
    }
}
