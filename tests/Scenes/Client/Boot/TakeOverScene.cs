/*
 * Takes over the account of a second profile at the title, after several attempts that are
 * cancelled or fail, and then lets it go back. Answer and Write work the dialogs as a player
 * would, while Ask speaks to the backend directly to act for the other profile and to read the
 * status of both. The first steps fill mine, theirs and phrase, on which the later ones depend.
 * Status shows after the failed attempts that nothing has moved, and after the successful one that
 * the other profile has lost its player.
 */
using System.Text.Json.Nodes;
using Quorlane.BackendService;
using Quorlane.Client.Backend;
using Quorlane.Client.Boot;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>Moves an account from another profile to this one at the title, and back again. If the player cancels on the way, nothing changes.</summary>
sealed class TakeOverScene : TestScene
{
    const string Other = "here/other";
    /// <summary>
    /// These are button numbers for OnButtonClick. FirstPlace and Passphrase belong to the choice
    /// of platform, Yes and No to the other dialogs.
    /// </summary>
    const int Yes = 0, No = 1, FirstPlace = 2, Passphrase = 5;

    /// <summary>
    /// Known only once the second step has run, so later steps must read these fields inside their
    /// lambdas.
    /// </summary>
    int mine, theirs;
    string phrase = "";

    public TakeOverScene()
    {
        Until("the title can be touched", () => Boot is { IsTitleReady: true });
        Do("somebody plays in another profile", () =>
        {
            mine = UiaData.Instance.Player.PlayerId;
            UiaData.Instance.Player.PublicData.Name = "ミナ";
            theirs = (int)Ask("CreatePlayer", Other)["player_id"]!;
            // Joins number and words with a hyphen: player 12 with the words "abc" would give
            // "12-abc".
            phrase = $"{theirs}-{Ask("GetPassphrase", Other)["passphrase"]}";
        });
        Tap("DataLinkage");
        Answer<BootstrapCommonDialog>("nothing is left anywhere", Yes);

        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("where from", FirstPlace);
        Answer<BootstrapCommonDialog>("from there", Yes);
        // Refusing here breaks off the wait, and the next dialog tells of it. The scene then
        // begins again with the choice of platform.
        Answer<BootstrapLinkageWaitDialog>("on the way", No);
        Answer<BootstrapCommonDialog>("called back", Yes);

        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("where from now", FirstPlace);
        Answer<BootstrapCommonDialog>("from there after all", Yes);
        Answer<BootstrapCommonDialog>("nothing there", Yes);

        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("or by words", Passphrase);
        // Replaces just the last character, so "12-abc" would become "12-ab?": the number still
        // fits, but the words do not.
        Write("wrong words", () => phrase[..^1] + "?");
        Answer<BootstrapCommonDialog>("wrong", Yes);
        Check("nothing has changed", () => Status("here") == (1, mine) && Status(Other) == (1, theirs));

        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("once more", Passphrase);
        // Shifts each character by the distance from '!' to '！', which turns '1' into '１' and 'a'
        // into 'ａ'. The game has to accept small and full-width letters as the same words.
        Write("words, as a keyboard for Japanese does", () => string.Concat(phrase.ToLowerInvariant().Select(letter => (char)(letter - '!' + '！'))));
        Answer<BootstrapCommonDialog>("it has come", Yes);
        // The old title may still be ready at this moment, so the new player number is needed to
        // show that the restart is over.
        Until("the title begins anew", () => Boot is { IsTitleReady: true } && UiaData.Instance.Player.PlayerId == theirs);
        // The first number has gone from 1 to 2, while the profile still remembers which player it
        // had.
        Check("nobody plays there now", () => Status(Other) == (2, theirs));

        // The other profile fetches the player through the backend, without the title taking part.
        // The restart then makes the game look at its account again. Here number and words travel
        // separately, not joined by a hyphen.
        Do("it goes back", () =>
        {
            string words = (string)Ask("GetPassphrase", "here")["passphrase"]!;
            Ask("CreatePlayerFromPassphraseWithPlayerId", Other, new() { ["originalPlayerId"] = theirs, ["passphrase"] = words });
            Client.Shell.GameSceneManager.Instance.RestartApplication(false);
        });
        Answer<BootstrapCommonDialog>("gone", No);
        Until("the title is there all the same", () => Boot is { IsTitleReady: true });
        Tap("DataLinkage");
        Answer<BootstrapSNSDataLinkagePlatformSelectDialog>("it could come back", 0);
    }

    static Bootstrap? Boot => BootstrapBase.Instance as Bootstrap;

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        EntryPoints.Core = new();
        Scenes.Load("BootstrapMain");
    }

    static JsonNode Ask(string request, string device, JsonObject? arguments = null) =>
        JsonNode.Parse(Requests.Idle.Answer(request, (arguments ?? []).ToJsonString(), device).Body)!;

    /// <summary>
    /// The pattern with var matches whatever comes back, so the default is not reached. It serves
    /// to name the answer, from which both numbers are read with a single request.
    /// </summary>
    static (int, int) Status(string device) => Ask("GetPlayerStatus", device) is var status ? ((int)status["is_created"]!, (int)status["player_id"]!) : default;

    /// <summary>
    /// Takes a function because phrase is still empty when the constructor runs. The text goes into
    /// the open dialog, which Answer then photographs and agrees to.
    /// </summary>
    void Write(string picture, Func<string> words)
    {
        Until($"{picture}: asked", () => Scenes.FindComponent<BootstrapCommonDialog>() != null);
        Do("write them", () => Scenes.FindComponent<BootstrapCommonDialog>()!.m_inputField.Text = words());
        Answer<BootstrapCommonDialog>(picture, Yes);
    }

    /// <summary>
    /// T makes the step wait for one kind of dialog, so another kind cannot be answered by mistake.
    /// Between two of the same kind, the last wait gives the first one time to go.
    /// </summary>
    void Answer<T>(string picture, int button) where T : BootstrapDialog
    {
        Until($"{picture}: told", () => Scenes.FindComponent<T>() != null);
        Wait(0.5f);
        Look(picture);
        Do($"answer {button}", () => Scenes.FindComponent<T>()!.OnButtonClick(button));
        Wait(0.4f);
    }
}
