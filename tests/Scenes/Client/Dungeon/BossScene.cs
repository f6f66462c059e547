/*
 * Spawns a boss two steps from the leader and hurts it in portions until it rages, breaks down and
 * dies. Each blow is dealt in the rules, and Show then hands the resulting events to the director,
 * without which the screen would not follow.
 */
using Quorlane.Client.lunet;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Fights a boss: it loses life, begins to rage, and breaks down.</summary>
sealed class BossScene : DungeonScene
{
    /// <summary>
    /// Set by the first meeting step; code that runs while the scene is being built must not read
    /// it.
    /// </summary>
    Being boss = null!;

    public BossScene()
    {
        Wait(3);
        Do("meet a boss", () =>
        {
            var leader = Run.Party.Leader;
            var at = Directions.All.Select(way => leader.At.Step(way, 2)).First(cell => Run.Floor.CanHoldItem(cell) && Run.Floor.BeingAt(cell) == null);
            boss = Run.Spawn(GameTables.Shared.Species["labcoat"], 10, at)!;
            Show();
        });
        Until("everybody has seen it", () => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Wait(0.5f);
        Wound("wounded", () => boss.MaxHp / 5);
        // Together the first two blows take half of the life: of 1000, first 200 and then 300.
        Wound("it rages", () => boss.MaxHp * 3 / 10);
        // The rage exists only once the blow before has set it off, so the order of these blows
        // matters.
        Wound("let off steam", () => boss.BossRage!.DamageToBreak / 2);
        Wound("broken down", () => boss.BossRage!.DamageToBreak);
        Wait(1.5f);
        Check("its gauge has gone", () => !Find("Gauges").Children.Any(gauge => gauge is { Name: "Boss", Active: true }));
        Do("beat it", () =>
        {
            boss.Hurt(boss.Hp, Run.Party.Leader);
            Show();
        });
        Until("everybody is thanked", () => Scenes.FindObject("SubdueCompletion") != null);
        Check("it has gone", () => !SceneObjectManager.Instance.GetCharacterModelList().Exists(who => who.IsMonster));
        Wait(0.6f);
        Look("beaten");
    }

    /// <summary>
    /// The amount is a function because the boss, and later its rage, do not exist yet when the
    /// steps are listed; it is worked out at the moment of the blow.
    /// </summary>
    void Wound(string what, Func<int> amount)
    {
        Do(what, () =>
        {
            boss.Hurt(amount(), Run.Party.Leader);
            Show();
        });
        Until("it shows", () => Find("Gauges").Children.Any(gauge => gauge is { Name: "Boss", Active: true }));
        Wait(0.3f);
        Look(what);
        Wait(0.5f);
    }

    /// <summary>
    /// Takes the events that have piled up in the run and wraps them in the form that the director
    /// plays.
    /// </summary>
    static void Show() =>
        EntryPoints.Core.RunScreen.Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);
}
