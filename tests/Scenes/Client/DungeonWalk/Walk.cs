/*
 * Plays dungeon runs one after another without end. The outer Play makes a world, lets the inner
 * one play the run in it, asks for the next dungeon and clears the world away. The inner Play sets
 * up panel, controls and event player, then takes a command, gives it to the run and shows the
 * events that come of it, until the run has an ending. LateUpdate meanwhile moves the camera's
 * parent after the leader that is shown.
 */
using System.Numerics;
using Quorlane.DungeonTrial;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Leads from one run to the next: each is played, shown and summed up.</summary>
sealed class Walk(GameTables tables, SceneObject canvas, SceneObject panel, Camera camera) : Component, ILateUpdate
{
    /// <summary>Turns in a frame while somebody wants to see the end.</summary>
    const int FastTurns = 4;

    /// <summary>
    /// Beyond this distance the eye jumps instead of gliding, as when the leader is suddenly
    /// elsewhere.
    /// </summary>
    const float FarAway = 4;

    readonly ChoiceList list = new(canvas);
    readonly SceneObject rig = camera.Object.Parent!;

    public Run Current { get; private set; } = null!;
    public WalkControls Controls { get; private set; } = null!;
    public EventPlayer Shown { get; private set; } = null!;

    public async Routine Play(Dungeon dungeon, ulong seed)
    {
        // The seed goes up by one after each run, so playing the same dungeon again still uses
        // another seed.
        for (; ; seed++)
        {
            var world = new SceneObject("World");
            await Play(Quorlane.Rules.Run.Begin(tables, Parties.For(tables, dungeon, seed, "minato", "akari", "haruka")), world);
            dungeon = await ChooseNext(Current.Result!);
            // Only after the choice, so that the last picture stays behind the list.
            world.Destroy();
        }
    }

    async Routine Play(Run run, SceneObject world)
    {
        // Set before anything else, since ChooseNext reads the names, floor and tally from here
        // after the run has ended.
        Current = run;
        var status = new WalkPanel(run, panel);
        Controls = new(run, panel, new(run, list), camera);
        Shown = new(run, new(run, world), status, new(canvas.Find("Popups")!, camera), camera, world);
        WalkSounds.Begin();
        // The run has events from its beginning already; they are shown before the first command
        // is asked for.
        await Shown.Play(run.TakeEvents());
        for (int turn = 0; run.Ending == null; turn++)
        {
            var command = await Controls.Next();
            Shown.IsHurried = Controls.Auto == AutoPlay.Fast;
            // A refused command brings nothing to show. Without this frame the pilot, which
            // answers at once, could be asked again and again while the picture stands still.
            if (run.Do(command) != Refusal.None) await Wait.NextFrame;
            else await Shown.Play(run.TakeEvents());
            // Lets a frame pass on turns 0, 4, 8 and so on. Refused commands count as turns here
            // too.
            if (Shown.IsHurried && turn % FastTurns == 0) await Wait.NextFrame;
        }
    }

    async Routine<Dungeon> ChooseNext(Result result)
    {
        string outcome = result.Outcome switch
        {
            Outcome.Clear => "踏破！",
            Outcome.Escape or Outcome.Portal => "地上に帰った",
            Outcome.Request => "救助を待つことにした",
            _ => "力つきた……",
        };
        // With three stars to win and two won this gives two full and one empty. More stars than
        // the dungeon has would make the second count negative, which throws.
        string stars = new string('★', result.Score.Stars) + new string('☆', Current.Dungeon.Stars.Length - result.Score.Stars);
        string message = $"{Current.Dungeon.Name}　{Current.FloorNumber}階\n{stars}　{result.Score.Sum:N0}点\n"
            + $"たおした数 {Current.Tally.Defeats}　お金 {result.Money:N0}\n" + string.Join('\n', result.Members.Select(member => $"{Current.Party.Find(member.Id)!.Species.Name}　Lv{member.LevelBefore} → Lv{member.Level}"));
        int next = await list.Ask(outcome, tables.Dungeons.Select(dungeon => new Choice(dungeon.Name, Detail: $"Lv{dungeon.Level}")), message, "もう一度");
        // Declining the list gives a negative number, which means the same dungeon once more.
        return next < 0 ? Current.Dungeon : tables.Dungeons[next];
    }

    /// <summary>The eye goes along with the leader, a little behind, but never far.</summary>
    public void LateUpdate()
    {
        // There is no leader to follow before the first run has been set up.
        if (Shown?.Leader?.Object.Position is not { } leader) return;
        // The exponent makes the speed independent of the frame rate: at 1/60 second the share is
        // 1 - e^-0.15, about 0.14 of the way left.
        float share = Vector3.Distance(rig.Position, leader) > FarAway ? 1 : 1 - MathF.Exp(-9 * Clock.Delta);
        rig.Position = Vector3.Lerp(rig.Position, leader, share);
    }
}
