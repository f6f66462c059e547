using Quorlane.Rules;

namespace Quorlane.GameCore.Presentation;

// Plays cut-scenes for the entrances of bosses and for the strongest skills.
sealed partial class Director
{
    /// <summary>Seconds for which the cells that a skill reaches are marked before its cut-scene begins.</summary>
    const float AimTime = 0.25f;

    /// <summary>Wounds that a cut-scene has already shown, so that they are not shown again.</summary>
    readonly HashSet<Event> eventsShownInCutscene = new(ReferenceEqualityComparer.Instance);

    /// <summary>A figure that takes part in a cut-scene.</summary>
    /// <param name="Name">The name of the role in the cut-scene, such as "PLAYER_01" or "ENEMY_02".</param>
    /// <param name="Wounds">The wounds that the cut-scene shows on this figure.</param>
    readonly record struct Role(Figure Figure, string Name, Wounded[] Wounds);

    /// <summary>Plays the cut-scene for the entrance of a boss.</summary>
    IEnumerable<Pause> PlayBossScene(string scene, Figure boss)
    {
        foreach (var pause in PlayScene(scene, isBoss: true, [new(boss, "ENEMY_01", [])])) yield return pause;
        // Fade in from white, because the cut-scene of a boss ends with a white screen.
        yield return Fade(FadeIn, White);
    }

    /// <summary>Plays the cut-scene of a skill with all visible characters that the skill wounds or heals.</summary>
    /// <param name="eventsAfterDeed">The events after the use of the skill.</param>
    IEnumerable<Pause> PlaySkillScene(Run run, Acted deed, string scene, Figure user, IEnumerable<Event> eventsAfterDeed)
    {
        user.Face(deed.Facing);
        if (run.Floor.Beings.Find(being => being.Id == deed.Who) is { } being) StartSkill(run, run.Tables.Skills[deed.Power], being, user);
        yield return new(AimTime);
        reticle.Hide();
        var roles = RolesFor(user, TargetsOf(deed, eventsAfterDeed));
        foreach (var pause in PlayScene(scene, isBoss: false, roles)) yield return pause;
    }

    /// <summary>Gives each figure its role in a cut-scene. Also notes which wounds the cut-scene shows, so that they are not shown again later.</summary>
    List<Role> RolesFor(Figure user, IEnumerable<(Figure Figure, Wounded[] Wounds)> targets)
    {
        var roles = new List<Role> { new(user, "PLAYER_01", []) };
        int playerCount = 1;
        int enemyCount = 0;
        foreach (var (target, wounds) in targets)
        {
            if (target == user) continue;
            eventsShownInCutscene.UnionWith(wounds);
            // Give a wounded target the role of an enemy in the cut-scene, even if it is a friend who was struck by a raging member.
            bool hasEnemyRole = wounds.Length > 0;
            if (hasEnemyRole) enemyCount++;
            else playerCount++;
            roles.Add(new(target, hasEnemyRole ? $"ENEMY_{enemyCount:00}" : $"PLAYER_{playerCount:00}", wounds));
        }
        return roles;
    }

    /// <summary>Returns the visible figures that a skill wounds or heals, each with its wounds. A figure that is only healed has none.</summary>
    IEnumerable<(Figure Figure, Wounded[] Wounds)> TargetsOf(Acted deed, IEnumerable<Event> eventsAfterDeed)
    {
        var untilNextDeed = eventsAfterDeed.TakeWhile(next => next is not Acted);
        var results = untilNextDeed.Where(next => next is Healed || (next as Wounded)?.By == deed.Who);
        foreach (var resultsOfOne in results.GroupBy(IdOfAffectedBeing))
            if (cast.Find(resultsOfOne.Key!.Value) is { IsShown: true } figure) yield return (figure, [.. resultsOfOne.OfType<Wounded>()]);
    }

    IEnumerable<Pause> PlayScene(string scene, bool isBoss, IReadOnlyList<Role> roles)
    {
        yield return new(cast.MoveTimeLeft);
        // Let the party stop following the finger, because the cut-scene covers the floor.
        core.Runs.Play?.Controls.Finger.Pause();
        ShowDisplay(false);
        CutsceneActor[] actors = [.. roles.Select(ActorFor)];
        foreach (var pause in cutscenes.Play(scene, isBoss, Scenery.FloorModel, PlaybackSpeed, actors)) yield return pause;
        foreach (var role in roles) role.Figure.ResumeWaiting();
        // After the entrance of a boss, the party stands still until the player gives a new order.
        if (isBoss) IgnoreTouchAndStopParty();
        if (!core.Runs.IsOver) ShowDisplay(true);
    }

    static CutsceneActor ActorFor(Role role)
    {
        int[] damage = [.. role.Wounds.Select(wound => wound.Amount)];
        return new() { symbol = role.Name, controlId = role.Figure.Id, hits = damage.Length == 0 ? [] : [damage] };
    }
}
