/*
 * Opens an area's dungeon list at one difficulty, both taken from the frame's parameters.
 * OnStartFrame resolves area_ and difficulty_ first, since the header, the list and later
 * OnLoadFrame depend on them. OnLoadFrame then moves the world map and loads the large header
 * image. OnSaveState and OnChangeState carry the scroll position through the frame's parameters,
 * and OnFinishFrame empties the list.
 */
using System.Globalization;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The screen where the player chooses the dungeon of an area to which a party is sent.</summary>
public sealed class GroundDispatchDungeonSelect : FrameBase
{
    const string Scroll = "scroll";
    const float OpeningTime = 0.2f, OpeningScale = 1.2f;

    world.area.DataInfo area_ = new();
    int difficulty_;

    public GroundDispatchDungeonList DungeonList { get; set; } = null!;
    public Image HeaderImg { get; set; } = null!;
    public Label HeaderNameText { get; set; } = null!;
    public Label HeaderRubyText { get; set; } = null!;
    public Label HeaderAreaText { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;

    /// <summary>Returns the dungeons to which the player can send a party. Outside of events, he must have cleared them.</summary>
    /// <param name="difficulty">0 for normal, 1 for hard, 2 for very hard.</param>
    public static dg.dungeon.DataInfo[] GetDungeons(world.area.Index areaIndex, int difficulty)
    {
        var area = GameData.Instance.GetWorldAreaDataInfo(areaIndex);
        // An event area passes all its dungeons of this difficulty, cleared or not.
        return [.. area.GetDungeonsByDifficulty(difficulty).Where(dungeon => area.IsEvent || dungeon.IsCleared())];
    }

    protected override bool IsThere(FrameOption opt) => opt.NamesArea;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsWorldMap = true;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.IsWorldMap = true;
        opt.Background = FrameBackgroundType.None;
        opt.Particle = FrameParticleType.Ash;
        opt.InfoButtonEntry = "talkhelp_dispatch";
        opt.Caption = new XString.ID(QUEST_DUNGEON__CAPSTION).Get();
        opt.Subcaption = new XString.ID(QUEST_TOP__CAPSTION_SECOND).Get();
        area_ = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)opt.GetIntParam("Area", 0));
        // Keeps the parameter within the known difficulties: with three of them, 5 becomes 2 and
        // -1 becomes 0. The list of difficulties must not be empty, or Clamp throws.
        difficulty_ = Math.Clamp(opt.GetIntParam("Difficulty", 0), 0, GroundMapMain.DifficultyDisplayInfos.Count - 1);
        ShowHeader();
        DungeonList.Object.Active = true;
        DungeonList.OnClick = GroundDispatchUtil.SelectDungeonItem;
        // Uses the unfiltered dungeons, unlike GetDungeons, so those not cleared appear too, as
        // blocked rows.
        DungeonList.SetItems(area_, area_.GetDungeonsByDifficulty(difficulty_));
        // On the way back the list is not moved to the top, as OnChangeState restores the saved
        // position.
        if (!opt.IsBack) DungeonList.ScrollTop();
        PlayOpening();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        WorldMapController.Current?.ShowFirst(area_, difficulty_);
        await HeaderImg.Show(IconManager.GetLargeImage(area_.AreaImageString, Object));
    }

    /// <summary>
    /// The invariant culture writes a decimal point whatever the language of the device, so the
    /// number's text has one fixed form.
    /// </summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = DungeonList.Content.Rect!.AnchoredPosition.Y.ToString(CultureInfo.InvariantCulture);

    public override void OnChangeState(FrameOption opt)
    {
        var content = DungeonList.Content.Rect!;
        // Changes only Y. The current Y is the fallback if no position was saved.
        content.AnchoredPosition = content.AnchoredPosition with { Y = opt.GetFloatParam(Scroll, content.AnchoredPosition.Y) };
    }

    public override Routine? OnFinishFrame()
    {
        DungeonList.Object.Active = false;
        DungeonList.ScrollList.clearAllItems();
        return null;
    }

    void ShowHeader()
    {
        HeaderImg.Object.Active = false;
        HeaderNameText.Text = area_.Name;
        HeaderRubyText.Text = area_.Ruby;
        // Areas without a number have 0.
        uint areaNumber = area_.FillNumber;
        HeaderAreaText.Text = $"{areaNumber}";
        // Hides the parent of the label, so that whatever surrounds the number disappears with it
        // and no "0" is shown.
        HeaderAreaText.Object.Parent!.Active = areaNumber != 0;
        // The difficulty is an offset from the normal mode: 0 stays normal, and 2 is two enum
        // values further.
        DifficultyPanel.Show(dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL + difficulty_, area_.ShowDifficultyPanel);
    }

    void PlayOpening()
    {
        var list = DungeonList.Object;
        // The start values must be set before the animations: the list grows from transparent to
        // opaque while it shrinks from 1.2 to its normal size, both within 0.2 seconds.
        list.GetOrAdd<AlphaGroup>().Alpha = 0;
        list.Scale = new(OpeningScale);
        list.FadeTo(1, OpeningTime);
        list.ScaleTo(1, OpeningTime);
    }
}
