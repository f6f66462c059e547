using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>What newcomers get while the school opens for them, room by room: see content/stories/guides.lua.</summary>
sealed class Lessons(Player player, Scouting scouting)
{
    const string FirstDraw = "D11002";

    /// <summary>The rows of rewards.tsv that begin so, by the dungeon after which they come.</summary>
    static readonly (string Dungeon, string Gifts)[] all =
        [("D11052", "TUTORIAL_CRAFT"), ("D11052", "TUTORIAL_DISASSEMBLE"), ("D11052", "TUTORIAL_STRENGTHING"),
            ("D11053", "TUTORIAL_CHAR"), ("D11006", "TUTORIAL_CREATE_M"), ("D11006", "TUTORIAL_CREATE_G")];

    static MasterTables Tables => MasterTables.Shared;

    readonly HashSet<string> given = [];

    public void Give()
    {
        if (HasCleared(FirstDraw)) scouting.Welcome();
        foreach (var (dungeon, gifts) in all)
            if (HasCleared(dungeon) && given.Add(gifts))
                foreach (var row in Tables.Rows<dg.reward.DataInfo>().Where(row => Tables.Of<dg.reward.DataInfo>().CodeOf(row.Index)!.StartsWith(gifts)))
                    Gift.Give(player, Gift.Of((dg.reward.RewardType)row.RewardType, row.Data, row.Count, row.Level));
    }

    bool HasCleared(string dungeon) => player.Progress.HasCleared(GameTables.Shared.Dungeons[dungeon].Data()!);
}
