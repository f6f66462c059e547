using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>The base class of the screens where a character grows. This uses up materials, or other characters of the player.</summary>
public abstract class GrowthFrame : FrameBase
{
    /// <summary>The texts and voices for one way to grow.</summary>
    /// <param name="Question">The question that the player has to confirm, with one text for each line.</param>
    private protected sealed record GrowthTexts(
        MESSAGE_MD_COMMON Caption, string TalkHelp, string Greeting, string StartVoice, string EndVoice, params MESSAGE_MD_COMMON[] Question);

    private protected PartyStatus character = new();

    public GroundCharacterCommonParam Portrait { get; set; } = null!;
    public GrouhdCharacterNameParam NameParam { get; set; } = null!;
    public GroundCharacterMaterialSet MaterialSet { get; set; } = null!;
    /// <summary>The panel that slides away while the growth is celebrated.</summary>
    public SceneObject TargetPane { get; set; } = null!;
    public StatusBaseUI NormalStatus { get; set; } = null!;

    // The parents of the effects that play behind and in front of the character.
    public SceneObject AnimeRear { get; set; } = null!;
    public SceneObject AnimeFront { get; set; } = null!;
    public SceneObject SuccessEffect { get; set; } = null!;

    private protected static GameData Data => GameData.Instance;
    private protected static List<int> Helpers => Data.CharcterMultiSelectList;
    private protected int UniqueId => character.GetUniqueId();

    private protected abstract GrowthTexts Texts { get; }

    /// <summary>The reason why the character cannot grow now; NoError if it can.</summary>
    private protected abstract ResultCode ReasonNotToGrow { get; }

    private protected abstract void UpdateStatus();

    /// <summary>Makes the change in the game core. All later steps only show and save what has changed.</summary>
    private protected abstract ResultCode Execute();
    private protected abstract void SendLog(PartyStatus characterBefore, IReadOnlyList<PartyStatus> helpers, int moneyBefore);

    /// <summary>The first part of the names of the scenes that celebrate the growth, such as "Synthesis".</summary>
    private protected abstract string SceneName { get; }
    /// <summary>The name of the sound that plays while the character's growth is celebrated.</summary>
    private protected abstract string Sound { get; }

    /// <summary>Called after the celebration. Tells the player about further results, such as a new rank, and can leave the screen.</summary>
    private protected abstract Routine ShowOutcome(PartyStatus characterBefore);

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(Texts.Caption).Get();
        opt.InfoButtonEntry = Texts.TalkHelp;
        opt.HeaderItems = [HeaderItem.Gold];
        opt.Background = FrameBackgroundType.Character;
        opt.Particle = FrameParticleType.Fire;
        if (!opt.IsBack)
        {
            Helpers.Clear();
            Say(Texts.Greeting);
        }
        SuccessEffect.Active = false;
        ReadCharacter(opt.GetIntParam("UniqueId", 0));
        ShowCharacter();
        UpdateStatus();
    }

    /// <summary>Leaves the screen if the player does not have this character. A link can name any character.</summary>
    public override async Routine AfterActivate(FrameOption opt)
    {
        if (!character.IsCharacterEnable()) GroundMain.Back();
        await Wait.NextFrame;
    }

    /// <summary>Called when something has changed in another window. For example, the player may have locked one of the helpers.</summary>
    public override void OnNews() => UpdateStatus();

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        Helpers.Clear();
        return null;
    }

    public void OnExcuteCharactertrengthening()
    {
        var hindrance = ReasonNotToGrow;
        if (hindrance != ResultCode.NoError) Data.ShowDialogMessageWindowForResultCode(hindrance);
        else Run(AskAndGrow());
    }

    /// <summary>Asks the player whether the character shall grow. Asks a second time if this would use up valuable characters.</summary>
    private protected virtual async Routine<bool> AskPlayer()
    {
        string question = string.Join('\n', Texts.Question.Select(line => Words.Of(line)));
        int answer = await CommonDialog.Open(CommonDialog.Option.CONFIRM_FOR_GOOD, question);
        if (answer != CommonDialog.PositiveButton) return false;
        return await CharcterSelect.ConfirmParting(Helpers, character);
    }

    private protected virtual void ShowSuccess()
    {
        Portrait.ShowPictureAlone(false);
        UpdateStatus();
        MaterialSet.Object.Active = false;
        SuccessEffect.Active = true;
        Say(Texts.EndVoice);
    }

    private protected void ShowCharacter()
    {
        NameParam.ValueSet(character);
        Portrait.SetCharacter(character);
    }

    /// <summary>Plays the scenes that celebrate the growth.</summary>
    /// <param name="characterBefore">The character as it was before it has grown.</param>
    private protected virtual async Routine PlayScenes(Production production, PartyStatus characterBefore)
    {
        await PlayEffects(production, "A");
        await PlayEffects(production, "B");
    }

    /// <summary>Shows the whole picture of the character, and plays effects behind and in front of it.</summary>
    private protected async Routine PlayEffects(Production production, string part)
    {
        Portrait.ShowPictureAlone(true);
        Run(production.PlayScene($"production/{SceneName}_{part}_rear", AnimeRear));
        await production.PlayScene($"production/{SceneName}_{part}_front", AnimeFront);
    }

    async Routine AskAndGrow()
    {
        if (!await AskPlayer()) return;
        var characterBefore = character;
        bool hasGrown = Grow();
        if (!hasGrown) return;
        await UiaData.Instance.SaveFinishedChanges();
        await Production.Play(TargetPane, Sound, scenes: production => PlayScenes(production, characterBefore), showResult: ShowSuccess);
        // Mark the information about characters as changed.
        Data.BeUpdateLeftPanelInformationDetail();
        MaterialSet.Object.Active = true;
        SuccessEffect.Active = false;
        await ShowOutcome(characterBefore);
    }

    /// <summary>Lets the character grow. The characters that the player has chosen as helpers are used up.</summary>
    /// <returns>False if the game core refuses. The player is then told why.</returns>
    bool Grow()
    {
        var characterBefore = character;
        int moneyBefore = Data.GetMoneyForLog();
        // Read the helpers for the log now, because the growth removes them from the player's data.
        PartyStatus[] helpers = [.. Helpers.Select(Data.GetPartyStatusFromUniqueId).OfType<PartyStatus>()];
        var result = Execute();
        if (result != ResultCode.NoError)
        {
            Data.ShowDialogMessageWindowForResultCode(result);
            return false;
        }
        Helpers.Clear();
        // Let the header of the hub read the player's money again.
        Data._ResetTopLeftParameter();
        Data.UpdatePartyWarehouse(detail: false);
        ReadCharacter(UniqueId);
        SendLog(characterBefore, helpers, moneyBefore);
        Say(Texts.StartVoice);
        return true;
    }

    void ReadCharacter(int uniqueId)
    {
        character = new();
        if (uniqueId > 0) character.readStatusByUniqueId(uniqueId, PartyStatus.EXTRACT_TYPE.DETAIL);
    }

    static void Say(string voice) => SoundSystem.Instance.GroundPlayVoice(voice);
}
