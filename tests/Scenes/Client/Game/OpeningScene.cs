using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Plays the first twenty minutes of a new player with all taps, beginning at the title.</summary>
sealed class OpeningScene : TestScene
{
    static GroundMain? Hub => GroundMain.Instance;

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        Bootstrap.EnableOpening = true;
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    public OpeningScene()
    {
        Do("begin", () => Play(() => BootstrapBase.Instance is not Bootstrap));
        Play("the gate", () => DramaLogManager.Current is { IsDramaStarted: true, mainObject: not null });
        Play("the way down", () => !MoviePlayer.IsMovieEnd);
        Wait(2);
        Look("the stair");
        Wait(3.5f);
        Look("the clock");
        Wait(3.5f);
        Look("the handwriting");
        Play("below", () => DramaLogManager.Current is { IsDramaStarted: true, mainObject: not null });
        Play("the first floor", () => Said("床にふれると"));
        Play("the first step", () => Pupil.Lesson != null && Scenes.FindComponent<GuideDialog>() == null);
        PlayUntilLesson("となりの魔物", 1);
        Play("the second floor", () => Floor == 2);
        PlayUntilLesson("技は", 2);
        Play("the third floor", () => Floor == 3);
        Play("somebody great", () => IsTold);
        Play("the lunch", () => GameData.Instance.dungeon is { IsResultSequance: true });
        Play("the film", () => !MoviePlayer.IsMovieEnd);
        Play("home in the evening", () => Said("日誌"));
        Play("a name", () => Scenes.FindComponent<CommonDialogNameInput>() != null);
        Play("and two others", () => Said("ほか二名"));
        Check("the name is kept", () => UiaData.Instance.Player.Name == Pupil.Name);
        Play("three of them", () => Said("三人まで"));
        Play("the valve", () => GuideMaskMarker.FindByMarkerName("MainMenu") is { IsLocked: false });
        Play("why to go on", () => Said("まっくら"));
        Play("a look round the room", () => GuideMaskMarker.FindByMarkerName("Dungeon") is { IsLocked: false } && !ScreenLocker.IsModaled);
        Play("down again", () => GameData.Instance.dungeon != null && IsTold);
        Play("who was the third", () => Floor == 2);
        Play("the third floor below", () => Floor == 3);
        Play("the last floor", () => Floor == 4);
        Play("through", () => GameData.Instance.dungeon is { IsResultSequance: true });
        Play("the school", () => Hub?.CurrentFrame?.Name == "SchoolTop" && !ScreenLocker.IsLocked);
        Play("a lesson", () => Said("点呼"));
        Play("the names", () => Said("名簿"));
        Play("the first draw", () => Hub?.CurrentFrame?.Name == "GachaTop");
        Until("nothing is locked", () => !GameData.Instance.IsTutorial && !GameOption.Instance.IsInOpening);
    }

    static int Floor => GameData.Current?.viewData_.floor ?? 0;
    static bool IsTold => DramaLogManager.Current is { IsDramaStarted: true, mainObject: not null };

    /// <summary>
    /// Plays until the guide says these words, or the party has passed the floor. Floors are random, so the party may not meet everything there.
    /// </summary>
    void PlayUntilLesson(string words, int floor) => Play(words, () => Said(words) || Floor > floor);

    static Routine Play(Func<bool> isDone) => Pupil.PlayUntil(() =>
    {
        // Heal the party all the time. If it fell, the dungeon would begin again, and the opening would take another course.
        foreach (var member in EntryPoints.Core.Runs.Play?.Run.Party.Members ?? []) member.Heal(int.MaxValue / 2);
        return isDone();
    });

    void Play(string name, Func<bool> isDone)
    {
        Do($"play on to {name}", () => Play(isDone));
        Wait(0.7f);
        Look(name);
    }

    static bool Said(string words) => Scenes.AllObjects().Any(at => at.IsAlive && at.ActiveInTree && at.Get<GuideForm>()?.Words.Text.Contains(words) == true);
}
