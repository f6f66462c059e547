/*
 * Each public method shows one list through the shared ChoiceList and turns the pick into a
 * Command for the run. Commands are made before the list is shown, so that run.Check can tell
 * which entries are usable and the very same command is returned. Bag, Skills and Leaders return
 * null when the list is declined, while Answer turns that into an answer of its own. Nothing is
 * carried out here; the caller gives the command to the run.
 */
using Quorlane.Engine;
using Quorlane.Rules;
using Quorlane.GameCore.Runs;

namespace Quorlane.TestScenes;

/// <summary>Lists that end in a command: the bag, skills, who leads, and the answers to the run's questions.</summary>
sealed class WalkMenus(Run run, ChoiceList list)
{
    /// <summary>
    /// The order counts: the number picked in the second list of Bag is an index into this and into
    /// the commands made from it.
    /// </summary>
    static readonly (Act Act, string Name)[] deeds = [(Act.Use, "使う"), (Act.Throw, "投げる"), (Act.LayDown, "置く")];

    public async Routine<Command?> Bag()
    {
        // A copy, since the number that comes back from the list must still mean the same item
        // after the wait.
        var items = run.Bag.Items.ToArray();
        int at = await list.Ask($"持ち物　{items.Length}/{run.Bag.Size}", items.Select(Show), items.Length == 0 ? "なにも持っていない。" : "");
        if (at < 0) return null;
        // Using and throwing go toward the nearest foe; laying down has no direction.
        var commands = deeds.Select(deed => new Command(deed.Act, items[at].Id, Facing: deed.Act == Act.LayDown ? null : Aim())).ToArray();
        // Declining this second list returns null and does not lead back to the bag.
        int deed = await list.Ask(NameOf(items[at]), commands.Select((command, i) => new Choice(deeds[i].Name, IsUsable: run.Check(command) == Refusal.None)),
            run.Guises.Knows(items[at].Type) ? items[at].Type.Info : "使ってみないとわからない。");
        return deed < 0 ? null : commands[deed];
    }

    public async Routine<Command?> Skills()
    {
        var skills = run.Actor.ChosenSkills.ToArray();
        // A skill is named by its place among the chosen skills, so the index goes into the
        // command where the other menus put an id.
        var commands = skills.Select((_, at) => new Command(Act.Skill, at, Facing: Aim())).ToArray();
        int at = await list.Ask($"{run.Actor.Species.Name}の技　SP {run.Actor.Sp}",
            skills.Select((skill, i) => new Choice(skill.Name, Detail: $"SP {skill.Cost}", IsUsable: run.Check(commands[i]) == Refusal.None, Info: skill.Info)));
        return at < 0 ? null : commands[at];
    }

    public async Routine<Command?> Leaders()
    {
        // Only the living, and not whoever leads already.
        var others = run.Party.Living.Where(member => member != run.Party.Leader).ToArray();
        int at = await list.Ask("だれが先頭に立つ？", others.Select(other => Show(other) with { IsUsable = run.Check(new(Act.Lead, other.Id)) == Refusal.None }));
        return at < 0 ? null : new(Act.Lead, others[at].Id);
    }

    public async Routine<Command?> Answer(Question question)
    {
        string title = new Narrator(run).Tell(new Asked(question))!;
        // A lone Yes becomes a plain yes or no. When an item or a friend is asked for, the number
        // is an id even if it equals Question.Yes, and is shown as such.
        bool isPlain = question.Choices is [Question.Yes] && question.Ask is not (Ask.Item or Ask.Friend);
        int at = await list.Ask(title, isPlain ? [new("はい")] : question.Choices.Select(Show), decline: isPlain ? "いいえ" : "やめる");
        // Declining is an answer too, so this does not return null and the question gets its
        // reply.
        return new(Act.Answer, at < 0 ? Question.No : question.Choices[at]);
    }

    /// <summary>Toward the nearest foe in sight, best of all one in a straight line.</summary>
    Direction? Aim()
    {
        var from = run.Actor.At;
        // A foe out of line counts 100 more, so one in line at distance 5 comes before one out of
        // line at distance 2. With no foe in sight MinBy gives null, and the command has no
        // direction.
        var foe = run.Floor.Beings.Where(being => being.IsFoeOf(run.Actor) && run.Floor.Sees(from, being.At)).MinBy(foe => foe.At.To(from) + (foe.At.IsInLineWith(from) ? 0 : 100));
        return foe == null ? null : from.Toward(foe.At);
    }

    /// <summary>
    /// The party is searched first and then the bag; the id must belong to one of them.
    /// </summary>
    Choice Show(int id) => run.Party.Find(id) is { } member ? Show(member) : Show(run.Bag.Find(id)!);

    Choice Show(Being member) => new(member.Species.Name, Bundles.Find<Sprite>("icon/UI_Face_" + member.Species.Code), $"HP {member.Hp}/{member.MostHp}");

    Choice Show(Item item) => new(NameOf(item), ThingPictures.Of(item.Type, run.Guises.Knows(item.Type)), item.IsGoods ? $"{item.Price}" : "");

    string NameOf(Item item) => run.Guises.NameOf(item.Type) + (item.Count > 1 ? $" ×{item.Count}" : "");
}
