using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>The rewards that newcomers get while the school opens room by room. See content/stories/guides.lua.</summary>
sealed class Lessons(Player player, Scouting scouting)
{
    const string FirstDraw = "D11002";

    /// <summary>The beginnings of the codes of rewards in rewards.tsv, with the dungeon after which the player gets them.</summary>
    static readonly (string Dungeon, string Gifts)[] all =
        [("D11052", "TUTORIAL_CRAFT"), ("D11052", "TUTORIAL_DISASSEMBLE"), ("D11052", "TUTORIAL_STRENGTHING"),
            ("D11053", "TUTORIAL_CHAR"), ("D11006", "TUTORIAL_CREATE_M"), ("D11006", "TUTORIAL_CREATE_G")];

    static MasterTables Tables => MasterTables.Shared;

    readonly HashSet<string> given = [];

    public void GiveRewards()
    {
        if (HasCleared(FirstDraw)) scouting.DrawAsNewcomer();
        foreach (var (dungeon, gifts) in all)
            if (HasCleared(dungeon) && given.Add(gifts))
                foreach (var row in Tables.Rows<dg.reward.DataInfo>().Where(row => Tables.Of<dg.reward.DataInfo>().CodeOf(row.Index)!.StartsWith(gifts)))
                    Gift.Give(player, Gift.Of((dg.reward.RewardType)row.RewardType, row.Data, row.Count, row.Level));
    }

    bool HasCleared(string dungeon) => player.Progress.HasCleared(GameTables.Shared.Dungeons[dungeon].Data()!);
}
