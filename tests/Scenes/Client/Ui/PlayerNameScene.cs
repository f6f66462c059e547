/*
 * Runs the naming of a player and of a party through UiaData, from the dialog to the stored name.
 * Each request leaves its promise in done, and Write waits for the dialog before it types. The
 * party steps need the name that the step before them saved.
 */
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Enters names for a new player and for a party. The service refuses a name that is not allowed, and saves the valid ones.</summary>
sealed class PlayerNameScene : ClientScene
{
    Promise done = new();

    public PlayerNameScene()
    {
        Do("ask the player's name", () => done = UiaData.Instance.UpdatePlayerName());
        Write("運営のアカリ");
        Tap("OkButton");
        Until("the server refuses it", () => ScreenLocker.IsOpenCommonDialog);
        Wait(0.5f);
        Look("a name that is refused");
        Do("close the notice", Player.PressBack);
        Write("アカリ");
        Look("a name");
        Tap("OkButton");
        // The question comes in the same kind of dialog with its field locked. The exact text also
        // shows that nothing of the refused name is left.
        Until("it is to be confirmed", () => Field is { Text: "アカリ", Interactable: false });
        Wait(0.5f);
        Look("the last question");
        Tap("YesButton");
        Until("it is kept", () => done.IsResolved);
        Check("the player bears it", () => UiaData.Instance.Player.Name == "アカリ");

        // Parties count from 0, so 1 is the second. The dialog starts with its present name, and
        // the typed sign is added at the end: "パーティ2" becomes "パーティ2隊".
        Do("name the second party", () => done = UiaData.Instance.UpdateTeamName(1, UiaData.Instance.Player.PlayerTeam.GetName(1)));
        Write("隊");
        Look("a party");
        Tap("YesButton");
        Until("it is kept", () => done.IsResolved);
        Check("the party bears it", () => UiaData.Instance.Player.PlayerTeam.GetName(1) == "パーティ2隊");
        Do("name it again, and go back", () => done = UiaData.Instance.UpdateTeamName(1, "灯"));
        Until("it asks", IsAsked);
        Wait(0.5f);
        Tap("NoButton");
        // Going back resolves the promise too, so the unchanged name is what tells it from a save.
        Until("nothing has changed", () => done.IsResolved && UiaData.Instance.Player.PlayerTeam.GetName(1) == "パーティ2隊");
    }

    static TextInput? Field => Scenes.FindComponent<CommonDialogNameInput>()?.Field;

    /// <summary>
    /// True once the field takes input and no lock is left. The locked field of the confirmation
    /// does not count.
    /// </summary>
    static bool IsAsked() => Field is { Interactable: true } && !ScreenLocker.IsLocked;

    void Write(string name)
    {
        Until("it asks", IsAsked);
        Wait(0.5f);
        Do($"write \"{name}\"", async () =>
        {
            await Player.Tap(Field!.Object);
            await Player.Type(name);
        });
    }
}
