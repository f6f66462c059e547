using System.Text.Json.Nodes;
using Quorlane.Records;
using static Quorlane.Records.SkConst;

namespace Quorlane.BackendService.Social;

/// <summary>Messages that change something for their receiver. Nobody can give more than the game does.</summary>
static class Commands
{
    static readonly Lazy<Dictionary<string, string>> tuning = new(() => new Sheet("tuning").Lines.ToDictionary(line => line.Code, line => line.Cells[1]));

    public static int GuestPoints => Find("GUEST_WORKER_POINT");

    public static void Check(JsonObject command)
    {
        int most = (string?)command["kind"] switch
        {
            IM_KIND_GUEST_WORKER_POINT => GuestPoints,
            IM_KIND_RESCUE_REWARD_POINT => Find("RESCUE_REWARD_POINT"),
            _ => int.MaxValue,
        };
        if ((int?)command["int_val1"] is not { } value || value < 0 || value > most) throw new RefusedException("ILLEGAL_ARGUMENT");
    }

    static int Find(string name) => int.Parse(tuning.Value[name]);
}
