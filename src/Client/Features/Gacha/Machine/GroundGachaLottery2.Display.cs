using Quorlane.Client.Backend;

namespace Quorlane.Client.Features.Gacha;

// Presents the lottery and its featured characters on the monitor, while the player does not draw.
public sealed partial class GroundGachaLottery2
{
    const float PictureSeconds = 2, LeaveSeconds = 0.2f;

    GachaDisplayBannerImpl? displayBannerImpl;
    bool stopGachaDisplay;

    /// <summary>Shows the picture of the lottery on the monitor of the lottery machine.</summary>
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
        var description = gachaSet_!.data.GachaCtrl;
        var featured = FeaturedIn(description);
        displayBannerImpl ??= Layouts.Create("gacha/gacha_main_display2", displayObject_).Get<GachaDisplayBannerImpl>()!;
        displayBannerImpl.Object.Active = false;
        try
        {
            // Without characters, only show a picture of the lottery until the display is stopped.
            if (featured.Length == 0 && !stopGachaDisplay) await ShowPicture(PictureOf(description), stays: true);
            while (!stopGachaDisplay) await ShowNextCharacter(featured, description);
        }
        finally
        {
            displayBannerImpl.Object.Active = false;
            introduction.Object.Active = false;
            displayAnimeBusy = false;
        }
    }

    /// <summary>Shows the next featured character. The first and the last one come with a picture of the lottery.</summary>
    async Routine ShowNextCharacter((int Character, string? SkillPicture)[] featured, SkMasterData.CMstGachaCtrl description)
    {
        bool isFirstCharacter = displayIndex == 0;
        if (isFirstCharacter && description.Introduction is { } firstPicture) await ShowPicture(firstPicture, stays: false);
        if (stopGachaDisplay) return;
        var (character, skillPicture) = featured[displayIndex];
        displayIndex++;
        await displayBannerImpl!.Show(character, skillPicture, () => stopGachaDisplay);
        if (displayIndex < featured.Length) return;
        displayIndex = 0;
        if (description.OtherIntroduction is { } lastPicture && !stopGachaDisplay) await ShowPicture(lastPicture, stays: false);
    }

    /// <summary>Returns the featured characters, each with the last part of the file name of its skill picture.</summary>
    static (int Character, string? SkillPicture)[] FeaturedIn(SkMasterData.CMstGachaCtrl description)
    {
        // Despite their names, "CharaBanner" holds the index of the character, and "CharaName" the name of the picture.
        (string? Character, string? SkillPicture)[] columns =
        [
            (description.CharaBanner1, description.CharaName1), (description.CharaBanner2, description.CharaName2), (description.CharaBanner3, description.CharaName3),
            (description.CharaBanner4, description.CharaName4), (description.CharaBanner5, description.CharaName5),
        ];
        var featured = columns.Select(column => (Character: int.TryParse(column.Character, out int character) ? character : 0, column.SkillPicture));
        return [.. featured.Where(entry => entry.Character != 0)];
    }

    /// <summary>Returns the name of the lottery's own picture or, if it has none, of its banner.</summary>
    static string? PictureOf(SkMasterData.CMstGachaCtrl description) => description.Introduction ?? description.EventBanner;

    void PlacePicture(string? name)
    {
        introduction.Sprite = name == null ? null : Bundles.Find<Sprite>(name);
        introduction.Object.Active = introduction.Sprite != null;
        introduction.Object.Position = default;
    }

    /// <param name="stays">Whether the picture stays until the display is stopped. Otherwise it leaves after two seconds.</param>
    async Routine ShowPicture(string? name, bool stays)
    {
        PlacePicture(name);
        double end = Clock.Now + PictureSeconds;
        await Wait.For(() => stopGachaDisplay || (!stays && Clock.Now >= end));
        if (!stopGachaDisplay) await introduction.Object.MoveXTo(-gachaStartMovieSize.X, LeaveSeconds);
        introduction.Object.Active = false;
    }
}
