/*
 * Checks that lessons, rank and shared skills change a character's numbers, and that the status
 * shown at home agrees with the dungeon. Join gives the player a character and puts it at the head
 * of a party, Read computes its status as the client does, and Enter starts a run and returns the
 * party inside it. The purse, the parties and the runs belong to the shared EntryPoints.Core, so
 * the order of the steps matters.
 */
using Quorlane.Client.Characters;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Rules;
using Stat = Quorlane.GameCore.Rules.Stat;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>What makes the player's characters strong, at home and in dungeons.</summary>
public sealed class CharacterTests : GameDataTest
{
    static Player Player => EntryPoints.Core.Player;
    static uint Key(Type index, string code) => MasterTables.Shared.Key(index, code)!.Value;

    static PartyStatus Read(OwnedCharacter character)
    {
        var status = new PartyStatus();
        status.readStatusByUniqueId(character.Id, PartyStatus.EXTRACT_TYPE.DETAIL);
        return status;
    }

    /// <summary>
    /// Overwrites the first place of the party that Enter takes into the dungeon. After a second
    /// Join the earlier character is no longer in it.
    /// </summary>
    static OwnedCharacter Join(string code)
    {
        var joined = (OwnedCharacter)Player.Receive(new(RewardSort.Character, code))!;
        Player.Parties.All[1].Members[0] = joined.Id;
        return joined;
    }

    static string? SkillName(dg.skill.Index skill) => MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf((uint)skill);

    /// <summary>
    /// Each lesson adds to one number: fighter_1 lifts hp from 61 to 66, fighter_2 attack from 15
    /// to 17, and fighter_3 attack to 20. Rank 5 changes the bond skill and raises both.
    /// </summary>
    [Theory]
    [InlineData("", 0, "bond_front_0", 61, 15)]
    [InlineData("fighter_1", 0, "bond_front_0", 66, 15)]
    [InlineData("fighter_1 fighter_2", 0, "bond_front_0", 66, 17)]
    [InlineData("fighter_1 fighter_2 fighter_3", 0, "bond_front_0", 66, 20)]
    [InlineData("", 5, "bond_front_5", 69, 16)]
    public void What_characters_learn_makes_them_stronger_everywhere(string lessons, int rank, string bond, int hp, int attack)
    {
        // Lessons cost money and materials. Without these, ModifyClassLevel could not return 0,
        // its result for success.
        Player.Purse.Money[0] = 99999;
        foreach (string material in new[] { "ELEMENT_GEAR", "ELEMENT_GLASS", "ELEMENT_STEEL", "CRYSTAL_RED" }) Player.Purse.Materials[material] = 99;
        foreach (string lesson in lessons.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Assert.Equal(0, Data.ModifyClassLevel((xd.ClassLevel.Index)Key(typeof(xd.ClassLevel.Index), lesson)).result);
        // akari joins after the lessons, which still have to count for her.
        var akari = Join("akari");
        akari.Rank = rank;
        var status = Read(akari);
        Assert.Equal((bond, hp, attack), (SkillName(status.RankSkillIndex), status.GetMaxHp(), status.GetAllPhysicalAttack()));
        Assert.Equal(lessons.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length, Data.GetClassRankAll(dg.xclass.Index.FIGHTER, 0));

        // The run has to arrive at the same hp and attack that the status at home showed.
        var member = Enter("D11003").Find(akari.Id)!;
        Assert.Equal((hp, attack), (member.MostHp, member[Stat.Attack]));
    }

    [Fact]
    public void Those_who_share_a_skill_are_stronger_together()
    {
        var (sen, yato) = (Join("sen"), Join("yato"));
        Assert.Equal("read_wind", SkillName(Read(sen).GetResonanceSkillIndex()));
        // Joining yato put him in first place, so sen is set here again, alone, to get a number to
        // compare with.
        Player.Parties.All[1].Members = [sen.Id, 0, 0];
        int alone = Enter("D11003").Find(sen.Id)![Stat.Luck];
        // Nothing here ends the first run, so the party is put back on the ground by hand before
        // it changes and enters again.
        Player.Parties.All[1].Status = PartyUnitPlayingStatus.OnGround;
        Player.Parties.All[1].Members = [sen.Id, yato.Id, 0];
        Assert.True(Enter("D11003").Find(sen.Id)![Stat.Luck] > alone);
    }

    static Party Enter(string dungeon)
    {
        Data.EnterDungeon((dg.dungeon.Index)Key(typeof(dg.dungeon.Index), dungeon), 1, "0123456789abcdef0123", 5, 1, false, false, false);
        return EntryPoints.Core.Runs.Play!.Run.Party;
    }
}
