using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>Answers questions of designers about the tables as a whole.</summary>
static class Surveys
{
    /// <summary>
    /// The usual first two members of a party. Each playable character in turn is the third. If that is one of these two, "haruka" takes the free place.
    /// </summary>
    static readonly string[] friends = ["minato", "akari"];
    const string Helper = "gantetsu";

    static readonly GameTables tables = GameTables.Shared;

    static IEnumerable<Species> Playable => tables.Species.Where(species => species.Class != null && !species.Code.EndsWith("_awake"));

    /// <summary>
    /// Reports how many parties clear a dungeon with each character as the third member, and how often that character uses each skill in a run.
    /// </summary>
    public static IEnumerable<string> People(Dungeon dungeon, int runs)
    {
        yield return $"{dungeon.Code} with {string.Join(", ", friends)} and each of the others; uses of each skill in a run";
        foreach (var third in Playable)
        {
            string[] party = [.. friends.Select((friend, at) => friend == third.Code ? "haruka" : friend), third.Code, third.Code == Helper ? "sen" : Helper];
            var played = Accounts.Play(runs, seed => Playthrough.Of(seed, () => Run.Begin(tables, Parties.For(tables, dungeon, seed, party))));
            string Uses(Skill skill)
            {
                double uses = played.Sum(run => run.Deeds.GetValueOrDefault((third.Code, skill.Code))) / (double)runs;
                return uses > 0 ? $"{uses:0.#}" : "never";
            }
            yield return $"{third.Code,-9}{Report.Percent(played, run => run.IsClear),4}%  "
                + string.Join(", ", third.Skills.Where(skill => skill.When == Occasion.Chosen).Select(skill => $"{skill.Code} {Uses(skill)}"));
        }
    }

    /// <summary>
    /// Reports the weapons, recipes and lessons of each class, and the dungeons that are closed to it both with its best weapon and without equipment. Armour
    /// is not tried.
    /// </summary>
    public static IEnumerable<string> Classes()
    {
        var master = MasterTables.Shared;
        yield return $"{"class",-10}{"weapons",8}{"recipes",8}{"nodes",6}{"locked",7}   closed to it";
        foreach (var characterClass in tables.Classes)
        {
            var row = master.Row<dg.xclass.DataInfo>(characterClass.Key())!;
            var weapons = tables.Items.Where(item => item.Data()!.Kind == row.Arms).ToArray();
            var nodes = master.Rows<xd.ClassLevel.DataInfo>().Where(node => node.classIndex == characterClass.Key()).ToArray();
            int recipes = master.Rows<xd.SynthItemRecipe.DataInfo>().Count(recipe => weapons.Any(weapon => weapon.Key() == recipe.dstIndex));
            var best = weapons.MaxBy(weapon => weapon.Rarity)!;
            string character = Playable.First(species => species.Class == characterClass).Code;
            bool IsClosed(Dungeon dungeon, OwnedItem? weapon) =>
                new EntryTerms(dungeon, [new(new() { Code = character }, [weapon, null, null], 0)], hasHelper: false).Judge().equipModeNgFlag != 0;
            var closed = tables.Dungeons.Where(dungeon => IsClosed(dungeon, new() { Code = best.Code }) && IsClosed(dungeon, null));
            yield return $"{characterClass.Code,-10}{weapons.Length,8}{recipes,8}{nodes.Length,6}{nodes.Count(node => node.IsHidden()),7}   {string.Join(' ', closed)}";
        }
    }

    /// <summary>
    /// Reports for each dungeon of the story how many percent of its monsters were in the one before, and which monsters are new to the player.
    /// </summary>
    public static IEnumerable<string> Monsters()
    {
        var met = new HashSet<Species>();
        Species[] before = [];
        foreach (var dungeon in Story.Dungeons.Select(row => ClientKeys.DungeonOf(row.Index)!))
        {
            Stage[] stages = [.. tables.Stages.Where(stage => stage.Dungeon == dungeon)];
            Species[] here = [.. stages.SelectMany(stage => stage.Monsters).Select(odds => odds.Species).Distinct()];
            string boss = string.Join(' ', stages.Select(stage => stage.Boss).OfType<Species>());
            var fresh = here.Concat(stages.Select(stage => stage.Boss).OfType<Species>()).Where(met.Add).ToArray();
            yield return $"{dungeon.Code,-8}{here.Length,3} sorts, {(before.Length == 0 ? 0 : here.Intersect(before).Count() * 100 / here.Length),3}% as before"
                + $"   boss {boss,-12} new {string.Join(' ', fresh.AsEnumerable())}";
            before = here;
        }
    }

    /// <summary>
    /// Reports how many percent of the successful parties meet each condition. If a condition asks for a number, the report also has the number that half of
    /// them reach. Conditions that players decide on beforehand are in brackets.
    /// </summary>
    public static IEnumerable<string> Conditions(int runs, string[] party)
    {
        foreach (var dungeon in tables.Dungeons)
        {
            var clears = Accounts.Play(runs, seed => Playthrough.Of(seed, () => Run.Begin(tables, Parties.For(tables, dungeon, seed, party)))).Where(run => run.IsClear).ToArray();
            yield return $"{dungeon.Code,-8}{clears.Length * 100 / runs,4}%  {ConditionsOf(dungeon, clears)}";
        }
    }

    public static string ConditionsOf(Dungeon dungeon, Playthrough[] clears) => string.Join(", ", dungeon.Bonuses.Select((bonus, index) =>
    {
        string result = $"{bonus.GetType().Name}{NumberOf(bonus, clears)} {Report.Percent(clears, run => run.Conditions[index])}%";
        return IsDecision(bonus) ? $"({result})" : result;
    }));

    static string NumberOf(Bonus bonus, Playthrough[] clears)
    {
        Func<Tally, int>? sum = bonus switch { Money => tally => tally.MoneyFound, Items => tally => tally.ItemsFound, Defeats => tally => tally.Defeats, _ => null };
        return sum == null || clears.Length == 0 ? "" : $" {bonus.Number} of {clears.Select(run => sum(run.Tally)).Order().ElementAt(clears.Length / 2)}";
    }

    static bool IsDecision(Bonus bonus) => bonus.Subjects.Length > 0
        || bonus is Solo or Pair or WithHelper or OneClass or OneRarity or Guide or AllAtHome or FromTheGround
            or NothingBrought or NoItemsUsed or NoSkills or NoSpecials or NoDefeats
            // Players can decide this too, because they can take along a character who sees traps.
            or NoTraps;
}
