using Quorlane.Client.Backend;
using Quorlane.Client.Debug;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.PlayerData;

// The names of the player, the parties and the bags, and other texts that the player writes.
public sealed partial class UiaData
{
    public enum UpdateNameElementMode { PLAYER_NAME, TEAM_NAME, ITEM_BAG_NAME }

    /// <summary>Asks for the player's name until it is valid, and saves it. The promise also resolves if the player cancels.</summary>
    public Promise UpdatePlayerName() => Run(_UpdateNameElement(UpdateNameElementMode.PLAYER_NAME, idx: -1, initialText: "")).AsPromise();

    public Promise UpdateTeamName(int idx, string initialText)
    {
        ScreenLocker.UnlockAll();
        return Run(_UpdateNameElement(UpdateNameElementMode.TEAM_NAME, idx, initialText)).AsPromise();
    }

    public Promise UpdateBagName(int idx, string initialText) => Run(_UpdateNameElement(UpdateNameElementMode.ITEM_BAG_NAME, idx, initialText)).AsPromise();

    /// <summary>Asks for a name until it is valid, and saves it.</summary>
    /// <param name="idx">The index of the party or bag. Not used for the player's name.</param>
    public async Routine _UpdateNameElement(UpdateNameElementMode mode, int idx, string initialText)
    {
        bool isPlayer = mode == UpdateNameElementMode.PLAYER_NAME;
        // While the game plays by itself, take the default name without asking.
        string name = AutoPlay.Running ? Words.Of(BRENNIK_DEFAULT_PLAYER_NAME) : initialText;
        bool isAccepted = AutoPlay.Running;
        while (!isAccepted)
        {
            if (await AskForName(mode, name) is not { } answer) return;
            name = answer;
            isAccepted = await IsAllowed(name, isPlayer);
            if (isAccepted && isPlayer) isAccepted = await ConfirmName(name);
        }
        var restoreOldName = SetName(mode, idx, name);
        await SaveGameDataJSONtoServer().Catch(_ => restoreOldName());
    }

    /// <summary>Checks a text for forbidden words and characters. If it has any, tells the player and rejects the promise.</summary>
    /// <param name="brennikCheck">Whether the server checks the words too, because other players will read the text.</param>
    public Promise CheckNgWord(string text, bool brennikCheck) => _waitUntilUnlock(() => _CheckNgWord(text, brennikCheck));

    public async Routine _CheckNgWord(string text, bool brennikCheck)
    {
        await Wait.NextFrame;
        // TestString refuses texts that are too long, or that contain control characters or the brackets of the game's markup.
        if (!GameData.Instance.TestString(text))
        {
            await DialogNotice(BRENNIK_DIALOG_MSG_INCLUDED_NG_WORDS_BY_KORVO);
            throw new OperationCanceledException("The text is too long, or contains characters that are not allowed.");
        }
        // "Brennik" is the server. It checks the text for forbidden words.
        if (brennikCheck) await sk.CheckNgWord(text);
    }

    /// <summary>Saves the text in which the player introduces themselves to other players.</summary>
    public Promise SetProfileText(string profileText) => _waitUntilUnlock(async () =>
    {
        await _CheckNgWord(profileText.Replace('\n', ' '), true);
        await _ChangeAndSave(() =>
        {
            Player.PublicData.ProfileText = profileText;
            GameData.Instance.MissionProgressProfileApply();
        });
    });

    /// <summary>Asks the player for a name. Returns null if the player cancels.</summary>
    static async Routine<string?> AskForName(UpdateNameElementMode mode, string name)
    {
        var option = OptionFor(mode, name);
        string message = mode switch
        {
            UpdateNameElementMode.PLAYER_NAME => Words.Of(TITLE_NAME__DIALOG),
            UpdateNameElementMode.TEAM_NAME => Words.Of(MESSAGE_MD_COMMON.TEAM_EDIT__NAME_EDIT__DIALOG),
            _ => Words.Of(MESSAGE_MD_COMMON.ITEM_BAG_EDIT__NAME_EDIT__DIALOG),
        };
        int button = await CommonDialogNameInput.Open(option, message);
        // The buttons OK and Yes have the same number.
        bool isConfirmed = button == YesButton;
        return isConfirmed ? option.InputText.Trim() : null;
    }

    /// <summary>Returns the buttons and the initial text of the dialog that asks for a name.</summary>
    static CommonDialogNameInput.Option OptionFor(UpdateNameElementMode mode, string oldName)
    {
        var option = new CommonDialogNameInput.Option { Mode = CommonDialogNameInput.Mode.INPUT };
        if (mode == UpdateNameElementMode.PLAYER_NAME)
        {
            option.ButtonOk = Words.Of(BUTTON_DECIDE);
            return option;
        }
        option.ButtonYes = Words.Of(BUTTON_DECIDE);
        option.ButtonCancel = Words.Of(BUTTON_BACK);
        option.InputText = oldName;
        return option;
    }

    async Routine<bool> IsAllowed(string name, bool brennikCheck)
    {
        try { await CheckNgWord(name, brennikCheck); }
        catch (Exception refusal) when (refusal is SkError { IsContinuable: true } or OperationCanceledException and not RoutineStoppedException) { return false; }
        return true;
    }

    static async Routine<bool> ConfirmName(string name)
    {
        var option = new CommonDialogNameInput.Option
        {
            Mode = CommonDialogNameInput.Mode.INPUT_CONFIRM, ButtonOk = Words.Of(BUTTON_DECIDE), ButtonCancel = Words.Of(BUTTON_REWRITE), InputText = name,
        };
        return await CommonDialogNameInput.Open(option, Words.Of(TITLE_NAME__DIALOG_ATTENTION, ("playerName", name))) == YesButton;
    }

    /// <summary>Changes a name. Returns an action that restores the old name.</summary>
    Action SetName(UpdateNameElementMode mode, int idx, string name)
    {
        // Set the new name, and return an action that restores the old one.
        if (mode == UpdateNameElementMode.PLAYER_NAME)
        {
            var data = Player.PublicData;
            string oldName = data.Name;
            data.Name = name;
            return () => data.Name = oldName;
        }
        UiaPlayer.CNameplate names = mode == UpdateNameElementMode.TEAM_NAME ? Player.PlayerTeam : Player.PlayerItemBag;
        string? oldOwnName = names.GetValueOrDefault($"{idx}");
        names.SetName(idx, name);
        return () => names.SetName(idx, oldOwnName);
    }
}
