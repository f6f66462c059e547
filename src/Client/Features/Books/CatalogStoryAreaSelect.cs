using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The screen that lists the areas with stories that the player can see again.</summary>
public sealed class CatalogStoryAreaSelect : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    List<CatalogArea>[] lists = [];
    int tabNo;

    public CommonTab Tab { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;
    public ScrollListBehaviour ScrollList { get; set; } = null!;

    /// <summary>Fills the list of areas, and selects a tab. Called each time the screen opens.</summary>
    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CATALOG_STORY__CAPTION).Get();
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        opt.Particle = FrameParticleType.Ash;
        // Begin with the first tab.
        if (!opt.IsBack) tabNo = 0;
        // The screen with an area's scenes has the same tabs, and returns the tab that the player tapped there.
        else if (opt.BackResult is int chosenTab) tabNo = chosenTab;
        lists = StoryCatalogue.Read();
        Tab.SetTabNumber(tabNo);
        OnClickTab(tabNo);
        if (!opt.IsBack) ScrollList.ScrollView.NormalizedPosition = new(0, 1);
    }

    public void OnClickTab(int tab)
    {
        tabNo = tab;
        ScrollList.SetItems(lists[tab]);
        ScrollList.ResetScrollBar(false);
    }

    public override Routine? OnFinishFrame()
    {
        ScrollList.clearAllItems();
        return null;
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(ScrollList.ScrollView.Content, active: true);
        var area = (CatalogArea)item.Data!;
        row.Get<CatalogStoryAreaItem>()!.Setup(area, () =>
            GroundMain.SetFrame("menu/CatalogStoryDungeonList", new() { Param = new CatalogStoryDungeonSelect.Choice(tabNo, area) }));
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);
}

/// <summary>A row of the story catalogue: an area with the number of its scenes.</summary>
public sealed class CatalogStoryAreaItem : Component
{
    [NotAuthored] public Action? OnChoose { get; set; }
    public Image BannerImage { get; set; } = null!;
    public Label AreaName { get; set; } = null!;
    public Label DramaCountText { get; set; } = null!;

    public void Choose() => OnChoose?.Invoke();

    public void Setup(CatalogArea area, Action choose)
    {
        OnChoose = choose;
        AreaName.Text = area.Area.Name;
        DramaCountText.Text = Words.Of(CATALOG_STORY__TEXT_STORY_COUNT, ("n0", area.Dungeons.Sum(scenes => scenes.Count)));
        BannerImage.Show(IconManager.GetLargeImage(area.Area.AreaImageString, Object));
    }
}
