using Quorlane.GameCore.Data;
using Quorlane.GameCore.Stories;
using Quorlane.Rules;
using Area = Quorlane.Records.world.area.DataInfo;
using Creature = Quorlane.Records.dg.creature.DataInfo;
using Dungeon = Quorlane.Records.dg.dungeon.DataInfo;
using Lesson = Quorlane.Records.xd.ClassLevel.DataInfo;
using Mission = Quorlane.Records.xd.MissionItem.DataInfo;
using Recipe = Quorlane.Records.xd.SynthItemRecipe.DataInfo;
using static Quorlane.Records.KorvoConst.MessageChannel;
using static Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.TestScenes;

/// <summary>Finds rows in the tables that are valid but leave a screen with nothing to show.</summary>
static class RowCheck
{
    /// <summary>The kinds of items for which screens have special pictures, sorting or names. Each kind needs at least one item.</summary>
    static readonly dg.item.kind.Index[] special = [ARMOR, RING, ELEMENT, WANTED, RECIPE, TREASURE];

    static MasterTables Tables => MasterTables.Shared;

    /// <summary>Returns a line for each mistake. The line begins with the file and, if a single row is wrong, with the line number.</summary>
    public static IEnumerable<string> Find() =>
        [
            .. Tables.Problems, .. Scripts.Shared.Problems, .. UnusedColumns, .. Untold, .. Episodes,
            .. BingoCards, .. EventPoints, .. MissingKinds, .. DoubleMaterials, .. Misleading, .. UnfinishedDungeons,
        ];

    static IEnumerable<string> UnusedColumns
    {
        get
        {
            var read = new HashSet<string>();
            var rules = new GameTables(name =>
            {
                read.Add(name);
                return Sheet.Text(name);
            });
            return [.. rules.Problems, .. from column in Tables.UnusedColumns where !read.Contains(column.File)
                select $"{column.File}.tsv: the column \"{column.Column}\" is never read."];
        }
    }

    /// <summary>The characters and statuses that players can look up, but whose text, profile or sign is missing.</summary>
    static IEnumerable<string> Untold =>
    [
        .. from row in Tables.Rows<Creature>()
           where ((dg.creature.Flags)row.Flags).HasFlag(dg.creature.Flags.FLAGS_BOOK) && !Tables.Texts.ContainsKey((DatabaseCreatureBookExplanation, row.Index))
           select $"{PlaceOf<Creature>(row.Index)}: it is listed in the book, but has no text there.",
        .. from row in Tables.Rows<dg.status.DataInfo>()
           where !Tables.Texts.ContainsKey((DatabaseStatusExplanation, row.Index))
           select $"{PlaceOf<dg.status.DataInfo>(row.Index)}: the status has no explanation.",
        .. from row in Tables.Rows<dg.status.DataInfo>()
           where row.Category == (byte)dg.status.Category.CATEGORY_BAD && Engine.Bundles.Find<Engine.Sprite>($"manpu/{Tables.Of<dg.status.DataInfo>().CodeOf(row.Index)}") == null
           select $"{PlaceOf<dg.status.DataInfo>(row.Index)}: it has no sign in pictures/manpu/Marks.xml.",
        .. from row in Tables.Rows<xd.PartyExplanation.DataInfo>() where row.messageId == 0
           select $"{PlaceOf<xd.PartyExplanation.DataInfo>(row.index)}: the profile is empty.",
    ];

    static IEnumerable<string> BingoCards =>
        from card in Tables.Rows<xd.MissionGroup.DataInfo>()
        where card.getCategory() == MissionConst.GroupCategory.Bingo
        let missions = Tables.Rows<Mission>().Where(mission => mission.groupIndex == card.index).ToList()
        where missions.Count(mission => mission.GetBingoRow() > 0) != KorvoMissionBingoState.BOARD
            || missions.Count(mission => (xd.MissionItem.Type)mission.type == xd.MissionItem.Type.Lines) != KorvoMissionBingoState.LINE
        select $"{PlaceOf<xd.MissionGroup.DataInfo>(card.index)}: a bingo card needs nine missions in rows, and eight for its lines.";

