using static Quorlane.Records.dg.item.homeItemKind;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using Heading = (Quorlane.Records.MESSAGE_MD_COMMON Caption, Quorlane.Records.MESSAGE_MD_COMMON Subcaption);

namespace Quorlane.Client.Items;

/// <summary>A line of materials, which differ only in their grade. The grades are sorted from the lowest to the highest.</summary>
/// <param name="Caption">The name of the line.</param>
/// <param name="Subcaption">What the materials of this line are used for.</param>
public sealed record MaterialLine(MESSAGE_MD_COMMON Caption, MESSAGE_MD_COMMON Subcaption, KorvoHomeItemViewListResult[] Grades)
{
    // Two values of upperItemMode: the player does not know the grade yet, or can exchange it for the next higher grade.
    const byte Undiscovered = 0, Exchangeable = 2;
    // The values of exMetalMode. Special metals have lines and exchange rates of their own.
    const byte Normal = 0, FirstSpecialMetal = 1, SecondSpecialMetal = 2;

    public static readonly Heading[] Metals =
    [
        (SOZAI_ITEM_WINDOW_METAL__TEXT_ZAN, SOZAI_ITEM_WINDOW_METAL__TEXT_ZAN_SUB), (SOZAI_ITEM_WINDOW_METAL__TEXT_DA, SOZAI_ITEM_WINDOW_METAL__TEXT_DA_SUB),
        (SOZAI_ITEM_WINDOW_METAL__TEXT_SHA, SOZAI_ITEM_WINDOW_METAL__TEXT_SHA_SUB), (SOZAI_ITEM_WINDOW_METAL__TEXT_MA, SOZAI_ITEM_WINDOW_METAL__TEXT_MA_SUB),
        (SOZAI_ITEM_WINDOW_METAL__TEXT_BOU, SOZAI_ITEM_WINDOW_METAL__TEXT_BOU_SUB),
    ];

    public static readonly Heading[] Elements =
    [
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_LIFE, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_LIFE_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_STR, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_STR_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_VIT, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_VIT_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_INT, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_INT_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_SPI, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_SPI_SUB),
        (SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_TEC, SOZAI_ITEM_WINDOW_ELEMSOZAI_ITEM_WINDOW_ELEM__TEXT_TEC_SUB),
    ];

    public static readonly Heading[] Others =
    [
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_INDOOR, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_INDOOR_SUB), (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_CITY, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_CITY_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_FOREST, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_FOREST_SUB), (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_WILD, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_WILD_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_HIGH, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_HIGH_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_UNDERGROUND, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_UNDERGROUND_SUB),
        (SOZAI_ITEM_WINDOW_SHIZAI__TEXT_ANOTHER, SOZAI_ITEM_WINDOW_SHIZAI__TEXT_ANOTHER_SUB),
    ];

    /// <summary>The captions of the normal lines for each tab. The lines of special metals are not included.</summary>
    public static readonly Heading[][] Headings = [Metals, Elements, Others];

    static readonly Heading[] firstSpecialMetal = [(SOZAI_ITEM_WINDOW__TEXT_GRADE_EX1, SOZAI_ITEM_WINDOW__TEXT_GRADE_EX1_SUB)];
    static readonly Heading[] secondSpecialMetal = [(SOZAI_ITEM_WINDOW__TEXT_GRADE_EX2, SOZAI_ITEM_WINDOW__TEXT_GRADE_EX2_SUB)];

    /// <summary>Returns all lines for each tab: metals, elements and others. Materials that the player does not know yet are included.</summary>
    public static MaterialLine[][] ReadAll()
    {
        var data = GameData.Instance;
        var rows = data.GetHomeItemViewList().Where(row => row.itemIndex != 0).OrderBy(ViewKeyOf).ThenBy(row => row.ingotStatus);
        // exMetalMode tells special metals from normal ones.
        var rowsOfKind = rows.ToLookup(row => ((dg.item.homeItemKind)row.homeItemKind, row.exMetalMode));
        var normalMetals = rowsOfKind[(HOME_ITEM_KIND_METAL, Normal)];
        // Give the lines of special metals as many grades as those of normal metals.
        int gradesOfMetals = GradesIn(Metals, normalMetals);
        MaterialLine[] metals =
        [
            .. Divide(Metals, normalMetals, gradesOfMetals),
            .. Divide(firstSpecialMetal, rowsOfKind[(HOME_ITEM_KIND_METAL, FirstSpecialMetal)], gradesOfMetals),
            .. Divide(secondSpecialMetal, rowsOfKind[(HOME_ITEM_KIND_METAL, SecondSpecialMetal)], gradesOfMetals),
        ];
        var elements = Divide(Elements, rowsOfKind[(HOME_ITEM_KIND_ELEMENT, Normal)]);
        var others = Divide(Others, rowsOfKind[(HOME_ITEM_KIND_MATERIAL, Normal)]);
        return [metals, elements, others];

        // Returns the number that says where the material stands on the screen.
        int ViewKeyOf(KorvoHomeItemViewListResult row) => data.ReadHomeItemDataInfo((xd.HomeItem.Index)row.itemIndex).GetViewKey();
    }

    /// <summary>Returns whether the player knows this grade. This is the case if he has ever had a material of this grade or of the next lower grade.</summary>
    public bool Knows(int grade) => grade < Grades.Length && Grades[grade].upperItemMode != Undiscovered;

    /// <summary>Returns whether the player knows this grade, and there is a higher one for which it can be exchanged.</summary>
    public bool CanBecomeHigherGrade(int grade) => Grades[grade].upperItemMode == Exchangeable;

    /// <summary>Returns one grade of the line together with the grades above and below it, as an exchange needs them.</summary>
    public SozaiItemWindow.ItemViewListDataInfo ExchangeDataOf(int grade)
    {
        // The first rate is for the next higher grade, and the second one for the next lower grade.
        int[] rates = GameData.Instance.GetUpperOrLowerCount(Grades[grade].exMetalMode);
        return new()
        {
            Line = this,
            korvo_ = Grades[grade],
            upKorvo_ = Grades.ElementAtOrDefault(grade + 1),
            lowKorvo_ = Grades.ElementAtOrDefault(grade - 1),
            upperCount_ = rates[0],
            lowerCount_ = rates[1],
        };
    }

    /// <summary>Returns how many grades each line has. The rows must contain all grades of all lines, and every line has the same number of grades.</summary>
    static int GradesIn(Heading[] lines, IEnumerable<KorvoHomeItemViewListResult> rows) => (rows.Count() + lines.Length - 1) / lines.Length;

    /// <summary>Gives each line its share of the rows. The rows must be in the order of the lines.</summary>
    static MaterialLine[] Divide(Heading[] lines, IEnumerable<KorvoHomeItemViewListResult> rows) => Divide(lines, rows, GradesIn(lines, rows));

    static MaterialLine[] Divide(Heading[] lines, IEnumerable<KorvoHomeItemViewListResult> rows, int grades) =>
        [.. lines.Select((line, index) => new MaterialLine(line.Caption, line.Subcaption, [.. rows.Skip(index * grades).Take(grades)]))];
}
