using Quorlane.Rules;

namespace Quorlane.Tests;

public class DungeonEndingTests : DungeonTest
{
    /// <summary>Rescuers do not clear a dungeon that their player has never cleared. Its story waits until the player comes there without a rescue.</summary>
    [Theory, InlineData(0, false, Outcome.Clear), InlineData(1, true, Outcome.Clear), InlineData(1, false, Outcome.Escape)]
    public void Rescuers_do_not_clear_what_is_still_to_come(int rescue, bool wasCleared, Outcome outcome)
    {
        Enter(setup => setup with { FirstFloor = 2, RescueFloor = rescue, WasCleared = wasCleared });
        Run.Warp(Leader, Run.Floor.Items.Find(item => item.Type.IsWayOut)!.At);
        Do(new(Act.Answer, Question.Yes));
        Assert.Equal(outcome, Run.Ending);
    }

    [Fact]
    public void Who_falls_first_hands_over_the_lead_and_can_be_brought_back()
    {
        Enter("minato", "akari");
        var minato = Run.Party.Members[0];
        var akari = Run.Party.Members[1];
        minato.Hurt(minato.Hp, null);
        Assert.Equal(akari, Leader);
        var potion = Carry("POTION_RESURRECTION");
        Do(new(Act.Wait));
        // If Minato has not been revived yet, order Akari to use the potion.
        if (!minato.IsAlive) Do(new(Act.Use, potion.Id, minato.Id));
        Assert.True(minato.IsAlive);
        Assert.Equal([minato, akari], Run.Floor.Beings.Take(2));
    }

    /// <summary>The lead must go to a member who is awake, if there is one. A sleeping leader would lose the player's turns.</summary>
    [Theory, InlineData(1, 3), InlineData(2, 2)]
    public void The_lead_goes_to_the_first_who_can_do_something(int asleep, int next)
    {
        Enter("minato", "akari", "minato");
        foreach (var member in Run.Party.Members.Skip(1).Take(asleep)) member.AddStatus(Tables.Statuses["sleep"]);
        Leader.Hurt(Leader.Hp, null);
        Assert.Equal(next, Leader.Id);
    }

