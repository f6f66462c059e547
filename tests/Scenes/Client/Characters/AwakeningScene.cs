/*
 * Leads through awakening in the hub, with one character to look at and another to awaken. The
 * second is chosen twice, first without the materials and then with them, so that both states of
 * the screen are seen. After the question, the pictures of the show are taken at fixed times, and
 * the last check asks the client's data whether somebody is awakened.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Awakens a character to its other form.</summary>
sealed class AwakeningScene : GrowingScene
{
    public AwakeningScene() : base(("gantetsu", 30), ("polka", 30))
    {
        Do("awaken somebody", () => GroundMain.Instance!.OnOpenCharcterAwakeMode());
        Arrive("CharcterSelectBaseBorad");
        Look("who shall awaken");
        Choose("polka");
        Arrive("CharcterAwake");
        Tap("CharcterAwake/TargetPane/Skills/Ordinary/Icon");
        Wait(0.3f);
        Look("a skill is still to come, another is explained");
        Do("choose somebody else", () => GroundMain.Back());
        Arrive("CharcterSelectBaseBorad");
        Choose("gantetsu");
        Arrive("CharcterAwake");
        Look("the materials are missing");
        Do("go back", () => GroundMain.Back());
        Arrive("CharcterSelectBaseBorad");
        // Puts the materials and one clear of D11006 straight into the core. This happens while
        // the list is showing, so the screen opened next begins with the new values.
        Do("find them, and come as far as the story wants", () =>
        {
            foreach (var (code, count) in new[] { ("ELEMENT_DEW", 3), ("ELEMENT_HORN_3", 3), ("CRYSTAL_RED", 10), ("BLOOM_RED", 2) })
                EntryPoints.Core.Player.Purse.Materials[code] = count;
            EntryPoints.Core.Player.Progress.RecordOf("D11006").Clears = 1;
        });
        Choose("gantetsu");
        Arrive("CharcterAwake");
        Look("everything is there");
        Tap("CharcterAwake/TargetPane/Needs/StrengthButton");
        AnswerQuestion("a question");
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        // The waits add up: the pictures come about 1.2, 2.2, 3.6 and 5.6 seconds after the show
        // has begun. Changing one wait moves the pictures after it, too.
        Wait(1.2f);
        Look("light gathers");
        Wait(1);
        Look("the eyes open");
        Wait(1.4f);
        Look("the other self");
        Wait(2);
        Look("there it stands");
        SeeResult("awakened");
        Arrive("CharcterSelectBaseBorad");
        // Comes after the return to the list and reads the client's data, so it tests more than
        // the pictures of the show.
        Check("it is another", () => GameData.Instance.GetPartyWarehouse().Any(who => who.Awaked));
    }
}
