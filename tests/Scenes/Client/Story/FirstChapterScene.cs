using Quorlane.Client;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Presentation;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Plays the stories of the first chapter for a new player: at the gate, before and after the boss, and the movie on the way down.</summary>
sealed class FirstChapterScene : GameScene
{
    const string Dungeon = "D01050";

    static Run Run => EntryPoints.Core.Runs.Play!.Run;
    static Director Director => EntryPoints.Core.RunScreen.Director;

    Being boss = null!;

    public FirstChapterScene()
    {
        Do("go down", () => FirstDungeon.Enter(Dungeon, 1, _ => true));
        Hear("at the gate", "三時のつづき");
        Until("a lamp goes down", () => !MoviePlayer.IsMovieEnd);
        Wait(3);
        Look("a film");
        Hear("below the gate", "足もと注意");
        GoOn("the way down");
        Do("meet somebody great", () =>
        {
            var leader = Run.Party.Leader;
            boss = Run.Spawn(GameTables.Shared.Species["kingslime"], 1, Directions.All.Select(way => leader.At.Step(way, 2)).First(Run.Floor.CanHoldItem))!;
            Show();
        });
        Hear("before the boss", "ゴーン");
        GoOn("the boss");
        Do("beat it", () =>
        {
            boss.Hurt(boss.Hp, Run.Party.Leader);
            Show();
        });
        Hear("after it", "いただきます");
        GoOn("all is quiet");
    }

    static void Show() => Director.Play(Run, [.. Run.TakeEvents().Select(happened => new LoggedEvent(happened, null))]);

    /// <summary>Adds steps that show the beginning of a story and skip the rest.</summary>
    void Hear(string when, string title)
    {
        Until($"\"{title}\" begins", () => DramaLogManager.Instance is { IsDramaStarted: true, AdvanceArrow.Active: true } story && story.MainTitle.Text == title);
        Wait(0.6f);
        Look(when);
        Do("skip it", Reader.Skip);
    }

    void GoOn(string what)
    {
        Do("see the dungeon again", async () =>
        {
            while (GameData.Instance.dungeon is not { IsFloorPlayable_: true } || Director.IsBusy)
            {
                // Close the hint that explains something in the dungeon.
                if (ScreenLocker.IsModaled && !ScreenLocker.IsLocked) await Player.PressBack();
                await Engine.Wait.NextFrame;
            }
        });
        Wait(1);
        Check("the dungeon has its music again", () => SoundSystem.Instance.IsPlayBgm(0));
        Look(what);
    }
}