    [Theory]
    [InlineData("D11001", "Answer 1", Outcome.Request)]
    [InlineData("D11001", "Answer 0", Outcome.Dead)]
    [InlineData("D11010", "Answer 0", Outcome.Dead)]
    public void A_defeated_party_may_call_for_rescue(string dungeon, string answer, Outcome outcome)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons[dungeon] });
        var sleeper = Meet("golem", 2);
        sleeper.FallAsleep();
        Leader.Hurt(Leader.Hp, null);
        Assert.Equal(dungeon == "D11010" ? Refusal.NoSuchAnswer : Refusal.None, Run.Check(new(Act.Answer, Question.Yes)));
        Do(Command.Read(answer));
        Assert.Equal(outcome, Run.Ending);
        Assert.Equal(Refusal.Over, Run.Do(new(Act.Wait)));
        if (outcome != Outcome.Request) return;

        // The party can wait for any length of time. When help has come, its members stand up again.
        var later = Run.Load(Tables, Run.Save());
        Assert.Equal(Refusal.None, later.Do(new(Act.Revive)));
        Assert.Equal((null, later.Party.Leader.MaxHp), (later.Ending, later.Party.Leader.Hp));
        // A monster that slept until the rescue must react to a blow like any other.
        later.Floor.Beings.Find(being => being.Id == sleeper.Id)!.Hurt(1, later.Party.Leader);
        Assert.Equal(Refusal.None, later.Do(new(Act.Wait)));
        Do(new(Act.GoHome));
        Assert.Equal(Outcome.Escape, Run.Ending);
    }

    [Fact]
    public void After_a_rescue_the_first_leads_again_and_a_helper_is_fed_too()
    {
        Enter(setup => setup with
        {
            Dungeon = Tables.Dungeons["D11001"], Party = [setup.Party[0], setup.Party[1], setup.Party[2] with { IsHelper = true }],
        }, "minato", "akari", "sen");
        var first = Leader;
        var helper = Run.Party.Members[2];
        helper.Feed(-Being.MaxBelly);
        foreach (var member in Run.Party.Members.Take(2).ToArray()) member.Hurt(member.Hp, null);
        Do(new(Act.Answer, Question.Yes));
        Do(new(Act.Revive));
        Assert.Equal((first, true, false), (Leader, helper.IsAlive, helper.IsHungry));
    }

    [Fact]
    public void Rescuers_win_when_they_reach_the_others_and_fail_when_they_fall()
    {
        Enter(setup => setup with { RescueFloor = 1 });
        Leader.Hurt(Leader.Hp, null);
        Assert.Equal(Outcome.Fail, Run.Ending);

        Enter(setup => setup with { RescueFloor = 1 });
        var others = Run.Floor.Beings.Single(being => being.Species == Tables.FallenParty);
        Run.Warp(Leader, Run.Floor.FindNear(others.At, cell => cell != others.At && Run.Floor.CanHoldItem(cell))!.Value);
        Assert.Equal(Outcome.Success, Run.Ending);
        // Rescuers win no prizes here, because they get another reward.
        Assert.DoesNotContain(Run.Result!.Prizes, prize => prize.IsWon);
    }

    [Fact]
    public void Stairs_lead_on_and_at_last_out_and_the_result_stays_the_same()
    {
        Enter("minato", "akari");
        for (int floor = 1; floor <= 2; floor++)
        {
            Assert.Equal(floor, Run.FloorNumber);
            Run.Warp(Leader, Run.Floor.Items.Single(item => item.Type.IsWayOut).At);
            Do(new(Act.Answer, Question.No));
            Do(new(Act.Leave));
            Do(new(Act.Answer, Question.Yes));
        }
        Assert.Equal(Outcome.Clear, Run.Ending);
        Assert.Equal(2, Run.Tally.FloorsPassed);
        Assert.Equal((Run.Result!.Score.Sum, Run.Result.Lost.Count), (Run.Result.Score.Sum, 0));
        Assert.True(Run.Result.Score.Sum > 0);
    }

    [Fact]
    public void A_run_that_was_put_off_goes_on_where_it_was()
    {
        Enter();
        Do(new(Act.Wait));
        Do(new(Act.Suspend));
        var later = Run.Load(Tables, Run.Save());
        Assert.Equal((Refusal.Over, Refusal.None), (later.Do(new(Act.Wait)), later.Do(new(Act.Resume))));
        Assert.Equal((null, Run.Clock.Rounds, Leader.At), (later.Ending, later.Clock.Rounds, later.Party.Leader.At));
        Assert.Equal(Refusal.NotHere, later.Do(new(Act.GoHome)));
    }

    [Theory]
    [InlineData("D11001", true)]
    [InlineData("D11010", false)]
    public void What_was_learnt_stays_after_a_defeat_or_not(string dungeon, bool stays)
    {
        Enter(setup => setup with { Dungeon = Tables.Dungeons[dungeon] });
        Leader.GainExperience(100_000);
        Do(new(Act.GiveUp));
        var result = Run.Result!.Members[0];
        Assert.Equal((stays, stays), (result.Level > result.LevelBefore, result.Experience > result.ExperienceBefore));
    }

    [Fact]
    public void A_defeat_takes_its_share()
    {
        var dungeon = Tables.Dungeons["D11010"];
        Enter(setup => setup with { Dungeon = dungeon, BagSize = 100, Money = 1000 });
        for (int i = 0; i < 100; i++) Carry("FOOD_RICE_1");
        for (int i = 0; i < 20; i++) Run.Party.SendHome(Leader, Run.NewItem(Tables.Items["ELEMENT_GEAR"]));
        Leader.Hurt(Leader.Hp, null);
        Do(new(Act.Answer, Question.No));
        Assert.InRange(Run.Result!.Lost.Count, dungeon.BagLoss - 15, dungeon.BagLoss + 15);
        Assert.DoesNotContain(Run.Result.Lost, Run.Party.Haul.Contains);
        Assert.Equal(1000 * (100 - dungeon.BagLoss) / 100, Run.Result.Money);
        Assert.Equal(0, Run.Result.Score.Stars);
    }
}
