using static Quorlane.Records.dg.item.homeItemKind;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using Heading = (Quorlane.Records.MESSAGE_MD_COMMON Caption, Quorlane.Records.MESSAGE_MD_COMMON Subcaption);

namespace Quorlane.Client.Items;

/// <summary>One material in all its grades, from the lowest to the highest.</summary>
/// <param name="Caption">The name of the material.</param>
/// <param name="Subcaption">What the material is used for.</param>
public sealed record GradedMaterial(MESSAGE_MD_COMMON Caption, MESSAGE_MD_COMMON Subcaption, KorvoHomeItemViewListResult[] Grades)
{
    // Values of upperItemMode: the player does not know this grade yet, or can exchange it for the next higher one.
    const byte Undiscovered = 0, Exchangeable = 2;
    // Values of exMetalMode: normal metals, and two special metals with exchange rates of their own.
    const byte NormalMode = 0, TimeGoldMode = 1, StarIronMode = 2;

    public static readonly Heading[] MetalHeadings =
    [
        (SOZAI_ITEM_WINDOW_METAL__TEXT_ZAN, SOZAI_ITEM_WINDOW_METAL__TEXT_ZAN_SUB), (SOZAI_ITEM_WINDOW_METAL__TEXT_DA, SOZAI_ITEM_WINDOW_METAL__TEXT_DA_SUB),
        (SOZAI_ITEM_WINDOW_METAL__TEXT_SHA, SOZAI_ITEM_WINDOW_METAL__TEXT_SHA_SUB), (SOZAI_ITEM_WINDOW_METAL__TEXT_MA, SOZAI_ITEM_WINDOW_METAL__TEXT_MA_SUB),
        (SOZAI_ITEM_WINDOW_METAL__TEXT_BOU, SOZAI_ITEM_WINDOW_METAL__TEXT_BOU_SUB),
    ];

