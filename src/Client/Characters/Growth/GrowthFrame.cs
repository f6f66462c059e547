using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>The base class of the screens where a character grows. This takes materials, or other characters, who then leave the player for good.</summary>
public abstract class GrowthFrame : FrameBase
{
    /// <summary>The texts and voices for one way to grow. The question to the player has several lines.</summary>
    private protected sealed record Manner(MESSAGE_MD_COMMON Caption, string TalkHelp, string Greeting, string StartVoice, string EndVoice, params MESSAGE_MD_COMMON[] Question);

    private protected PartyStatus partyStatus_ = new();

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
    private protected int UniqueId => partyStatus_.GetUniqueId();

    private protected abstract Manner How { get; }

    /// <summary>The reason why the character cannot grow now; NoError if it can. The player is told the reason before he is asked anything.</summary>
    private protected abstract ResultCode Hindrance { get; }

    private protected abstract void StatusUpdate();

    /// <summary>Makes the change in the game core. All later steps only show and save what has changed.</summary>
    private protected abstract ResultCode Execute();
    private protected abstract void SendLog(PartyStatus before, IReadOnlyList<PartyStatus> helpers, int moneyBefore);

    // The first part of the names of the scenes that play when the character has grown, and the sound for them.
    private protected abstract string Scenes { get; }
    private protected abstract string Sound { get; }

    /// <summary>Tells the player what else has changed, and then leaves the screen or lets him go on.</summary>
    private protected abstract Routine TellOutcome(PartyStatus before);

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(How.Caption).Get();
        opt.InfoButtonEntry = How.TalkHelp;
        opt.HeaderItems = [HeaderItem.Gold];
        opt.Background = FrameBackgroundType.Character;
        opt.Particle = FrameParticleType.Fire;
        if (!opt.IsBack)
        {
            Helpers.Clear();
            Say(How.Greeting);
        }
        SuccessEffect.Active = false;
        Read(opt.GetIntParam("UniqueId", 0));
        ShowWho();
        StatusUpdate();
    }

    /// <summary>Leaves the screen if the player does not have this character. A link can name any character.</summary>
    public override async Routine AfterActivate(FrameOption opt)
    {
        if (!partyStatus_.IsCharacterEnable()) GroundMain.Back();
        await Wait.NextFrame;
    }

    /// <summary>Called when something has changed elsewhere. For example, the player may have locked one of the helpers.</summary>
    public override void OnNews() => StatusUpdate();

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        Helpers.Clear();
        return null;
    }

    public void OnExcuteCharactertrengthening()
    {
        if (Hindrance is var code and not ResultCode.NoError) Data.ShowDialogMessageWindowForResultCode(code);
        else Run(AskAndGrow());
    }

    private protected virtual async Routine<bool> IsAgreed() =>
        await CommonDialog.Open(CommonDialog.Option.CONFIRM_FOR_GOOD, string.Join('\n', How.Question.Select(line => Words.Of(line)))) == 0
        && await CharcterSelect.ConfirmParting(Helpers, partyStatus_);

    private protected virtual void ShowSuccess()
    {
        Portrait.ShowPictureAlone(false);
        StatusUpdate();
        MaterialSet.Object.Active = false;
        SuccessEffect.Active = true;
        Say(How.EndVoice);
    }

    private protected void ShowWho()
    {
        NameParam.ValueSet(partyStatus_);
        Portrait.SetCharacter(partyStatus_);
    }

    /// <summary>Plays the scenes that celebrate the growth.</summary>
    /// <param name="before">The character as it was before it has grown.</param>
    private protected virtual async Routine Perform(Production show, PartyStatus before)
    {
        await PlayLights(show, "A");
        await PlayLights(show, "B");
    }

    /// <summary>Shows the whole picture of the character, and plays effects behind and in front of it.</summary>
    private protected async Routine PlayLights(Production show, string part)
    {
        Portrait.ShowPictureAlone(true);
        Run(show.Scene($"production/{Scenes}_{part}_rear", AnimeRear));
        await show.Scene($"production/{Scenes}_{part}_front", AnimeFront);
    }

    async Routine AskAndGrow()
    {
        if (!await IsAgreed()) return;
        var before = partyStatus_;
        int money = Data.GetMoneyForLog();
        PartyStatus[] helpers = [.. Helpers.Select(Data.GetPartyStatusFromUniqueId).OfType<PartyStatus>()];
        if (Execute() is var code and not ResultCode.NoError)
        {
            Data.ShowDialogMessageWindowForResultCode(code);
            return;
        }
        Helpers.Clear();
        Data._ResetTopLeftParameter();
        Data.UpdatePartyWarehouse(false);
        Read(UniqueId);
        SendLog(before, helpers, money);
        Say(How.StartVoice);
        await UiaData.Instance.KeepWhatIsDone();
        await Production.Play(TargetPane, Sound, show => Perform(show, before), ShowSuccess);
        Data.BeUpdateLeftPanelInformationDetail();
        MaterialSet.Object.Active = true;
        SuccessEffect.Active = false;
        await TellOutcome(before);
    }

    void Read(int uniqueId)
    {
        partyStatus_ = new();
        if (uniqueId > 0) partyStatus_.readStatusByUniqueId(uniqueId, PartyStatus.EXTRACT_TYPE.DETAIL);
    }

    static void Say(string voice) => SoundSystem.Instance.GroundPlayVoice(voice);
}
