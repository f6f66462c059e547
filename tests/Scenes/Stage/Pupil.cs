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

/// <summary>
/// Plays like a new player who only does what the screen asks for: continues the story, touches what lessons point at, and lets the party walk
/// automatically.
/// </summary>
static class Pupil
{
    /// <summary>The names of buttons that lead on, the most urgent first.</summary>
    static readonly string[] buttons = ["OkButton", "YesButton", "Ok", "Yes", "Button1", "Next", "Start", "Resume", "GameStart", "Level1", "Button(Back)"];

    const float Breath = 0.2f;

    /// <summary>How often in a row the game must ask for nothing before the party walks automatically.</summary>
    const int MaxIdleRounds = 5;
    static int idleRounds;

    /// <summary>The name that the player enters.</summary>
    public const string Name = "アルト";

    /// <summary>Whether the player knows the game already. Then he skips all that he can, and lets the party walk automatically from the beginning.</summary>
    public static bool IsHasty { get; set; }

    /// <summary>Plays until the condition holds.</summary>
    public static async Routine PlayUntil(Func<bool> isDone)
    {
        while (!isDone())
        {
            if (Pointers.Enabled) await DoNextThing();
            await Wait.Seconds(Breath);
        }
    }

    /// <summary>The lesson that shows the player where to touch; null if there is none.</summary>
    public static GuideMask? Lesson => new GuideMask?[] { GroundMain.Instance?.MaskController, GameData.Current?.dungeon?.maskManager_ }
        .FirstOrDefault(mask => mask is { IsTouchRequired: true, Overlay.ActiveInTree: true });

    static async Routine DoNextThing()
    {
        idleRounds++;
        if (Scenes.FindComponent<CommonDialogNameInput>() is { Field: { Interactable: true, Text: "" } field })
        {
            await Player.Tap(field.Object);
            await Player.Type(Name);
        }
        else if (Scenes.FindComponent<GuideDialog>() is { } guide && IsUncovered(guide.Balloon.Object)) await Player.Tap(guide.Balloon.Object);
        else if (Scenes.FindComponent<LoginBonus2>() is { } card && IsUncovered(card.button_.Object)) await Player.Tap(card.button_.Object);
        else if (FindButton(IsHasty ? [.. buttons, "Skip"] : buttons) is { } button) await Player.Tap(button);
        else if (!MoviePlayer.IsMovieEnd)
        {
            // Touch the film, because only then its skip button shows.
            if (IsHasty) Player.Press(Vector2.Zero);
            await Wait.NextFrame;
            Player.Lift();
        }
        else if (DramaLogManager.Current is { IsDramaStarted: true } story) await Player.Tap(story.ForwardTouchSense);
        else if (Lesson is { } lesson) await Player.Tap(lesson.filterFrame_);
        // Wait while the dungeon still shows something, because a lesson may follow.
        else if (!IsHasty && EntryPoints.Core.RunScreen.Director.IsBusy) await Wait.NextFrame;
        else if (GameData.Current?.dungeon is { IsInputEnable: true } run && !run.IsAutoLocked() && run.buttonAuto.Scale.X > 0.9f)
        {
            // An experienced player drags the button, which locks automatic walking. A new player only holds it for a while, because lessons may follow.
            if (IsHasty) await Player.Drag(run.buttonAuto, new(0, 120));
            else if (idleRounds > MaxIdleRounds) await Hold(run.buttonAuto);
            return;
        }
        // After some time on the home page, set out for the dungeon.
        else if (idleRounds > MaxIdleRounds && GroundMain.Instance != null && GameOption.Instance.IsInOpening && FindButton(["DungeonButton"]) is { } wayOut)
            await Player.Tap(wayOut);
        else return;
        idleRounds = 0;
    }

    static async Routine Hold(SceneObject button)
    {
        Player.Press(Player.MiddleOf(button));
        for (int i = 0; i < 60 && Pointers.Enabled && button.Scale.X > 0.9f; i++) await Wait.NextFrame;
        Player.Lift();
        await Wait.Frames(2);
    }

    /// <summary>Returns the first usable button with one of the given names that is not covered; null if there is none.</summary>
    static SceneObject? FindButton(string[] names)
    {
        var all = Scenes.AllObjects().Where(at => at is { IsAlive: true, ActiveInTree: true } && names.Contains(at.Name) && at.Get<Button>() is { IsUsable: true }).ToList();
        return all.OrderBy(at => Array.IndexOf(names, at.Name)).FirstOrDefault(IsUncovered);
    }

    static bool IsUncovered(SceneObject control)
    {
        if (!control.ActiveInTree) return false;
        var touched = Canvas.Hit(Player.MiddleOf(control));
        return touched == control || touched?.IsBelow(control) == true;
    }
}
