using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Social;

/// <summary>Checks messages that give something to their receiver. No player can give more points than the game allows.</summary>
static class Commands
{
    public static void Check(JsonObject command)
    {
        int most = (string?)command["kind"] switch
        {
            IM_KIND_GUEST_WORKER_POINT => Tuning.Find(dg.probability.Index.GUEST_WORKER_POINT),
            IM_KIND_RESCUE_REWARD_POINT => Tuning.Find(dg.probability.Index.RESCUE_REWARD_POINT),
            _ => int.MaxValue,
        };
        if (command["int_val1"] is not JsonValue given || !given.TryGetValue(out int value) || value < 0 || value > most) throw new RefusedException("ILLEGAL_ARGUMENT");
    }
}
