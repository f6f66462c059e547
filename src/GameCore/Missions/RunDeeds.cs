using Quorlane.GameCore.Data;
using Quorlane.Rules;
using Deed = Quorlane.Records.xd.MissionItem.Type;

namespace Quorlane.GameCore.Missions;

/// <summary>Counts the deeds of a finished run for the player's missions.</summary>
static class RunDeeds
{
    public static void Note(PlayerMissions missions, Run run)
    {
        var result = run.Result!;
        // "Success" is the outcome of a run in which the party has rescued another one.
        bool hasRescued = result.Outcome == Outcome.Success;
        (Deed Deed, int Count)[] deeds =
        [
            (Deed.Enter, 1),
            (Deed.Clear, result.Outcome == Outcome.Clear ? 1 : 0),
            (Deed.ThreeStars, result.Score.Stars == 3 ? 1 : 0),
            (Deed.Rescue, hasRescued ? 1 : 0),
            (Deed.Floor, run.Tally.FloorsPassed),
            (Deed.Defeat, run.Tally.Defeats),
            (Deed.Boss, run.Tally.BossesDefeated),
            (Deed.Skill, run.Tally.SkillsUsed),
            .. run.Tally.Deeds.Select(noted => (noted.Key, noted.Value)),
        ];
        foreach (var (deed, count) in deeds.Where(deed => deed.Count > 0))
        {
            missions.Note(deed, count);
            missions.Note(deed, count, run.Dungeon.StoryCode());
        }
    }
}
