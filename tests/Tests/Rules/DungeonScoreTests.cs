using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonScoreTests : DungeonTest
{
    static readonly Notation Notation = new(new Dictionary<Type, Func<string, object?>>
    {
        [typeof(Species)] = Tables.Species.Find, [typeof(CharacterClass)] = Tables.Classes.Find,
    });

    [Theory]
    [InlineData("OneClass 10", "minato", true)]
    [InlineData("OneClass 10", "minato akari", false)]
    [InlineData("OneRarity 10", "minato akari", true)]
    [InlineData("OneRarity 10", "minato kuroe", false)]
    [InlineData("Guide 10", "haruka minato", true)]
    [InlineData("AllAtHome 10", "haruka minato", false)]
    [InlineData("WithClass 10 priest", "minato haruka", true)]
    [InlineData("AllOfClass 10 priest", "minato haruka", false)]
    [InlineData("With 10 akari", "minato haruka", false)]
    [InlineData("WithBoth 10 minato akari", "akari haruka minato", true)]
    [InlineData("WithThree 10 minato akari sen", "akari haruka minato", false)]
    [InlineData("WithEither 10 sen akari", "akari", true)]
    [InlineData("WithOneOfThree 10 sen nagi kuroe", "akari", false)]
    [InlineData("Money 10 5", "akari", false)]
    public void Conditions_are_met_by_who_goes(string bonus, string party, bool isMet)
    {
        Enter(party.Split(' '));
        Assert.Equal(isMet, ((Bonus)Notation.Read(typeof(Bonus), bonus)!).IsMet(Run));
    }

    /// <summary>A character that has gone beyond its level limit counts as rarer, as the stars on its card show.</summary>
    [Theory, InlineData("minato akari", false), InlineData("minato ririka", true)]
    public void Rarity_counts_as_it_is_shown(string party, bool isMet)
    {
        Enter(setup => setup with { Party = [setup.Party[0] with { Breaks = 1 }, setup.Party[1] with { IsHelper = true }] }, party.Split(' '));
        var again = Run.Load(Tables, Run.Save());
        Assert.Equal((isMet, true), (new OneRarity(1).IsMet(again), again.Setup.Party[1].IsHelper));
    }

    [Fact]
    public void A_guardian_may_fall_where_nobody_else_shall()
    {
        Enter();
        foreach (var (species, isMet) in new[] { ("crosslamp", true), ("slime", false) })
        {
            var foe = Meet(species);
            foe.Hurt(foe.Hp, Leader);
            Assert.Equal(isMet, new NoDefeats(1).IsMet(Run));
        }
    }

    [Fact]
    public void Conditions_are_met_by_what_happens()
    {
        Enter();
        Bonus[] bonuses = [new NoWounds(1), new NoTraps(1), new NoSkills(1), new NoSpecials(1), new NoItemsUsed(1), new NoDefeats(1),
            new NothingBrought(1), new FromTheGround(1)];
        Assert.All(bonuses, bonus => Assert.True(bonus.IsMet(Run)));
        Do(new(Act.Skill, 0, Facing: Direction.North));
        Do(new(Act.Use, Carry("FOOD_RICE_1").Id, Leader.Id));
        Leader.Hurt(1, null);
        var slime = Meet("slime");
        slime.Hurt(slime.Hp, Leader);
        Run.SpringTrap(Run.NewItem(Tables.Items["TRAP_SPIKE"]), Leader);
        Assert.Equal(["NothingBrought", "FromTheGround"], bonuses.Where(bonus => bonus.IsMet(Run)).Select(bonus => bonus.GetType().Name));
    }

    [Fact]
    public void Every_condition_has_its_text()
    {
        string texts = Sheet.Text("bonuses");
        Assert.All(typeof(Bonus).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Bonus)) && !type.IsAbstract),
            type => Assert.Contains($"\n{type.Name}\t", texts));
    }
}
