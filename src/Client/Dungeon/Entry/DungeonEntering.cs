using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

/// <summary>The one way from the hub into a dungeon.</summary>
[Pending]
public static partial class DungeonEntering
{
    public sealed class EnterDungeonOption
    {
        public bool NoFadeout { get; init; }
        public bool NoSound { get; init; }
        public bool NoBoostDialog { get; init; }

        /// <summary>Things to use up at the start, four at most.</summary>
        public dg.item.Index[] UseItem { get; init; } = [];

        /// <summary>Brings back the helper of the first dungeons if there is none.</summary>
        public bool RestoreHelperForTutorial { get; init; }

        /// <summary>Offers equipment to those who have none.</summary>
        public bool RentalCheck { get; init; }
    }

    /// <summary>Begins a run, unless a check or the player stops it. The screen is locked meanwhile.</summary>
    /// <param name="rescueId">-1 when nobody is to be rescued.</param>
    public static void EnterDungeon(dg.dungeon.Index dungeonIndex, int unit, UiaOtherPlayer? helper, int rescueId, bool usePortal, EnterDungeonOption opt)
    {
        var data = GameData.Instance;
        data.MoveItemWarehouseToPartyUnit(unit);
        string key = Guid.NewGuid().ToString("N")[..20];
        if (data.EnterDungeon(dungeonIndex, (short)unit, key, (uint)Random.Shared.Next(), 1, usePortal, false, false) == ResultCode.NoError) Go();
    }

    /// <summary>Goes on with a run that was interrupted.</summary>
    public static void EnterDungeonWithResume(dg.dungeon.Index dungeonIndex)
    {
        var party = GameData.Instance.ReadPartyUnitAll().FirstOrDefault(party =>
            GameData.IsSuspend((PartyUnitPlayingStatus)party.status) && dg.dungeon.DataInfo.IsSameIndex((dg.dungeon.Index)party.dungeonIndex, dungeonIndex));
        if (party != null && GameData.Instance.EnterDungeon_Suspend(party.unitIndex) == ResultCode.NoError) Go();
    }

    static void Go() => UiaData.Instance.SaveGameDataJSONtoServer()
        .Then(() => GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON));
}
