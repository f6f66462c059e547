using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

// Whoever is great appears in a scene of his own, and so the strongest skills strike.
sealed partial class Director
{
    const int White = 1;

    /// <summary>What a scene has shown already.</summary>
    readonly HashSet<Event> staged = new(ReferenceEqualityComparer.Instance);

    IEnumerable<Pause> Introduce(string scene, Figure boss)
    {
        foreach (var pause in Stage(scene, isBoss: true, [(boss, "ENEMY_01", [])])) yield return pause;
        // It has left the picture white.
        var faded = Replies.Await(Replies.Curtain, InFront, FadeTime * 2);
        FADE__SET_REQUEST.Write(commands.Next(), Lift, InFront, FadeTime, White);
        yield return faded;
    }

    /// <param name="after">What follows the deed. The wounds among it are those of the scene.</param>
    IEnumerable<Pause> Perform(string scene, Figure figure, IEnumerable<Told> after)
    {
        Wounded[] wounds = [.. after.Select(told => told.Event).TakeWhile(next => next is not Acted).OfType<Wounded>()];
        var struck = from wound in wounds
            group wound by wound.Who into one
            let target = cast.Find(one.Key)
            where target is { IsShown: true } && target != figure
            select (Figure: target, Wounds: one.ToArray());
        var targets = struck.ToArray();
        staged.UnionWith(targets.SelectMany(target => target.Wounds));
        return Stage(scene, isBoss: false, [(figure, "PLAYER_01", []),
            .. targets.Select((target, at) => (target.Figure, $"ENEMY_{at + 1:00}", target.Wounds))]);
    }

    IEnumerable<Pause> Stage(string scene, bool isBoss, (Figure Figure, string Symbol, Wounded[] Wounds)[] parts)
    {
        yield return new(cast.Left);
        ShowDisplay(false);
        var actors = parts.Select(part => new CutsceneActor
        {
            symbol = part.Symbol, controlId = part.Figure.Id, hits = [.. part.Wounds.Select(wound => new[] { wound.Amount })],
        });
        foreach (var pause in cutscenes.Play(scene, isBoss, Scenery.Floor, Haste, [.. actors])) yield return pause;
        foreach (var (figure, _, _) in parts) figure.Rest();
        if (!core.Runs.IsOver) ShowDisplay(true);
    }
}
