/*
 * Walks through the developer tools in three parts: the menu with its figures and choices, a start
 * at another place by a stored link, and the keypad of a locked build. The parts share static
 * settings and the store, so the second one resets the start settings it has used. Most steps find
 * their buttons by name and position, and a changed order in a menu means changed names here.
 */
using Quorlane.Client;
using Quorlane.Client.Boot;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.Workbench;

namespace Quorlane.TestScenes;

/// <summary>Shows the tools for developers: their menu, the figures over the screen, and the code that locked builds ask for.</summary>
sealed class DeveloperMenuScene : GameScene
{
    const string Code = "207413";

    public DeveloperMenuScene()
    {
        Do("the menu", () =>
        {
            // Loaded before the menu opens, so the revision data is there when the menu is built.
            BootstrapIniLoader.LoadRevisionInfo();
            DeveloperMenu.Open();
        });
        Wait(0.5f);
        Look("the menu");
        Tap("Arrow:1");
        Check("figures lie over the screen", () => Displays.IsShown);
        Wait(1);
        Look("figures over the screen");
        Tap("Arrow:-1");
        Check("they have gone", () => !Displays.IsShown);
        Tap("SelectBox:5");
        Wait(0.5f);
        Look("many choices");
        Tap("Button:0");
        Wait(0.5f);
        Look("a profile");
        Tap("MyStoryWindowDialog/Card/CloseButton");
        Wait(0.2f);
        Tap("Button:7");
        Wait(0.5f);
        Tap("Button:0");
        Wait(0.5f);
        Look("what has changed");
        Do("close all", DebugMenu.CloseAll);

        Do("begin elsewhere, by a link", () =>
        {
            // Stores the link, and Apply then reads it and sets the first scene. The change of
            // scene must come before the two resets, which would otherwise overwrite the target.
            KeyValueStore.Shared.Set(UrlSchemeReceiver.BootScheme, "qel:///jump/TestMain");
            DeveloperSettings.Apply();
            GameSceneManager.Instance.ExecuteChangeMainScene(Bootstrap.FirstScene);
            Bootstrap.FirstScene = GameSceneManager.MainSceneType.GROUND;
            Bootstrap.SkipTitle = false;
        });
        // Apply must also have removed the link from the store, where the receiver for players'
        // links would look.
        Check("players' links know nothing of it", () => !KeyValueStore.Shared.Has(UrlSchemeReceiver.BootScheme));
        Until("it asks where", () => Scenes.FindObject("Button:0") != null);
        Wait(0.5f);
        Look("where to begin");
        Tap("Button:0");
        Until("the school is there", () => GameData.Instance.IsGround() && !GameSceneManager.Instance.IsChanging);
        Do("read all news", News.Read);

        Do("a locked build", () =>
        {
            // Set before the keypad is created, so the pad already has a code to compare with.
            DeveloperSettings.AccessCode = Code;
            Layouts.Create("workbench/LockLaunch", null);
        });
        // Six digits, as many as the code has, so the pad judges them without another key.
        foreach (char digit in "111111") Tap($"Digit{digit}");
        Look("a wrong code");
        Wait(0.6f);
        // A wrong entry is expected to fall back to six empty places within the wait above.
        Check("it begins again", () => Find("Pad/Input").Get<Label>()!.Text == "------");
        // Only four of the six digits, so the entry stays incomplete and the picture shows a
        // half-filled pad.
        foreach (char digit in Code[..4]) Tap($"Digit{digit}");
        Look("a code");
    }
}
