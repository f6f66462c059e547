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

    /// <summary>Marks the square that is chosen.</summary>
    public SceneObject selectWaku_ { get; set; } = null!;

    /// <summary>A stamp on a square whose reward the player has, and one that comes down just now.</summary>
    public SceneObject allReady_ { get; set; } = null!;
    public Animator acquisition_ { get; set; } = null!;

    [NotAuthored] public KorvoMissionStateParameter? mission { get; private set; }

    /// <param name="acquisition">Its reward has just been received.</param>
    public void Set(KorvoMissionStateParameter mission, bool acquisition)
    {
        this.mission = mission;
        isDone = MissionList.IsReceived(mission) || acquisition;
        captionText_.Text = GameData.KorvoCharToString(mission.caption);
        informationText_.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)mission.xid).expla);
        numberText_.Text = MissionImageWindowParam.ProgressOf(mission);
        allReady_.Active = isDone;
        informationText_.Object.Active = !isDone;
        if (acquisition) acquisition_.Restart();
        SetSelect(false);
    }

    public void SetSelect(bool select)
    {
        selectWaku_.Active = select;
        back_.Color = Theme.Color(isDone ? "bingo-done" : select ? "bingo-chosen" : "bingo-open");
    }
}