    public static readonly Heading[] ElementHeadings =
    [
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_LIFE, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_LIFE_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_STR, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_STR_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_VIT, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_VIT_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_INT, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_INT_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_SPI, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_SPI_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_TEC, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_TEC_SUB),
    ];

    public static readonly Heading[] OtherHeadings =
    [
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_INDOOR, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_INDOOR_SUB), (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_CITY, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_CITY_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_FOREST, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_FOREST_SUB), (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_WILD, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_WILD_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_HIGH, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_HIGH_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_UNDERGROUND, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_UNDERGROUND_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_ANOTHER, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_ANOTHER_SUB),
    ];

    /// <summary>The captions of the materials for each tab. Special metals are not included.</summary>
    public static readonly Heading[][] HeadingsByTab = [MetalHeadings, ElementHeadings, OtherHeadings];

    static readonly Heading[] headingOfTimeGold = [(SOZAI_ITEM_WINDOW__TEXT_GRADE_EX1, SOZAI_ITEM_WINDOW__TEXT_GRADE_EX1_SUB)];
    static readonly Heading[] headingOfStarIron = [(SOZAI_ITEM_WINDOW__TEXT_GRADE_EX2, SOZAI_ITEM_WINDOW__TEXT_GRADE_EX2_SUB)];

    /// <summary>Returns an array of materials for each tab: metals, elements and others.</summary>
    public static GradedMaterial[][] ReadAllByTab()
    {
        var data = GameData.Instance;
        // Each row is one grade of a material, and ingotStatus is its number.
        var rows = data.GetHomeItemViewList().Where(row => row.itemIndex != 0).OrderBy(ViewKeyOf).ThenBy(row => row.ingotStatus);
        // exMetalMode tells the two special metals, time gold and star iron, from normal metals.
        var rowsOfKind = rows.ToLookup(row => ((dg.item.homeItemKind)row.homeItemKind, row.exMetalMode));
        var metals = SplitMetals(
            normalRows: rowsOfKind[(HOME_ITEM_KIND_METAL, NormalMode)],
            timeGoldRows: rowsOfKind[(HOME_ITEM_KIND_METAL, TimeGoldMode)],
            starIronRows: rowsOfKind[(HOME_ITEM_KIND_METAL, StarIronMode)]);
        var elements = SplitIntoMaterials(ElementHeadings, rowsOfKind[(HOME_ITEM_KIND_ELEMENT, NormalMode)]);
        var others = SplitIntoMaterials(OtherHeadings, rowsOfKind[(HOME_ITEM_KIND_MATERIAL, NormalMode)]);
        // Return one array for each tab of the screen.
        return [metals, elements, others];

        // Returns the number that says where the material stands on the screen.
        int ViewKeyOf(KorvoHomeItemViewListResult row) => data.ReadHomeItemDataInfo((xd.HomeItem.Index)row.itemIndex).GetViewKey();
    }

    static GradedMaterial[] SplitMetals(
        IEnumerable<KorvoHomeItemViewListResult> normalRows, IEnumerable<KorvoHomeItemViewListResult> timeGoldRows,
        IEnumerable<KorvoHomeItemViewListResult> starIronRows)
    {
        // Special metals get as many grades as normal metals.
        int gradesPerMetal = CountGradesPerMaterial(MetalHeadings, normalRows);
        return
        [
            .. SplitIntoMaterials(MetalHeadings, normalRows, gradesPerMetal),
            .. SplitIntoMaterials(headingOfTimeGold, timeGoldRows, gradesPerMetal),
            .. SplitIntoMaterials(headingOfStarIron, starIronRows, gradesPerMetal),
        ];
    }

    /// <summary>Returns whether the player may see this grade: he has had it, or the next lower grade, which he can exchange for it.</summary>
    public bool Knows(int grade) => grade < Grades.Length && Grades[grade].upperItemMode != Undiscovered;

    /// <summary>Returns whether the player knows this grade, and there is a higher one for which it can be exchanged.</summary>
    public bool CanBecomeHigherGrade(int grade) => Grades[grade].upperItemMode == Exchangeable;

    /// <summary>Returns one grade of the material together with the next higher and the next lower grade, as an exchange needs them.</summary>
    public SozaiItemWindow.ItemViewListDataInfo ExchangeDataOf(int grade)
    {
        var thisGrade = Grades[grade];
        var higherGrade = Grades.ElementAtOrDefault(grade + 1);
        var lowerGrade = Grades.ElementAtOrDefault(grade - 1);
        // Special metals have other exchange rates than normal ones. exMetalMode tells them apart.
        int[] exchangeRates = GameData.Instance.GetUpperOrLowerCount(thisGrade.exMetalMode);
        int piecesForOneOfHigherGrade = exchangeRates[0];
        int piecesOfLowerGradeForOne = exchangeRates[1];
        return new()
        {
            Line = this,
            korvo_ = thisGrade, upKorvo_ = higherGrade, lowKorvo_ = lowerGrade,
            upperCount_ = piecesForOneOfHigherGrade, lowerCount_ = piecesOfLowerGradeForOne,
        };
    }

    /// <summary>Returns the number of grades per material: the number of rows, divided by the number of materials and rounded up.</summary>
    static int CountGradesPerMaterial(Heading[] headings, IEnumerable<KorvoHomeItemViewListResult> rows) =>
        (rows.Count() + headings.Length - 1) / headings.Length;

    /// <summary>Creates a material for each heading. The rows must be in the order of the headings.</summary>
    static GradedMaterial[] SplitIntoMaterials(Heading[] headings, IEnumerable<KorvoHomeItemViewListResult> rows) =>
        SplitIntoMaterials(headings, rows, CountGradesPerMaterial(headings, rows));

    static GradedMaterial[] SplitIntoMaterials(Heading[] headings, IEnumerable<KorvoHomeItemViewListResult> rows, int gradesPerMaterial) =>
        [.. headings.Select((heading, index) =>
            new GradedMaterial(heading.Caption, heading.Subcaption, [.. rows.Skip(index * gradesPerMaterial).Take(gradesPerMaterial)]))];
}
