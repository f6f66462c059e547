/*
 * Checks the terms of entry for a dungeon by rewriting the terms in its master table row. Each
 * case clears the row, sets at most one term, prepares the hero if needed and then compares the
 * flags of the answer with the expected name. The row is shared, so Dispose puts its two numbers
 * back after each test. The last test uses the row's own terms to see how a party without members
 * is shown.
 */
using Quorlane.Client.Dungeon;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Terms = Quorlane.Records.xd.DungeonJCost.DataInfo;
using static Quorlane.Records.DungeonJCostConst;

namespace Quorlane.Tests;

/// <summary>Tests the conditions that a party must meet to enter a dungeon.</summary>
public sealed class EntryTests : GameDataTest
{
    const string Dungeon = "D12003";

    static readonly Terms terms = MasterTables.Shared.Row<Terms>(Key<dg.dungeon.Index>(Dungeon))!;
    /// <summary>
    /// xUnit builds a new object for each case, so this copy is made before the case changes the
    /// row.
    /// </summary>
    readonly (uint, uint) before = (terms.data0, terms.data1);

    public override void Dispose()
    {
        (terms.data0, terms.data1) = before;
        // Comes after the row is restored, so the base class cleans up with the true terms in
        // place.
        base.Dispose();
    }

    static OwnedCharacter Hero => Player.Characters.First();

    /// <summary>
    /// Gives the hero a new weapon of the wanted level and puts on exactly that one, found by the
    /// id that Receive returns.
    /// </summary>
    static void Arm(string weapon, int level = 1) => Player.Wear(Hero, Player.Items.Find(Player.Receive(new(Rules.RewardSort.Item, weapon, 1, level))!.Id)!);

    /// <summary>
    /// Conditions of a dungeon, and which of them the party does not meet. The hero is a valve keeper from the city, who is alone, with a plain
    /// lantern and no class lessons. The dungeon lies underground.
    /// </summary>
    public static TheoryData<string, Action, Action?, string> Cases => new()
    {
        { "no terms", () => { }, null, "" },
        { "terrain", () => terms.SetTZFlag(TZFlag.True), null, "tz" },
        { "helper", () => terms.SetSukettoNGFlag(SukettoNGFlag.True), null, "suketto" },
        { "beginners", () => terms.SetClassMode(ClassMode.BasicClass), null, "classMode" },
        { "masters", () => terms.SetClassMode(ClassMode.SpecialClass), null, "" },
        { "one class", () => terms.SetClassMode(ClassMode.Fighter), null, "classMode" },
        { "no lessons", () => terms.SetClassRank(1), null, "classRank" },
        { "a lesson", () => terms.SetClassRank(1), () => Player.Progress.ClassLevels[(int)dg.xclass.Index.QUELLAN] = 4, "" },
        { "alone", () => terms.SetMemberCount(MemberCount.LessEqual_1), null, "" },
        { "three", () => terms.SetMemberCount(MemberCount.GreaterEqualThree_3), null, "memberCount" },
        { "bare hands", () => terms.SetEquipMode(EquipMode.Empty), null, "equipMode" },
        { "nothing on", () => terms.SetEquipMode(EquipMode.Empty), () => Array.Clear(Hero.Gear), "" },
        { "plain weapon", () => terms.SetEquipMode(EquipMode.Weapon_GreaterEqual_Rarity3), null, "equipMode" },
        { "low weapon", () => terms.SetEquipLevel(EquipLevel.Weapon_GreaterEqual_5), () => Arm("QUELLAN_ARMS_01_00", 4), "equipLevel" },
        { "good weapon", () => terms.SetEquipLevel(EquipLevel.Weapon_GreaterEqual_5), () => Arm("QUELLAN_ARMS_01_00", 5), "" },
        { "weapon without armour", () => terms.SetEquipLevel(EquipLevel.WeaponArmor_GreaterEqual_5), () => Arm("QUELLAN_ARMS_01_00", 5), "equipLevel" },
        { "asleep", () => terms.SetEquipAwakeFlag(EquipAwakeFlag.True), null, "equipAwake" },
        { "awake", () => terms.SetEquipAwakeFlag(EquipAwakeFlag.True), () => Player.Items.Find(Hero.Gear[0])!.AwakeTerrain = "city", "" },
    };

    [Theory, MemberData(nameof(Cases))]
    public void The_party_learns_which_terms_it_fails(string what, Action ask, Action? prepare, string failed)
    {
        Player.Parties.All[0].Members = [Hero.Id, 0, 0];
        // Removes the dungeon's own terms, so that a failure can only come from the term that the
        // case sets. Level 4 fails a demand for level 5, for example, and level 5 meets it.
        terms.data0 = 0;
        terms.data1 = 0;
        ask();
        prepare?.Invoke();
        var answer = Data.IsEnterDungeonByJCost((dg.dungeon.Index)Key<dg.dungeon.Index>(Dungeon), 0, hasGuest: true);
        // Collects the failed terms by field name, so "tzNgFlag" is reported as "tz". The cast
        // needs these fields to be bytes; another type would throw.
        var flags = answer.GetType().GetFields().Where(field => field.Name.EndsWith("NgFlag") && (byte)field.GetValue(answer)! != 0);
        // The case name stands on both sides only so that a failure message shows it.
        Assert.Equal((what, failed), (what, string.Join(' ', flags.Select(field => field.Name.Replace("NgFlag", "")))));
        Assert.Equal((int)(failed == "" ? Const.ResultCode.NoError : Const.ResultCode.EnterDungeonError_NoEnterByJCost), answer.resultCode);
    }

    [Fact]
    public void A_party_without_members_meets_no_terms()
    {
        Player.Parties.All[0].Members = [0, 0, 0];
        var dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>(Dungeon);
        // The row keeps its own terms here, and there must be at least one, or the check of the
        // lines would prove nothing.
        var view = new JCostResultView(Data.ReadDungeonJCostDataInfo(dungeon), Data.IsEnterDungeonByJCost(dungeon, 0, hasGuest: false), ignoreCheck: false);
        Assert.NotEmpty(view.Result);
        Assert.All(view.Result, line => Assert.False(line.Ok));
    }
}