    static IEnumerable<string> Episodes =>
        from mission in Tables.Rows<Mission>()
        where Tables.Row<xd.MissionGroup.DataInfo>(mission.groupIndex)?.getCategory() == MissionConst.GroupCategory.Episode
        where mission.characterIndex == 0 || mission.parameter0 == 0 || mission.dramaString == 0
        select $"{PlaceOf<Mission>(mission.index)}: an episode needs a character, a dungeon and a scene.";

    static IEnumerable<string> UnfinishedDungeons =>
    [
        .. from dungeon in Tables.Rows<Dungeon>() where dungeon.AreaId == 0
           select $"{PlaceOf<Dungeon>(dungeon.Index)}: dungeon-places.tsv does not say in which area it is.",
        .. from dungeon in GameTables.Shared.Dungeons
           from floor in Enumerable.Range(1, dungeon.Floors)
           where !GameTables.Shared.Stages.Any(stage => stage.Dungeon == dungeon && stage.Floors.Has(floor))
           select $"{PlaceOf(dungeon.Code, "dungeons", "journeys")}: no row of floors.tsv or journey-floors.tsv has floor {floor}.",
    ];

    static IEnumerable<string> EventPoints =>
        from area in Tables.Rows<Area>()
        where area.PointEndDate == ABS_UTIL.EmptyQelDate && Tables.Rows<Dungeon>().Any(dungeon => dungeon.AreaId == area.Index && dungeon.MaxEventPoint > 0)
        select $"{PlaceOf<Area>(area.Index)}: its dungeons give points, so the area needs a \"point end date\".";

    static IEnumerable<string> MissingKinds =>
        from kind in special.Except(Tables.Rows<dg.item.DataInfo>().Select(item => (dg.item.kind.Index)item.Kind))
        select $"items.tsv: there is no item of the kind {kind}, for which screens have a look of its own.";

    /// <summary>
    /// The recipes and lessons that list a material twice. The game compares each entry alone with what the player has, so the total would not be
    /// checked.
    /// </summary>
    static IEnumerable<string> DoubleMaterials =>
        from row in (IEnumerable<(string Place, uint[] Materials)>)
        [
            .. Tables.Rows<Recipe>().Select(row => (PlaceOf<Recipe>(row.index), row.materialIndex)),
            .. Tables.Rows<Lesson>().Select(row => (PlaceOf<Lesson>(row.index), row.itemIndex)),
        ]
        where row.Materials.Where(material => material != 0).CountBy(material => material).Any(material => material.Value > 1)
        select $"{row.Place}: the same material is listed twice.";

    /// <summary>
    /// The floors whose monsters are too strong for the recommended level of the dungeon. Compares the levels by the strength of characters, who gain a
    /// tenth of their values at level 1 with each level.
    /// </summary>
    static IEnumerable<string> Misleading
    {
        get
        {
            const double Most = 1.6;
            static int Strength(int level) => 10 + (level - 1);
            return from floors in GameTables.Shared.Stages
                where floors.Dungeon != null && Strength(floors.Level.High) > Most * Strength(floors.Dungeon.Level)
                select $"{PlaceOf(floors.Code, "floors", "journey-floors")}: foes of level {floors.Level.High} are too strong for the recommended level {floors.Dungeon!.Level}.";
        }
    }

    static string PlaceOf<T>(uint key) where T : IKorvo
    {
        var table = Tables.Of<T>();
        return PlaceOf(table.CodeOf(key)!, table.Source.Files.Split(' '));
    }

    internal static string PlaceOf(string code, params string[] files) => files.SelectMany(file => new Sheet(file).Lines).First(line => line.Code == code).Place;
}
