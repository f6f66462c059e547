using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Somebody new, who does what the screen asks for and nothing else: reads on, touches what lessons point at, and lets the party walk by itself.</summary>
static class Pupil
{
    /// <summary>Buttons that lead on, the most pressing first.</summary>
    static readonly string[] buttons = ["OkButton", "YesButton", "Ok", "Yes", "Button1", "Next", "Start", "Resume", "GameStart", "Level1", "Button(Back)"];

    const float Breath = 0.2f;

    /// <summary>So often nothing has been asked for. Then the party walks by itself.</summary>
    const int Calm = 5;
    static int calm;

    /// <summary>What this one calls itself.</summary>
    public const string Name = "アルト";

    /// <summary>Knows the game: skips all that can be skipped, and has the party walk by itself from the beginning.</summary>
    public static bool IsHasty { get; set; }

    /// <summary>Plays until something has come about.</summary>
    public static async Routine PlayUntil(Func<bool> isDone)
    {
        while (!isDone())
        {
            if (Pointers.Enabled) await Act();
            await Wait.Seconds(Breath);
        }
    }

    /// <summary>What a lesson wants to be touched.</summary>
    public static GuideMask? Lesson => new GuideMask?[] { GroundMain.Instance?.MaskController, GameData.Current?.dungeon?.maskManager_ }
        .FirstOrDefault(mask => mask is { IsMasked: true, Overlay.ActiveInTree: true });

    static async Routine Act()
    {
        calm++;
        if (Scenes.FindComponent<CommonDialogNameInput>() is { Field: { Interactable: true, Text: "" } field })
        {
            await Player.Tap(field.Object);
            await Player.Type(Name);
        }
        else if (Scenes.FindComponent<GuideDialog>() is { } guide && IsFree(guide.Balloon.Object)) await Player.Tap(guide.Balloon.Object);
        else if (Scenes.FindComponent<LoginBonus2>() is { } card && IsFree(card.button_.Object)) await Player.Tap(card.button_.Object);
        else if (FindButton(IsHasty ? [.. buttons, "Skip"] : buttons) is { } button) await Player.Tap(button);
        else if (!MoviePlayer.IsMovieEnd)
        {
            // A tap brings the button that ends a film.
            if (IsHasty) Player.Press(Vector2.Zero);
            await Wait.NextFrame;
            Player.Lift();
        }
        else if (DramaLogManager.Current is { IsDramaStarted: true } story) await Player.Tap(story.ForwardTouchSense);
        else if (Lesson is { } lesson) await Player.Tap(lesson.filterFrame_);
        // Something is still shown, and a lesson may follow.
        else if (!IsHasty && EntryPoints.Core.RunScreen.Director.IsBusy) await Wait.NextFrame;
        else if (GameData.Current?.dungeon is { IsInputEnable: true } run && !run.IsAutoLocked() && run.buttonAuto.Scale.X > 0.9f)
        {
            // Held for a while, the party goes on, and there is still something to learn.
            if (IsHasty) await Player.Drag(run.buttonAuto, new(0, 120));
            else if (calm > Calm) await Hold(run.buttonAuto);
            return;
        }
        // Home has been looked at.
        else if (calm > Calm && GroundMain.Instance != null && GameOption.Instance.IsInOpening && FindButton(["DungeonButton"]) is { } wayOut) await Player.Tap(wayOut);
        else return;
        calm = 0;
    }

    static async Routine Hold(SceneObject button)
    {
        Player.Press(Player.MiddleOf(button));
        for (int i = 0; i < 60 && Pointers.Enabled && button.Scale.X > 0.9f; i++) await Wait.NextFrame;
        Player.Lift();
        await Wait.Frames(2);
    }

    /// <summary>One that nothing lies over.</summary>
    static SceneObject? FindButton(string[] names)
    {
        var all = Scenes.AllObjects().Where(at => at is { IsAlive: true, ActiveInTree: true } && names.Contains(at.Name) && at.Get<Button>() is { IsUsable: true }).ToList();
        return all.OrderBy(at => Array.IndexOf(names, at.Name)).FirstOrDefault(IsFree);
    }

    static bool IsFree(SceneObject at) => at.ActiveInTree && Canvas.Hit(Player.MiddleOf(at)) is { } top && (top == at || top.IsBelow(at));
}
