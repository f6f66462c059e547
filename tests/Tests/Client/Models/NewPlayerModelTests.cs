/*
 * Checks the client's data objects against the real game core at the start of a new game. The
 * constructor sets up the core's data and then lets Data read it, and xUnit does this anew for
 * each test. The tests start from what Data returns, such as the current party, the world's areas
 * and the explanations, and follow it down to names, ranges and flags. They prepare no answers of
 * their own, so a failure here can come from the core's data as well as from the client's objects.
 */
using Quorlane.Client;
using Quorlane.Client.Items;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.world.area.AreaState;

namespace Quorlane.Tests;

/// <summary>Tests the objects of the game data for a new player, with the real game core.</summary>
public sealed class NewPlayerModelTests : ModelTest
{
    public NewPlayerModelTests()
    {
        // Initialize asks the core for its records, so the core has to hold a game first.
        Client.GameData.Send(MsgV8.InitializeGameData, 1);
        Data.Initialize();
    }

    [Fact]
    public void The_first_party_is_ready_to_go()
    {
        var members = Data.GetPartyUnitCurrent()!.GetMemberEnablePartyList(true);
        // With an empty list, the loop below would pass without checking anything.
        Assert.NotEmpty(members);
        var warehouse = new ItemWarehouse();
        warehouse.UpdateFromNative();
        foreach (var member in members)
        {
            Assert.All([member.Name, member.NameRuby], Assert.NotEmpty);
            Assert.True(member.GetMaxHp() > 0 && member.GetLevel() == 1 && !member.IsMaxLevel() && !member.IsInHospital());
            // Places without equipment are null in this array, and OfType leaves them out.
            foreach (var item in member.GetItemObjectArray().OfType<Item>())
            {
                // Finds the same item in the separately read warehouse, so that both ways of
                // reading must agree on owner, name and attack.
                var worn = warehouse.GetItem(item.XId)!;
                Assert.Equal(((uint)member.GetUniqueId(), item.Name, item.PhysicsAttack), (worn.OwnerXid, worn.Name, worn.PhysicsAttack));
                Assert.True(worn.IsEquipmentItem && worn.IsShowLevel() && !worn.IsLimitBreak && !worn.IsConsumable);
            }
        }
        // An OwnerXid of 0 means that nobody wears the item.
        Assert.Contains(warehouse, item => item.IsConsumable && item.OwnerXid == 0 && item.Name != "" && !item.IsShowLevel());
    }

    [Fact]
    public void The_world_has_one_dungeon_to_begin_with()
    {
        var areas = Data.GetWorldIndexList().SelectMany(Data.GetWorldAreaDataInfoList).Where(area => area.IsEnable).ToArray();
        foreach (var area in areas)
        {
            Assert.All([area.Name, area.Ruby, area.AreaImageString], Assert.NotEmpty);
            // An area counts as a special event exactly when at least one of its dungeons gives
            // event points.
            Assert.Equal(area.Dungeons.Any(dungeon => dungeon.MaxEventPoint > 0), area.IsSpecialEvent);
            Assert.NotEmpty(area.Dungeons);
            Assert.All(area.Dungeons, dungeon => Assert.True(dungeon.Name != "" && dungeon.MaxFloor > 0 && dungeon.Reward(0) != null));
        }
        Assert.Contains(areas, area => area.IsSpecialEvent);
        // Single fails for no match as well as for two, and returns the one area, whose state is
        // then compared.
        Assert.Equal(New, Assert.Single(areas, area => area.IsScenario && area.GetOpenedByDifficulty(0)).GetStateByDifficulty(0));
    }

    /// <summary>Everything that a player can unlock must have something to show.</summary>
    [Fact]
    public void Screens_find_something_to_show()
    {
        var story = Data.GetWorldIndexList().SelectMany(Data.GetWorldAreaDataInfoList).Where(area => area.IsScenario && area.IsEnable).ToArray();
        // GetValues sorts by value, so the range leaves out the lowest difficulty.
        foreach (var difficulty in Enum.GetValues<dg.dungeon.DifficultyMode>()[1..])
            Assert.All(story, area => Assert.NotEmpty(area.GetDungeonsByDifficulty(difficulty)));
        Assert.NotNull(Data.GetBoostSpecialAreaDataInfoHead());
        Assert.StartsWith("ターンごとに", Data.GetStatusExplanationName((MESSAGE_MD_DATABASE_STATUS_EXPLANATION)dg.status.Index.POISON));
        var episodes = Client.GameData.ReadList<KorvoMissionStateParameter>(MsgV8.ReadMissionState, 1, 100, ReadMissionStateMode.Episode);
        Assert.NotEmpty(episodes);
        Assert.All(episodes, episode => Assert.NotEqual("", Data.GetDungeonDataInfo((dg.dungeon.Index)episode.characterDungeon).Name));
        var title = new Item();
        title.ReadBaseParameterByXTitleIndex(1, 0);
        Assert.NotEqual("", title.Thumbnail);
        Assert.Equal("弁守りの見習い。", Profile(Const.CreatureIndex.DEFAULT_HERO)[..8]);

        // Takes two steps: the creature's number gives a message number, and XString turns that
        // into the text.
        string Profile(int who) => new Client.Shell.XString.ID((MESSAGE_MD_DATABASE_PARTY_EXPLANATION_STRING)
            Data.GetPartyExplanationDataInfo((dg.creature.Index)who).messageId).GetString();
    }

    [Fact]
    public void Every_kind_of_creature_can_be_shown()
    {
        uint[] kinds = new uint[2000];
        int count = Client.GameData.Send(MsgV8.ReadCreatureIndexList, 1, kinds);
        // Zero kinds would leave nothing to check, and a count above 2000 would make the slice
        // below throw.
        Assert.InRange(count, 1, kinds.Length);
        foreach (uint kind in kinds[..count])
        {
            var status = new PartyStatus();
            status.ReadBaseParameter((dg.creature.Index)kind, 10);
            // The level asked for is 10, so the highest level must be at least that. The message
            // names the kind that failed.
            Assert.True(status.Name != "" && status.GetMaxHp() > 0 && status.GetMaxLevel() >= 10 && status.Reward, $"{kind} {status.Name}");
        }
    }
}
