using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Gacha;

// While the player does not draw, the monitor of the machine shows a picture of the lottery, then each featured character, and then a last picture.
public sealed partial class GroundGachaLottery2
{
    const float PictureTime = 2, LeaveTime = 0.2f;

    GachaDisplayBannerImpl? displayBannerImpl;
    bool stopGachaDisplay;

    /// <summary>The picture of the lottery on the monitor.</summary>
    public Image introduction { get; set; } = null!;

    /// <summary>The index of the featured character that is shown next.</summary>
    internal int displayIndex { get; private set; }
    internal bool displayAnimeBusy { get; private set; }

    void StartGachaDisplay()
    {
        if (displayAnimeBusy) return;
        displayAnimeBusy = true;
        stopGachaDisplay = false;
        Run(UpdateGachaDisplay());
    }

    async Routine StopGachaDisplay()
    {
        stopGachaDisplay = true;
        await Wait.For(() => !displayAnimeBusy);
    }

    async Routine UpdateGachaDisplay()
    {
        var row = gachaSet_!.data.GachaCtrl;
        var featured = new[]
        {
            (row.CharaBanner1, row.CharaName1), (row.CharaBanner2, row.CharaName2), (row.CharaBanner3, row.CharaName3), (row.CharaBanner4, row.CharaName4),
            (row.CharaBanner5, row.CharaName5),
        }.Select(one => (Who: int.TryParse(one.Item1, out int who) ? who : 0, Place: one.Item2)).Where(one => one.Who != 0).ToArray();
        displayBannerImpl ??= Layouts.Create("gacha/gacha_main_display2", displayObject_).Get<GachaDisplayBannerImpl>()!;
        displayBannerImpl.Object.Active = false;
        try
        {
            while (!stopGachaDisplay)
            {
                // Skip the first picture if it would be the same as on the banner below the monitor. Without featured characters, show it nevertheless.
                if (displayIndex == 0 && (row.Introduction != null || featured.Length == 0)) await ShowPicture(PictureOf(row), stays: featured.Length == 0);
                if (stopGachaDisplay) break;
                var (who, place) = featured[displayIndex++];
                await displayBannerImpl.Show(who, place, () => stopGachaDisplay);
                if (displayIndex < featured.Length) continue;
                displayIndex = 0;
                if (row.OtherIntroduction is { } last && !stopGachaDisplay) await ShowPicture(last, stays: false);
            }
        }
        finally
        {
            displayBannerImpl.Object.Active = introduction.Object.Active = false;
            displayAnimeBusy = false;
        }
    }

    static string? PictureOf(SkMasterData.CMstGachaCtrl row) => row.Introduction ?? row.EventBanner;

    void PlacePicture(string? name)
    {
        introduction.Sprite = name == null ? null : Bundles.Find<Sprite>(name);
        introduction.Object.Active = introduction.Sprite != null;
        introduction.Object.Position = default;
    }

    async Routine ShowPicture(string? name, bool stays)
    {
        PlacePicture(name);
        double end = Clock.Now + PictureTime;
        await Wait.For(() => stopGachaDisplay || (!stays && Clock.Now >= end));
        if (!stopGachaDisplay) await introduction.Object.MoveXTo(-gachaStartMovieSize.X, LeaveTime);
        introduction.Object.Active = false;
    }
}
