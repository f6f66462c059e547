using System.Numerics;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The heading of the results, which says how the run has ended, in front of a picture.</summary>
public sealed class ResultHeading : Component
{
    /// <param name="Color">The name of a colour in the theme.</param>
    sealed record Look(MESSAGE_MD_DUNGEON Headline, MESSAGE_MD_DUNGEON Line, string Color);

    const float DropTime = 0.35f;
    /// <summary>How much of the surplus height of the screenshot is cut off at the top. The party stands below the middle.</summary>
    const float CutAtTop = 0.53f;

    static readonly Look homecoming = new(RESULT_HEADER_ESCAPE, RESULT_HEADER_SUB_ESCAPE, "gold");

    public Image Picture { get; set; } = null!;
    public Label Headline { get; set; } = null!;
    public Label Line { get; set; } = null!;
    public ResultPlace Place { get; set; } = null!;

    /// <summary>The images that get the colour of the result.</summary>
    public Image[] Tinted { get; set; } = [];

    public void Show(DungeonResultCode result, dg.dungeon.DataInfo dungeon, int floor)
    {
        var look = LookOf(result);
        Headline.Text = Words.Of(look.Headline);
        Line.Text = Words.Of(look.Line);
        Headline.Color = Theme.Color(look.Color);
        foreach (var image in Tinted) image.Color = Headline.Color.WithAlpha(image.Color.A);
        Place.Show(dungeon, floor);
        Headline.Object.ScaleTo(1, DropTime, Ease.OutBack).From(1.8f);
        Headline.Object.FadeTo(1, DropTime).From(0);
    }

    /// <param name="showsParty">Whether to use the screenshot of the party's last moment, because the run has ended well.</param>
    public async Routine ShowPicture(dg.dungeon.DataInfo dungeon, bool showsParty)
    {
        var size = Picture.Rect.Size;
        if (showsParty && MainCamera.Instance.GetScreenShotTexture() is { } shot)
        {
            // Cut the screenshot to the proportions of the picture.
            float height = Math.Min(shot.Width * size.Y / size.X, shot.Height);
            float top = (shot.Height - height) * CutAtTop;
            Picture.Sprite = new Sprite(shot.Name, shot, new Vector4(0, top, shot.Width, height));
        }
        else
        {
            var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
            await Picture.Show(IconManager.GetLargeImage(area.AreaImageString, Object));
        }
    }

    static Look LookOf(DungeonResultCode result) => result switch
    {
        DungeonResultCode.Clear => new(RESULT_HEADER_SUCCESS, RESULT_HEADER_SUB_SUCCESS, "azure"),
        DungeonResultCode.Success => new(RESCUE_RESULT__SUCCESS_CAPTION, RESULT_HEADER_SUB_SUCCESS, "jade"),
        DungeonResultCode.Dead => new(RESULT_HEADER_FAILED, RESULT_HEADER_SUB_FAILED, "coral"),
        DungeonResultCode.Giveup => new(RESULT_HEADER_GAVE_UP, RESULT_HEADER_SUB_GAVE_UP, "silver"),
        DungeonResultCode.Fail => new(RESCUE_FAILED_RESULT__CAPTION, RESULT_HEADER_SUB_FAILED, "coral"),
        _ => homecoming,
    };
}
