using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Social;

/// <summary>Checks messages that give something to their receiver. No player can give more points than the game allows.</summary>
static class Commands
{
    /// <summary>Refuses the request if "int_val1" in a message is no number, is negative, or is higher than the game allows.</summary>
    public static void Check(JsonObject command)
    {
        // These messages give points to their receiver, so the number of points is limited.
        int highestValue = (string?)command["kind"] switch
        {
            IM_KIND_GUEST_WORKER_POINT => Tuning.IntOf(dg.probability.Index.GUEST_WORKER_POINT),
            IM_KIND_RESCUE_REWARD_POINT => Tuning.IntOf(dg.probability.Index.RESCUE_REWARD_POINT),
            _ => int.MaxValue,
        };
        if (command["int_val1"] is not JsonValue number || !number.TryGetValue(out int value)) throw new RefusedException("ILLEGAL_ARGUMENT");
        if (value < 0 || value > highestValue) throw new RefusedException("ILLEGAL_ARGUMENT");
    }
}
