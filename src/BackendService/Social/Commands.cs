using System.Text.Json.Nodes;
using Quorlane.Rules;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Social;

/// <summary>Checks messages between clients, so that no player can give another more points than the game allows.</summary>
static class Commands
{
    /// <summary>Refuses a message if its number ("int_val1") is missing, negative or too high.</summary>
    public static void Check(JsonObject command)
    {
        // Limit the number in the first two kinds of messages, because the receiver gets this number of points.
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
