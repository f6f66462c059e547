using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

/// <summary>Requests of other players for a rescue.</summary>
public sealed class UiaCacheRescueCall
{
    public sealed class CRescueCall : UiaSearchPlayerBase
    {
        public CRescueCall(UiaPlayer.CRescueRequest request, UiaOtherPlayer player) : base(player.PlayerId) => (RescueRequest, OtherPlayer) = (request, player);

        /// <param name="r">The row that the server sends for a player.</param>
        public CRescueCall(SkJsonNode r) : base(r)
        {
            OtherPlayer = new(r);
            RescueRequest = OtherPlayer.RescueRequest;
        }

        public UiaPlayer.CRescueRequest RescueRequest { get; }
        /// <summary>Who asks for help.</summary>
        public UiaOtherPlayer OtherPlayer { get; }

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
