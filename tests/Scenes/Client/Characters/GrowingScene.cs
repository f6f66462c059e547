/*
 * Gives scenes about growth a common start and the steps they share. The constructor adds the
 * news, the money and the newcomers ahead of the steps of the derived scene, because a base
 * constructor runs first. ChooseHelpers picks characters on a selection board through Choose, and
 * SeeResult waits for a result and taps it away.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>A test scene that improves characters on the screens that players use.</summary>
abstract class GrowingScene : GameScene
{
    /// <summary>Adds steps that give the player money and new characters.</summary>
    /// <param name="newcomers">The characters that join the player, each with its level.</param>
    protected GrowingScene(params (string Code, int Level)[] newcomers)
    {
        Do("read all news", News.Read);
        Do("have somebody to grow", () =>
        {
            GameData.Instance.AddMoney(100000);
            // A code may be given more than once, and the player then receives that character once
            // for each entry.
            foreach (var (code, level) in newcomers) EntryPoints.Core.Player.Receive(new(RewardSort.Character, code, 1, level));
        });
    }

    /// <summary>
    /// The board's name serves both as the frame to wait for and as the start of the button's path.
    /// At least one code is needed, since the first one labels the looks.
    /// </summary>
    protected void ChooseHelpers(string board, params string[] codes)
    {
        Do("look for help", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.FindPath("TargetPane/Materials/Places/A")!));
        Arrive(board);
        Look($"who can help, {codes[0]}");
        foreach (string code in codes) Choose(code);
        Wait(0.3f);
        Look($"chosen, {codes[0]}");
        Tap($"{board}/Column/Footer/Decide");
    }

    protected void SeeResult(string what)
    {
        Until("the result is there", () => Scenes.FindComponent<WaitForTap>() != null);
        Wait(0.3f);
        Look(what);
        Do("go on", () => Scenes.FindComponent<WaitForTap>()!.OnButtonClick(0));
        Wait(0.4f);
    }

    /// <summary>
    /// Takes the first free tile with this code and throws if there is none. A chosen tile is
    /// checked and no longer free, so giving the same code twice picks two different characters.
    /// </summary>
    protected void Choose(string code) => Do($"choose {code}", () => Player.Tap(GroundMain.Instance!.CurrentFrame!.Get<CharcterSelect>()!.ListController.Items
        .Select(item => item.Obj!.Find("CharacterThumbnail")!).First(tile => IsFree(tile.Get<CharacterThumbnail>()!, code))));

    static bool IsFree(CharacterThumbnail tile, string code) => tile is { DisableState: CharacterThumbnail.DisableStateType.None, Checked: false }
        && (uint)tile.PartyStatus!.GetCreatureIndex() == MasterTables.Shared.Key<dg.creature.Index>(code);
}
