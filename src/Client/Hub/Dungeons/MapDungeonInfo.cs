using Quorlane.Client.Dungeon;

namespace Quorlane.Client.Hub;

/// <summary>The window that shows how players earn points in a dungeon, and how many points they need for each diamond.</summary>
public sealed class MapDungeonInfo : Modal
{
    GroundMapDungeonHeader? header_;

    public SceneObject HeaderHolder { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;
    public Label[] BonusConditions { get; set; } = [];
    public Label[] BonusPoints { get; set; } = [];
    public Image[] BonusStars { get; set; } = [];
    public Label[] ScoreTexts { get; set; } = [];
    public Image Meter { get; set; } = null!;
    public Label MainScore { get; set; } = null!;
    public Label TargetScore { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(dg.dungeon.DataInfo dungeon, world.area.DataInfo area) =>
        Open<MapDungeonInfo>("menu/MapDungeonInfo", info => info.Show(dungeon, area));

    void Show(dg.dungeon.DataInfo dungeon, world.area.DataInfo area)
    {
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_).Init(dungeon, area, isDungeonInfo: true, bgLine: BgLine);
        // Entered is the dungeon that the party would really enter. New players get other versions of the first two dungeons.
        var entered = header_!.Entered;
        long best = dungeon.TotalState.bookStateHighScore64bit;
        var bonus = entered.BonusData;
        var scoresForStars = entered.MinScore;
        for (int i = 0; i < BonusStars.Length; i++)
        {
            BonusConditions[i].Text = KorvoV8.GetStringByKorvoCharArray(bonus.str, i);
            BonusPoints[i].Text = $"+{bonus.rate[i]}%";
            ScoreTexts[i].Text = $"{scoresForStars[i]:N0}";
            BonusStars[i].Object.Active = i < dungeon.TotalState.bookStateStarPoint;
        }
        Meter.Fill = ResultScore.FilledPartFor(best, scoresForStars);
        MainScore.Text = $"{best:N0}";
        TargetScore.Text = $"{scoresForStars[^1]:N0}";
    }
}
