using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Motion;

namespace Quorlane.Client.Items;

/// <summary>The screen that shows the materials as a table, with a row for each grade and a column for each material.</summary>
public sealed class SozaiItemWindow : FrameBase
{
    GradedMaterial[][] materialsByTab = [];
    HashSet<uint> newMaterials = [];
    bool isChoosing;

    public CommonTab sozaiTabBase_ { get; set; } = null!;
    /// <summary>The rows of the table, from the highest grade to the lowest.</summary>
    public SozaiGradeRow[] Grades { get; set; } = [];
    /// <summary>The names of the materials, above the columns of the table.</summary>
    public Label[] Headers { get; set; } = [];
    public SceneObject[] BrowsingParts { get; set; } = [];
    public SceneObject[] ChoosingParts { get; set; } = [];
    /// <summary>The images that change their colour while the player chooses a material to exchange.</summary>
    public ImageColorChangeUI[] ColoredParts { get; set; } = [];

    /// <summary>A material, together with the grades above and below it.</summary>
    public sealed record ItemViewListDataInfo
    {
        /// <summary>Called when the dialog for the exchange has closed.</summary>
        public Action? finishCallback_ { get; init; }
        public required GradedMaterial Line { get; init; }
        public KorvoHomeItemViewListResult? upKorvo_ { get; init; }
        public required KorvoHomeItemViewListResult korvo_ { get; init; }
        public KorvoHomeItemViewListResult? lowKorvo_ { get; init; }
        public int count_ => korvo_.count;
        /// <summary>How many pieces of this grade equal one piece of the next higher grade.</summary>
        public int upperCount_ { get; init; }
        /// <summary>How many pieces of the next lower grade equal one piece of this grade.</summary>
        public int lowerCount_ { get; init; }
        /// <summary>Whether the material is marked as new, because the player has not seen it in the list of materials yet.</summary>
        public bool isNew_ { get; init; }
    }

    public override void OnStartFrame(FrameOption opt) => opt.Caption = new XString.ID(MESSAGE_MD_COMMON.SOZAI_ITEM_WINDOW_LIST_METAL__CAPTION).Get();

    public override void OnActivateFrame()
    {
        ReadMaterials();
        OnChoose(false);
    }

    public override Routine? OnFinishFrame()
    {
        GameData.Instance.ClearItemBookNewIconFlag();
        return null;
    }

    public void OnChoose(bool choose)
    {
        isChoosing = choose;
        foreach (var part in BrowsingParts) part.Active = !choose;
        foreach (var part in ChoosingParts) part.Active = choose;
        foreach (var part in ColoredParts) part.SetAllColor(choose ? part.AfterColor : part.BeforColor);
        UpdateDisplay();
    }

    public void UpdateDisplay()
    {
        int tab = sozaiTabBase_.currentTab;
        // Only normal materials have headings. The special metals come after them in the list, and are not shown on this screen.
        int normalMaterialCount = GradedMaterial.HeadingsByTab[tab].Length;
        // Each of these materials fills one column of the table.
        var shownMaterials = materialsByTab[tab].Take(normalMaterialCount).ToList();
        for (int i = 0; i < Headers.Length; i++)
        {
            Headers[i].Object.Parent!.Active = i < shownMaterials.Count;
            if (i < shownMaterials.Count) Headers[i].Text = Words.Of(shownMaterials[i].Caption);
        }
        for (int row = 0; row < Grades.Length; row++)
        {
            // The first row is for the highest grade.
            int grade = Grades.Length - 1 - row;
            Grades[row].Show([.. MaterialsOfGrade(shownMaterials, grade)], isChoosing);
        }
    }

    void ReadMaterials()
    {
        materialsByTab = GradedMaterial.ReadAllByTab();
        var allMaterials = materialsByTab.SelectMany(materialsOfTab => materialsOfTab);
        // Each grade of a material is an item of its own.
        var allGrades = allMaterials.SelectMany(material => material.Grades).ToArray();
        var newStates = GameData.Instance.GetHomeItemListNewState(allGrades);
        newMaterials = [];
        foreach (var (grade, isNew) in allGrades.Zip(newStates))
            if (isNew) newMaterials.Add(grade.itemIndex);
    }

    IEnumerable<ItemViewListDataInfo> MaterialsOfGrade(List<GradedMaterial> shownMaterials, int grade) =>
        shownMaterials.Where(material => grade < material.Grades.Length).Select(material => material.ExchangeDataOf(grade) with
        {
            isNew_ = newMaterials.Contains(material.Grades[grade].itemIndex), finishCallback_ = DisplayAndParamUpdate,
        });

    void DisplayAndParamUpdate()
    {
        ReadMaterials();
        UpdateDisplay();
    }
}
