namespace Quorlane.Client.Features.Missions;

/// <summary>One square of a bingo card.</summary>
public sealed class BingoSheetImpl : Component
{
    bool isDone;

    public Label captionText_ { get; set; } = null!;
    public Label informationText_ { get; set; } = null!;
    public Label numberText_ { get; set; } = null!;
    public AppButton sheetButton_ { get; set; } = null!;
    public Image back_ { get; set; } = null!;

    /// <summary>The frame around the square while it is selected.</summary>
    public SceneObject selectWaku_ { get; set; } = null!;

    /// <summary>The stamp on a square whose reward the player has received.</summary>
    public SceneObject allReady_ { get; set; } = null!;
    /// <summary>The animation of the stamp at the moment when the player receives the reward.</summary>
    public Animator acquisition_ { get; set; } = null!;

    [NotAuthored] public KorvoMissionStateParameter? mission { get; private set; }

    /// <param name="isReceivedNow">Whether the player has received the reward just now.</param>
    public void Set(KorvoMissionStateParameter mission, bool isReceivedNow)
    {
        this.mission = mission;
        isDone = MissionList.IsReceived(mission) || isReceivedNow;
        captionText_.Text = GameData.KorvoCharToString(mission.caption);
        informationText_.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)mission.xid).expla);
        numberText_.Text = MissionImageWindowParam.ProgressOf(mission);
        // "allReady_" is the stamp on a finished square, and "acquisition_" the animation in which it appears.
        allReady_.Active = isDone;
        informationText_.Object.Active = !isDone;
        if (isReceivedNow) acquisition_.Restart();
        SetSelect(false);
    }

    public void SetSelect(bool select)
    {
        selectWaku_.Active = select;
        string openColor = select ? "bingo-chosen" : "bingo-open";
        back_.Color = Theme.Color(isDone ? "bingo-done" : openColor);
    }
}
