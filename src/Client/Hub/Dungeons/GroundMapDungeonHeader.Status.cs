/*
 * Turns the state of a dungeon into a background colour, a line gradient and at most one mark.
 * FindStatus checks the states in order of priority and returns at the first that applies;
 * ShowStatus then puts the result on the screen. A state further down is therefore hidden by those
 * above it.
 */
using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// Shows the state of a dungeon, such as closed or suspended, with a colour and a text.
public sealed partial class GroundMapDungeonHeader
{
    enum Mark { None, WaitsForRescue, New, Closed, Suspended }

    static readonly Color rescueColor = new(0.46f, 0, 0.24f, 0.7f), inProgressColor = new(0.35f, 0.56f, 0.2f, 0.4f), masteredColor = new(0.01f, 0.34f, 0.65f),
        closedColor = new(0.27f, 0.34f, 0.39f);

    void ShowStatus((Color Background, string LineGradient, Mark Mark) status)
    {
        var (background, lineGradient, mark) = status;
        StatusSheet.Color = background;
        // The line behind the header is optional; without it, only the gradient is left out.
        if (bgLine_ != null) bgLine_.GradationParam = ResourceCache.LoadSync<GradationImageParam>("shader", lineGradient);
        bool isRescued = UiaData.Instance.Player.RescueRequest.State == UiaPlayer.CRescueRequest.ERescueState.RESCUED;
        NewText.Active = mark == Mark.New;
        // Both marks share one label, so its text is chosen below by the mark.
        RescueText.Object.Active = mark is Mark.WaitsForRescue or Mark.Suspended;
        if (mark == Mark.Suspended) RescueText.Text = Words.Of(MAP_DUNGEON__TEXT_RESTING);
        else RescueText.Text = Words.Of(isRescued ? MAP_DUNGEON__TEXT_RESCUED : MAP_DUNGEON__TEXT_RESCUE_WAIT);
    }

    (Color Background, string LineGradient, Mark Mark) FindStatus(Const.DungeonCondition condition)
    {
        const string UsualGradient = "DefaultLineGradation";
        var data = GameData.Instance;
        var state = Dungeon.TotalState;
        // IsSuspendDungeon returns a floor, and IsRescueDungeon the dungeon where a party waits for rescue.
        bool isSuspended = data.IsSuspendDungeon(Dungeon.DungeonIndex) != 0;
        bool waitsForRescue = data.IsRescueDungeon() == Dungeon.DungeonIndex;
        // Comes first, so a dungeon that is also suspended or mastered still shows the rescue.
        if (waitsForRescue) return (rescueColor, UsualGradient + "_Red", Mark.WaitsForRescue);
        bool hasPortal = state.portalOpenFloor != 0;
        // An open portal alone gives the same colour as a suspended run, but no mark. The new icon
        // is not shown then either, because its flag is only read at the end.
        if (isSuspended || hasPortal) return (inProgressColor, UsualGradient, isSuspended ? Mark.Suspended : Mark.None);
        bool hasAllStars = state.bookStateStarPoint == MaxStars;
        // All stars count before the closed state, so a mastered dungeon keeps its colour even
        // when it is closed.
        if (hasAllStars) return (ColorForAllStars, UsualGradient + "_Comp", Mark.None);
        // isNewDungeon_ means that the dungeon is about to open while the player watches. Until then, it still looks closed.
        bool looksClosed = condition == Const.DungeonCondition.StatusClose || isNewDungeon_;
        if (looksClosed) return (closedColor, UsualGradient, Mark.Closed);
        bool hasNewIcon = state.bookStateNewIconFlag != 0;
        // Only an open dungeon without any of the states above gets here, and it has no background
        // colour of its own.
        return (Color.Clear, UsualGradient, hasNewIcon ? Mark.New : Mark.None);
    }

    Color ColorForAllStars => Area.IsSubstory ? PresentationUtil.ColorFromString("AD50F466") : masteredColor;
}
