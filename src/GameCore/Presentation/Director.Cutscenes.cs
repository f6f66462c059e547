using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Plays cut-scenes for the entrances of bosses and for the strongest skills.
sealed partial class Director
{
    const int White = 1;

    /// <summary>Seconds for which the cells that a skill reaches are marked before its cut-scene begins.</summary>
    const float AimTime = 0.25f;

    /// <summary>Wounds that a cut-scene has already shown, so that they are not shown again.</summary>
    readonly HashSet<Event> staged = new(ReferenceEqualityComparer.Instance);

    IEnumerable<Pause> Introduce(string scene, Figure boss)
    {
        foreach (var pause in Stage(scene, isBoss: true, [(boss, "ENEMY_01", [])])) yield return pause;
        // Fade in from white, because the cut-scene of a boss ends with a white screen.
        var faded = Replies.Await(Replies.Curtain, InFront, FadeTime * 2);
        FADE__SET_REQUEST.Write(commands.Next(), Lift, InFront, FadeTime, White);
        yield return faded;
    }

    /// <summary>Plays the cut-scene of a skill. All characters that the skill wounds or heals take part, and the scene shows their damage.</summary>
    /// <param name="after">The events after the use of the skill.</param>
    IEnumerable<Pause> Perform(Run run, Acted deed, string scene, Figure figure, IEnumerable<Told> after)
    {
        figure.Face(deed.Facing);
        if (run.Floor.Beings.Find(being => being.Id == deed.Who) is { } being) Aim(run, run.Tables.Skills[deed.Power], being, figure);
        yield return new(AimTime);
        reticle.Hide();
        var parts = new List<(Figure Figure, string Symbol, Wounded[] Wounds)> { (figure, "PLAYER_01", []) };
        int members = 1, foes = 0;
        foreach (var reached in after.Select(told => told.Event).TakeWhile(next => next is not Acted)
            .Where(next => next is Healed || (next as Wounded)?.By == deed.Who).GroupBy(Subject))
        {
            if (cast.Find(reached.Key!.Value) is not { IsShown: true } target || target == figure) continue;
            Wounded[] wounds = [.. reached.OfType<Wounded>()];
            staged.UnionWith(wounds);
            // Let all wounded characters play the role of enemies, also friends. A member who rages strikes his friends too.
            parts.Add((target, wounds.Length == 0 ? $"PLAYER_{++members:00}" : $"ENEMY_{++foes:00}", wounds));
        }
        foreach (var pause in Stage(scene, isBoss: false, [.. parts])) yield return pause;
    }

    IEnumerable<Pause> Stage(string scene, bool isBoss, (Figure Figure, string Symbol, Wounded[] Wounds)[] parts)
    {
        yield return new(cast.Left);
        // Stop following a finger that leads the party, because the picture below it changes now. A tap that was made before stays valid.
        core.Runs.Play?.Controls.Finger.Pause();
        ShowDisplay(false);
        var actors = parts.Select(part => new CutsceneActor
        {
            symbol = part.Symbol, controlId = part.Figure.Id, hits = part.Wounds.Length == 0 ? [] : [[.. part.Wounds.Select(wound => wound.Amount)]],
        });
        foreach (var pause in cutscenes.Play(scene, isBoss, Scenery.Floor, Haste, [.. actors])) yield return pause;
        foreach (var (figure, _, _) in parts) figure.Rest();
        if (isBoss) LetGo();
        if (!core.Runs.IsOver) ShowDisplay(true);
    }
}
