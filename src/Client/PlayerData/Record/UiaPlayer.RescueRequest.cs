using System.Text.Json.Serialization;
using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using static Quorlane.Records.world.area.Category;

namespace Quorlane.Client.PlayerData;

public sealed partial class UiaPlayer
{
    [Section("rescue_request")] public CRescueRequest RescueRequest { get; private set; } = new();

    /// <summary>Returns the player's own request for rescue as an entry for lists of requests.</summary>
    public UiaCacheRescueCall.CRescueCall GetMyRescueCall() => new(RescueRequest, UiaOtherPlayer.Of(PlayerId, GameData.GetNow(), PublicData));

    /// <summary>The player's request to other players to rescue a defeated party.</summary>
    public sealed class CRescueRequest
    {
        const int None = -1;

        /// <summary>Sent as the seed of the run. The value has no meaning, but the format of the request needs one.</summary>
        const int NoSeed = 123;

        public CRescueRequest() => Cancel(resetHospitalization: true);

        public enum ERescueState { NONE, WAIT, RESCUED }

        public byte EnableFlag { get; private set; }
        public short StartFloorIndex { get; private set; }
        /// <summary>The floor where the party was defeated.</summary>
        public short DeadFloorIndex { get; private set; }
        public int SeedValue { get; private set; }
        public uint LeaderCreatureIndex { get; private set; }
        public uint DungeonIndex { get; private set; }
        public int RestCount { get; private set; }
        public int BossFloorFlag { get; private set; }
        public ERescueState State { get; private set; }
        public DateTime CreatedAt { get; private set; }

        /// <summary>The difficulty of the dungeon; -1 while no rescue is needed. The server uses it to find requests that fit a player.</summary>
        [JsonInclude, JsonPropertyName("difficulty")] int OpenDifficulty { get; set; }

        /// <summary>The id of the request on the server; -1 without a request.</summary>
        public int RescueId { get; private set; }
        public DateTime ExpiredAt { get; private set; }
        public int AreaCategory { get; private set; }
        /// <summary>A URL for other players, which opens their game and shows the request there.</summary>
        public string? RescueUrl { get; private set; }

        // Copies of State, ExpiredAt and DungeonIndex, which remain after the request is deleted. The time in hospital depends on them.
        [JsonPropertyName("state_for_hospitalizaion")] public ERescueState StateForHospitalization { get; private set; }
        [JsonPropertyName("expired_at_hospitalizaion")] public DateTime ExpiredAtHospitalization { get; private set; }
        [JsonPropertyName("dungeon_index_for_hospitalizaion")] public uint DungeonIndexForHospitalization { get; private set; }

        public bool IsNone => State == ERescueState.NONE;
        public bool IsWait => State == ERescueState.WAIT;
        public bool IsNoneForHospitalization => StateForHospitalization == ERescueState.NONE;
        public bool IsExpired => ExpiredAt < GameData.GetNow();

        /// <summary>Whether there is a request, and its dungeon exists in this version of the game.</summary>
        public bool IsValid => RescueId > 0 && DungeonIndex != 0 && GetDungeonDataInfo().Index == DungeonIndex;
        public bool IsEvent => GetAreaDataInfo().CategoryInfo is CATEGORY_CHARACTER or CATEGORY_WEAPON or CATEGORY_GUILD;
        [JsonIgnore] public int Difficulty => DungeonIndex != 0 ? GetDungeonDataInfo().ClearDifficulty : None;

        /// <summary>The dungeon where the map shows the request. For dungeons of the prologue, this is the dungeon that they copy.</summary>
        public dg.dungeon.Index Place => dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)DungeonIndex);

        public dg.dungeon.DataInfo GetDungeonDataInfo() => GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)DungeonIndex);
        public world.area.DataInfo GetAreaDataInfo() => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)GetDungeonDataInfo().AreaId);
        public string GetDungeonName() => GetDungeonDataInfo().Name;
        public string GetAreaName() => GetAreaDataInfo().Name;
        public string GetRemainingTimeStr() => SkUtil.GetRemainingTimeStr(ExpiredAt);

        /// <summary>Returns the support points that a rescuer earns.</summary>
        public int GetRewardPoint() => GameData.Instance.ReadDungeonRescuePoint((dg.dungeon.Index)DungeonIndex, StartFloorIndex, DeadFloorIndex);

        /// <summary>Fills this object with a new request, which the server has accepted.</summary>
        /// <param name="fallenParty">Where and how the party was defeated.</param>
        /// <param name="reply">The server's reply.</param>
        public void SetRescueInfo(KorvoRescueRequestParameter fallenParty, SkJsonNode reply)
        {
            // The server stores the request for rescue as a "shared resource".
            var request = reply["shared_resource"];
            RescueId = request["id"].AsInt;
            ExpiredAt = request["expired_at"].AsDateTime;
            SetFallenParty(fallenParty);
            State = ERescueState.WAIT;
            CreatedAt = GameData.GetNow();
            // Read the difficulty and the area only after SetFallenParty, because they depend on the DungeonIndex that it sets.
            OpenDifficulty = Difficulty;
            AreaCategory = GetAreaDataInfo().Category;
            RescueUrl = SkUtil.GetSnsRescueLaunchUrl(RescueId);
            CopyValuesForHospital();
        }

        void SetFallenParty(KorvoRescueRequestParameter fallenParty)
        {
            EnableFlag = fallenParty.enableFlag;
            // How many times the party can be rescued in this run, including this time.
            RestCount = fallenParty.restCount;
            BossFloorFlag = fallenParty.bossFloorFlag;
            SeedValue = NoSeed;
            StartFloorIndex = fallenParty.startFloorIndex;
            DeadFloorIndex = fallenParty.deadFloorIndex;
            LeaderCreatureIndex = fallenParty.leaderCreatureIndex;
            DungeonIndex = fallenParty.dungeonIndex;
        }

        /// <summary>Copies the values from which the party's time in hospital is calculated after the request is deleted.</summary>
        void CopyValuesForHospital()
        {
            StateForHospitalization = ERescueState.WAIT;
            ExpiredAtHospitalization = ExpiredAt;
            DungeonIndexForHospitalization = DungeonIndex;
        }

        /// <summary>Marks the party as rescued by another player.</summary>
        public void Succeed()
        {
            State = ERescueState.RESCUED;
            OpenDifficulty = None;
        }

        /// <summary>Deletes the request.</summary>
        /// <param name="resetHospitalization">Whether to also delete the values for the hospital, such as <see cref="ExpiredAtHospitalization"/>.</param>
        public void Cancel(bool resetHospitalization)
        {
            EnableFlag = 0;
            RestCount = 0;
            BossFloorFlag = 0;
            SeedValue = 0;
            StartFloorIndex = 0;
            DeadFloorIndex = 0;
            LeaderCreatureIndex = 0;
            DungeonIndex = 0;
            State = ERescueState.NONE;
            CreatedAt = ExpiredAt = GameData.GetNow();
            OpenDifficulty = None;
            RescueId = None;
            AreaCategory = None;
            RescueUrl = "";
            // Despite its name, CancelOnlyHospitalization only deletes the values from which the party's time in hospital is calculated.
            if (resetHospitalization) CancelOnlyHospitalization();
        }

        /// <summary>Despite its name, does not end a stay in hospital. Only deletes the values from which its length is calculated.</summary>
        public void CancelOnlyHospitalization()
        {
            StateForHospitalization = ERescueState.NONE;
            ExpiredAtHospitalization = GameData.GetNow();
            DungeonIndexForHospitalization = 0;
        }
    }
}
