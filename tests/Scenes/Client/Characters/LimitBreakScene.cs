/*
 * Plays one limit break from start to end: the character is chosen first, then three helpers, and
 * after two confirmations come the show and the result windows. The constructor only adds steps,
 * which run later in the order written, so each Arrive must stand before the looks and taps on its
 * screen. The helpers are a second gantetsu and two wallbreaker_3, so the list given to the base
 * class must hold these besides the gantetsu that is chosen.
 */
using Quorlane.Client.Hub;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Raises the highest possible level of a character that has reached it.</summary>
sealed class LimitBreakScene : GrowingScene
{
    public LimitBreakScene() : base(("gantetsu", 30), ("gantetsu", 1), ("wallbreaker_3", 1), ("wallbreaker_3", 1), ("practice_3", 1))
    {
        Do("break a limit", () => GroundMain.Instance!.OnOpenCharcterSelectOverLimitMode());
        Arrive("CharcterSelectBaseBorad");
        Look("who shall do so");
        Choose("gantetsu");
        Arrive("CharacterOverLimit");
        Look("nobody helps yet");
        ChooseHelpers("CharcterSelectBaseBorad", "gantetsu", "wallbreaker_3", "wallbreaker_3");
        Arrive("CharacterOverLimit");
        Look("what would be");
        Tap("CharacterOverLimit/TargetPane/Materials/StrengthButton");
        AnswerQuestion("a question");
        AnswerQuestion("a warning");
        // Both waits below count from the moment the Production component is found, so the second
        // picture is taken 2.9 after it: 1.6 + 1.3.
        Until("the show has begun", () => Scenes.FindComponent<Production>() != null);
        Wait(1.6f);
        Look("the limit holds");
        Wait(1.3f);
        Look("the limit breaks");
        SeeResult("beyond it");
        LookAndClose("the new limit");
        LookAndClose("a new rank");
        Arrive("CharcterSelectBaseBorad");
        // Breaks is written straight into the core, without playing further limit breaks. The list
        // is opened again afterwards, so that it is built from the new value.
        Do("have somebody who has gone as far as anybody can", () => EntryPoints.Core.Player.Characters.Last().Breaks = 4);
        Do("look at them", () => GroundMain.Instance!.OnOpenCharcterSelectNormalMode());
        Arrive("CharcterSelectBaseBorad");
        Look("seven stars");
    }
}
