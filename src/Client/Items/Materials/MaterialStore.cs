using Quorlane.Client.Hub;
using static Quorlane.Client.Items.SozaiWindowList;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The base class of the screens that show the player's materials, with a tab for each kind.</summary>
public abstract class MaterialStore : FrameBase
{
    public SozaiWindowListBarImpl sozaiWindowListBarTemplate_ { get; set; } = null!;
    public CommonTab commonTab_ { get; set; } = null!;
    public Label categoryNumber_ { get; set; } = null!;
    /// <summary>The scrollable areas with the materials, one for each tab.</summary>
    public ScrollView[] Shelves { get; set; } = [];

    protected SELECT_TYPE selectType_ { get; private set; }
    SozaiWindowListBarImpl[] bars = [];

    protected IEnumerable<MaterialPlace> Places => bars.SelectMany(bar => bar.Places);

    public override void OnInitializeFrame(FrameOption opt)
    {
        var newBars = new List<SozaiWindowListBarImpl>();
        foreach (var (materialsOfTab, shelf) in GradedMaterial.ReadAllByTab().Zip(Shelves))
            foreach (var _ in materialsOfTab) newBars.Add(sozaiWindowListBarTemplate_.Object.Copy(shelf.Content).Get<SozaiWindowListBarImpl>()!);
        bars = [.. newBars];
    }

    public virtual void OnClickTab(int tab)
    {
        selectType_ = (SELECT_TYPE)tab;
        for (int i = 0; i < Shelves.Length; i++) Shelves[i].Object.Active = i == tab;
        categoryNumber_.Text = Words.Of(SOZAI_ITEM_WINDOW__TEXT_CATEGORY, ("n0", GradedMaterial.HeadingsByTab[tab].Length));
    }

    /// <summary>Opens a tab. If there is no tab with this index, for example because the request is not valid, opens the nearest one.</summary>
    protected void Open(SELECT_TYPE wanted)
    {
        int tab = Math.Clamp((int)wanted, 0, Shelves.Length - 1);
        commonTab_.SetTabNumber(tab);
        OnClickTab(tab);
    }

    protected void ScrollToTop()
    {
        foreach (var shelf in Shelves) shelf.NormalizedPosition = new(0, 1);
    }

    protected virtual bool CanBeChosen(MaterialPlace place) => false;

    /// <summary>Updates which materials are visible, and how many pieces the player has of each.</summary>
    protected void UpdateMaterials()
    {
        foreach (var (bar, material) in bars.Zip(GradedMaterial.ReadAllByTab().SelectMany(tab => tab))) bar.Fill(material);
        foreach (var place in Places.Where(place => place.IsKnown)) place.Show(CanBeChosen(place));
    }
}
