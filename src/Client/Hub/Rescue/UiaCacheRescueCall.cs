using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Requests of other players for a rescue.</summary>
public sealed class UiaCacheRescueCall : List<UiaCacheRescueCall.CRescueCall>
{
    public IReadOnlyList<CRescueCall> Records => this;

    /// <summary>Takes from a reply the calls that are open and that the player is good enough for.</summary>
    public void SetRecords(SkJsonNode sjn)
    {
        Clear();
        int level = GameData.Instance.GetClearDungeonDifficulty();
        if (sjn.Contains("players")) AddRange(sjn["players"].Select(row => new CRescueCall(row)).Where(call => call.IsPossible && call.RescueRequest.Difficulty <= level));
    }

    /// <summary>Drops the calls that somebody has answered. The server knows nothing of those that are over, which drop out by themselves.</summary>
    public void Adjust(SkJsonNode sjn)
    {
        var answered = sjn["shared_resources"].Where(call => call["value"].AsString != SkConst.SR_VALUE_OPEN).Select(call => call["id"].AsInt).ToHashSet();
        RemoveAll(call => answered.Contains(call.RescueRequest.RescueId));
    }

    public int[] GetRescueIds() => [.. this.Select(call => call.RescueRequest.RescueId)];

    public sealed class CRescueCall : UiaSearchPlayerBase
    {
        public CRescueCall(UiaPlayer.CRescueRequest request, UiaOtherPlayer player) : base(player.PlayerId)
        {
            RescueRequest = request;
            OtherPlayer = player;
        }

        /// <param name="r">The row that the server sends for a player.</param>
        public CRescueCall(SkJsonNode r) : base(r)
        {
            OtherPlayer = new(r);
            RescueRequest = OtherPlayer.RescueRequest;
        }

        public UiaPlayer.CRescueRequest RescueRequest { get; }
        /// <summary>Who asks for help.</summary>
        public UiaOtherPlayer OtherPlayer { get; }

        /// <summary>Others can write into their call what they like: the dungeon must have the floors.</summary>
        public bool IsPossible => OtherPlayer.IsValid && RescueRequest is { IsValid: true, IsExpired: false, StartFloorIndex: >= 1 }
            && RescueRequest.DeadFloorIndex >= RescueRequest.StartFloorIndex && RescueRequest.DeadFloorIndex <= RescueRequest.GetDungeonDataInfo().MaxFloor;

        /// <summary>Tells the game core whom the run is to rescue, and where.</summary>
        public KorvoRescueExecuteParameter GetKorvoRescueExecuteParameter()
        {
            var run = new KorvoRescueExecuteParameter
            {
                signature = RescueRequest.RescueId, leaderCreatureIndex = RescueRequest.LeaderCreatureIndex,
                startFloorIndex = RescueRequest.StartFloorIndex, deadFloorIndex = RescueRequest.DeadFloorIndex,
                bossFloorFlag = (short)RescueRequest.BossFloorFlag, foreignerMode = OtherPlayer.ForeignerMode,
            };
            SkUtil.SetKorvoCharArray([.. OtherPlayer.PublicData.Name.Take(run.playerName.Length - 1)], run.playerName);
            return run;
        }
    }
}
