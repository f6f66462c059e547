using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>A list of calls for rescue from other players.</summary>
public sealed class UiaCacheRescueCall : List<UiaCacheRescueCall.CRescueCall>
{
    public IReadOnlyList<CRescueCall> Records => this;

    /// <summary>Fills the list from a reply of the server. Takes only calls that are open and not too difficult for the player.</summary>
    public void SetRecords(SkJsonNode sjn)
    {
        Clear();
        int level = GameData.Instance.GetClearDungeonDifficulty();
        if (sjn.Contains("players")) AddRange(sjn["players"].Select(row => new CRescueCall(row)).Where(call => call.IsPossible && call.RescueRequest.Difficulty <= level));
    }

    /// <summary>Removes the calls that were already answered. Calls that the server no longer knows stay in the list.</summary>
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

        /// <param name="r">The data that the server has sent about the player who calls.</param>
        public CRescueCall(SkJsonNode r) : base(r)
        {
            OtherPlayer = new(r);
            RescueRequest = OtherPlayer.RescueRequest;
        }

        public UiaPlayer.CRescueRequest RescueRequest { get; }
        /// <summary>The player who asks for help.</summary>
        public UiaOtherPlayer OtherPlayer { get; }

        /// <summary>Whether the call is valid and open. It comes from another player's game, and could contain anything.</summary>
        public bool IsPossible
        {
            get
            {
                if (!OtherPlayer.IsValid || RescueRequest is not { IsValid: true, IsExpired: false, StartFloorIndex: >= 1 }) return false;
                int floor = RescueRequest.DeadFloorIndex;
                return floor >= RescueRequest.StartFloorIndex && floor <= RescueRequest.GetDungeonDataInfo().MaxFloor;
            }
        }

        /// <summary>Returns the call as the record that the game core needs for the rescue.</summary>
        public KorvoRescueExecuteParameter GetKorvoRescueExecuteParameter()
        {
            var run = new KorvoRescueExecuteParameter
            {
                signature = RescueRequest.RescueId, leaderCreatureIndex = RescueRequest.LeaderCreatureIndex,
                startFloorIndex = RescueRequest.StartFloorIndex, deadFloorIndex = RescueRequest.DeadFloorIndex,
                bossFloorFlag = (short)RescueRequest.BossFloorFlag, foreignerMode = OtherPlayer.ForeignerMode,
            };
            // Cut off a long name, so that the 0 at its end fits into the array.
            SkUtil.SetKorvoCharArray([.. OtherPlayer.PublicData.Name.Take(run.playerName.Length - 1)], run.playerName);
            return run;
        }
    }
}
