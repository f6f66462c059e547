using System.Numerics;
using Quorlane.Client.Hub;
using Quorlane.Client.Script;
using Quorlane.Client.Ui.Dialogs;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The screen with all scenes of an area, grouped by dungeon. Only one dungeon is open at a time.</summary>
public sealed class CatalogStoryDungeonSelect : FrameBase
{
    /// <summary>The area whose scenes are shown, and the tab of the catalogue to which it belongs.</summary>
    public sealed record Choice(int Tab, CatalogArea Area);

    CatalogStoryDungeonItem? openDungeon;
    int tabNo;

    public Image HeaderBg { get; set; } = null!;
    public Label HeaderAreaName { get; set; } = null!;
    public Label HeaderAreaRuby { get; set; } = null!;
    public CommonTab Tab { get; set; } = null!;
    public ScrollView Scroll { get; set; } = null!;
    /// <summary>The row that is copied for each dungeon.</summary>
    public SceneObject Item { get; set; } = null!;
    SceneObject RowTemplate => Item;

    protected override bool IsThere(FrameOption opt) => opt.Param is Choice;

    public override void OnStartFrame(FrameOption opt)
    {
        var choice = (Choice)opt.Param!;
        tabNo = choice.Tab;
        bool isMainStory = tabNo == 0;
        opt.Caption = new XString.ID(isMainStory ? CATALOG_STORY_LIST__CAPTION : CATALOG_STORY_EVENT__CAPTION).Get();
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        opt.Particle = FrameParticleType.Ash;
        Tab.SetTabNumber(tabNo);
        ShowArea(choice.Area);
    }

    void ShowArea(CatalogArea shownArea)
    {
        var (area, scenesByDungeon) = shownArea;
        HeaderAreaName.Text = area.Name;
        HeaderAreaRuby.Text = area.Ruby;
        ReleaseContent();
        foreach (var scenes in scenesByDungeon) AddRow(scenes);
        var topOfList = new Vector2(0, 1);
        Scroll.NormalizedPosition = topOfList;
    }

    void AddRow(List<ScenarioEvent> scenes)
    {
        var row = RowTemplate.Copy(Scroll.Content);
        row.Active = true;
        var item = row.Get<CatalogStoryDungeonItem>()!;
        item.Setup(scenes, tap: tapped => Run(OpenOrClose(tapped)), play: story => Run(StoryReplay.Play(story, Object)));
    }

    public override async Routine OnLoadFrame(FrameOption opt) => await HeaderBg.Show(IconManager.GetLargeImage(((Choice)opt.Param!).Area.Area.AreaImageString, Object));

    public override Routine? OnFinishFrame()
    {
        ReleaseContent();
        return null;
    }

    public void OnClickTab(int tab)
    {
        if (tab != tabNo) GroundMain.Back(tab);
    }

    public void OnClickTitleBanner() => GroundMain.Back(tabNo);

    /// <summary>If there is only one dungeon, opens it at once, so that the player does not have to tap it.</summary>
    public override void OnActivateFrame()
    {
        if (Scroll.Content.Children is [var only]) Run(OpenOrClose(only.Get<CatalogStoryDungeonItem>()!));
    }

    /// <summary>Opens a dungeon, and closes the one that was open before. If it is already open, only closes it.</summary>
    async Routine OpenOrClose(CatalogStoryDungeonItem item)
    {
        var unlock = ScreenLocker.Hold();
        try
        {
            var previous = openDungeon;
            openDungeon = null;
            if (previous != null) await previous.SetOpen(false);
            // A tap on the open dungeon only closes it.
            if (previous == item) return;
            await item.SetOpen(true);
            openDungeon = item;
            ShowWhole(item.Object);
        }
        finally { unlock(); }
    }

    /// <summary>Scrolls down until the last scene of the dungeon is visible. Does nothing if it is visible already.</summary>
    void ShowWhole(SceneObject row)
    {
        float bottomOfRow = -row.Rect!.AnchoredPosition.Y + row.Rect.Size.Y / 2;
        float bottomOfView = Scroll.Offset.Y + Scroll.Object.Rect!.Size.Y;
        float hiddenHeight = bottomOfRow - bottomOfView;
        if (hiddenHeight > 0) Scroll.Offset += new Vector2(0, hiddenHeight);
    }

    void ReleaseContent()
    {
        openDungeon = null;
        foreach (var row in Scroll.Content.Children.ToArray()) row.DestroyNow();
    }
}
