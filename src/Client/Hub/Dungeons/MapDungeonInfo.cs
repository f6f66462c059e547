namespace Quorlane.Client.Hub;

/// <summary>What brings points in a dungeon, and how many it takes for each diamond.</summary>
public sealed class MapDungeonInfo : Modal
{
    const float EndOfMeter = 16;

    GroundMapDungeonHeader? header_;

    public SceneObject HeaderHolder { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;
    public Label[] BonusConditions { get; set; } = [];
    public Label[] BonusPoints { get; set; } = [];
    public Image[] BonusStars { get; set; } = [];
    public Label[] ScoreTexts { get; set; } = [];

    /// <summary>Stand at the meter where the diamonds are.</summary>
    public SceneObject[] BonusArrows { get; set; } = [];
    public Image Meter { get; set; } = null!;
    public Label MainScore { get; set; } = null!;
    public Label TargetScore { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(dg.dungeon.DataInfo dungeon, world.area.DataInfo area) =>
        Open<MapDungeonInfo>("menu/MapDungeonInfo", info => info.Show(dungeon, area));

    void Show(dg.dungeon.DataInfo dungeon, world.area.DataInfo area)
    {
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_).Init(dungeon, area, isDungeonInfo: true, bgLine: BgLine);
        var (entered, best) = (header_!.Entered, dungeon.TotalState.bookStateHighScore64bit);
        var (bonus, goals, top) = (entered.BonusData, entered.MinScore, entered.MinScore[2]);
        float width = Meter.Object.Rect!.Size.X - EndOfMeter;
        for (int i = 0; i < BonusStars.Length; i++)
        {
            BonusConditions[i].Text = KorvoV8.GetStringByKorvoCharArray(bonus.str, i);
            BonusPoints[i].Text = $"+{bonus.rate[i]}%";
            ScoreTexts[i].Text = $"{goals[i]:N0}";
            BonusStars[i].Object.Active = i < dungeon.TotalState.bookStateStarPoint;
            BonusArrows[i].Position = BonusArrows[i].Position with { X = width * (Share(goals[i]) - 0.5f) };
        }
        Meter.Fill = Math.Min(Share(best), 1);
        (MainScore.Text, TargetScore.Text) = ($"{best:N0}", $"{top:N0}");

        float Share(double score) => top == 0 ? 0 : (float)(score / top);
    }
}
