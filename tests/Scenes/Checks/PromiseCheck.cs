using System.Text.RegularExpressions;
using Quorlane.Engine;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>
/// Finds promises to players that the game does not keep: buttons that no screen has, rewards that players can never get, and skills that help the
/// wrong side.
/// </summary>
static partial class PromiseCheck
{
    public static IEnumerable<string> Find() => [.. MissingButtons, .. NeverGiven, .. Backfiring];

    /// <summary>The mistakes in help, tips and hints that name a button which no screen has. The names of buttons are in quotation marks there.</summary>
    static IEnumerable<string> MissingButtons
    {
        get
        {
            var common = Enum.GetValues<MESSAGE_MD_COMMON>().Select(id => (Place: $"{id}", Text: TextTables.Shared.Text(KorvoConst.MessageChannel.Common, (uint)id))).ToList();
            var known = common.Select(text => text.Text.Split('\n')[0]).Concat(Captions).ToHashSet();
            return from advice in (IEnumerable<(string Place, string Text)>)
                   [
                       .. new Sheet("help").CellsOf("info").Select(cell => (cell.Line.Place, cell.Cell)),
                       .. new Sheet("tips").CellsOf("text").Select(cell => (cell.Line.Place, cell.Cell)),
                       .. common.Where(text => text.Place.StartsWith("HINT_", StringComparison.Ordinal)),
                   ]
                   from name in Quoted().Matches(advice.Text)
                   where !known.Contains(name.Groups[1].Value)
                   select $"{advice.Place}: the text names \"{name.Groups[1].Value}\", but no screen shows these words.";
        }
    }

    static IEnumerable<string> Captions =>
        from name in Bundles.Available.ToArray()
        let bundle = Bundles.Load(name)
        from asset in bundle.Contents.Where(asset => asset.Kind == typeof(SceneObject)).ToArray()
        from part in bundle.Find<SceneObject>(asset.Name)?.Tree() ?? []
        from label in part.Components.OfType<Label>()
        select label.Text;

    /// <summary>
    /// The recipes and titles that players can never get. Players learn recipes in classes or get them as gifts, and get titles only as gifts.
    /// </summary>
    static IEnumerable<string> NeverGiven
    {
        get
        {
            var given = typeof(Sheet).Assembly.GetManifestResourceNames().Where(file => file.StartsWith("tables/", StringComparison.Ordinal))
                .SelectMany(file => Gift().Matches(Sheet.Text(file["tables/".Length..]))).Select(gift => gift.Value)
                .Concat(new Sheet("class-levels").CellsOf("recipe").Select(cell => $"recipe {cell.Cell}")).ToHashSet();
            return from table in new[] { "recipe", "title" }
                   from line in new Sheet(table + "s").Lines
                   where !given.Contains($"{table} {line.Code}")
                   select $"{line.Place}: players can never get this {table}; no table gives it.";
        }
    }

    static IEnumerable<string> Backfiring =>
        from skill in GameTables.Shared.Skills
        where skill.Aim == Aim.Foes && !skill.Reach.IsForFriends && skill.Effects.OfType<Inflict>().Any(effect => effect.Purpose == Purpose.Support)
        select $"skills.tsv: {skill.Code} gives a good status to foes. For a status on the attacker, write \"self inflict\".";

    [GeneratedRegex("「([^」{]+)」")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"\b(recipe|title) \w+")]
    private static partial Regex Gift();
}
