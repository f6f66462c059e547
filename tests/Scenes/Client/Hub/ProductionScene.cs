/*
 * Plays the show three times over a card, each time with another way to reach the result. Play
 * starts it and counts in its callback, ItWaits uses the count to know that the current run has
 * reached its result, and ItEnds taps the result away. A run must end before the next begins,
 * since they share the pane and the counter.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Plays the show that celebrates a result: to its end, skipped by a tap, and with a scene in which nothing moves.</summary>
sealed class ProductionScene : ClientScene
{
    int results;

    SceneObject Pane => Find("Pane");

    public ProductionScene()
    {
        Do("make something", () => Play(async show =>
        {
            // The await holds back the second scene until the first has ended.
            await show.PlayScene("production/Forge", Canvas, Fill);
            await show.PlayScene("production/Unveil", Canvas, Fill);
        }));
        // The three pictures fall at about 0.9, 1.35 and 2.25 seconds, so these waits depend on
        // the pace of both scenes.
        Wait(0.9f);
        Look("the second stroke");
        Wait(0.45f);
        Look("the third");
        Wait(0.9f);
        Look("it is there");
        ItWaits(1);
        Look("the result");
        ItEnds();

        Do("make another", () => Play(show => show.PlayScene("production/Forge", Canvas, Fill)));
        Wait(0.5f);
        Do("press back", Player.PressBack);
        // Back must not skip the show. The pattern also fails if the show has gone altogether.
        Check("it goes on", () => Scenes.FindComponent<Production>() is { IsSkipped: false });
        Do("tap", () => Player.Tap(Scenes.FindComponent<Production>()!.Object));
        Check("a tap ends it", () => Scenes.FindComponent<Production>()!.IsSkipped);
        ItWaits(2);
        Until("the flash is over", () => Fader.Instance is { } fader && fader.IsFadeEnd() && fader.IsFadeined(FadeConst.Pattern.TOP));
        ItEnds();

        // Passes no Fill here, so the scene needs no object named Picture.
        Do("play what does not move", () => Play(show => show.PlayScene("production/ForgeSparks", Canvas)));
        ItWaits(3);
        ItEnds();
    }

    protected override void Open()
    {
        base.Open();
        // Has to come before the steps, because the wait after the skip reads the fader's state.
        Fader.Startup();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image name="Pane" style="card" size="560 420"><text style="title" anchor="fill" text="できあがり"/></image>
            </layout>
            """);
    }

    void Play(Func<Production, Routine> scenes) => Production.Play(Pane, "SE_SYS_ITEM_CRAFT", scenes, () => results++);
    static void Fill(SceneObject scene) => scene.Find("Picture")!.Get<Image>()!.Sprite = Bundles.Find<Sprite>("icon/Item_Sword_gold");

    /// <summary>
    /// The wait for input matters as much as the count: ItEnds taps right afterwards.
    /// </summary>
    void ItWaits(int count) => Until("the result waits", () => results == count && Scenes.FindComponent<WaitForTap>() != null && ScreenLocker.IsEventSystemEnabled);

    void ItEnds()
    {
        Tap("WaitForTap/Anywhere");
        Until("the screen can be used again", () => !ScreenLocker.IsLockedOrModal && Pane.Get<AlphaGroup>()!.Alpha == 1);
    }
}
