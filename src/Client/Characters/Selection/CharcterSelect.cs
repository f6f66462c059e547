using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Client.Hub.CharacterSelectMode;

namespace Quorlane.Client.Characters;

/// <summary>Lists the player's characters for one of many purposes: to look at them, to choose one or several, or to part with them.</summary>
public partial class CharcterSelect : FrameBase
{
    const string Picks = "picks";

    CharacterSelectMode characterSelectMode_;
    BoardLook look = BoardLook.Of(SelectTypeNormal);

    /// <summary>The terrain of this dungeon glows on who has it.</summary>
    dg.dungeon.Index dungeonIndex_;

    /// <summary>Who is to grow, or stands in the place of the party that is being filled.</summary>
    private protected PartyStatus choosingStatus_ = new();

    public ScrollListBehaviour ListController { get; set; } = null!;
    public PoolBehaviour CharacterImageWindowPool { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    public CharacterSelectStatusHeader StatusHeader { get; set; } = null!;
    public Image Bg { get; set; } = null!;
    public SceneObject Footer { get; set; } = null!;
    /// <summary>How many characters there are, and how many are chosen.</summary>
    public Label CharacterNumText { get; set; } = null!;
    public Label CharacterSelectNumText { get; set; } = null!;
    public AppButton DecideButton { get; set; } = null!;
    public Label DecideText { get; set; } = null!;
    /// <summary>Stands in the same place when those who are chosen shall leave for good.</summary>
    public AppButton PartButton { get; set; } = null!;
    public SceneObject ReleaseButton { get; set; } = null!;
    public SceneObject ChangeModeButton { get; set; } = null!;
    public Label ChangeModeText { get; set; } = null!;
    public SceneObject BoostIcon { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => opt.GetStringParam("SetSelectMode", "") switch
    {
        nameof(CharacterSelectMode.SelectTypeCharcterOverLimitTarget) => GameOption.UiUnlock.MemberLimitBreak,
        nameof(CharacterSelectMode.SelectTypeCharcterAwakeTarget) => GameOption.UiUnlock.MemberAwake,
        _ => GameOption.UiUnlock.None,
    };

    public override void OnStartFrame(FrameOption opt)
    {
        characterSelectMode_ = ReadMode(opt);
        look = BoardLook.Of(characterSelectMode_);
        dungeonIndex_ = (dg.dungeon.Index)opt.GetIntParam("DungeonIndex", 0);
        opt.Caption = new XString.ID(look.Caption).Get();
        if (look.Subcaption is { } subcaption) opt.Subcaption = new XString.ID(subcaption).Get();
        opt.InfoButtonEntry = look.TalkHelp;
        opt.Particle = FrameParticleType.Ash;
        if (characterSelectMode_ is SelectTypeNormal or SelectTypeCharcterSale) opt.HeaderItems = [HeaderItem.Gold];
        else if (characterSelectMode_ != SelectTypeCharcterStrengtheningTarget) opt.HeaderType = GroundMainHeader.HeaderType.None;
        if (IsForGrowth)
        {
            opt.Background = FrameBackgroundType.Character;
            opt.Particle = FrameParticleType.Fire;
        }
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        choosingStatus_ = new();
        if (opt.GetIntParam("UniqueId", -1) is >= 1 and var id) choosingStatus_.readStatusByUniqueIdOfBase(id);
        StartUpPartyEditMode(opt);
        episodePartyWarehouse = characterSelectMode_ == SelectTypeScenarioDetail ? opt.Param as PartyWarehouse ?? [] : null;
        selectMemberList_ = opt.IsBack ? FindPicks(opt) : ChoosesHelpers ? [.. Data.CharcterMultiSelectList] : [];
        sortOption_ = ReadSortOption();
        if (!opt.IsBack && look.EntryVoice is { } voice) SoundSystem.Instance.GroundPlayVoice(voice);
        UpdatePartyList();
        if (opt.IsBack && characterSelectMode_ == SelectTypePartyEdit) ShowCandidate(opt.GetIntParam(Picks, 0));
        ListController.ScrollView.NormalizedPosition = new(0, 1);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Wait.NextFrame;
        if (episodePartyWarehouse != null)
        {
            await episodes.Update().Settled();
            ShowList();
        }
        if (await LetGo()) UpdatePartyList();
        if (opt.IsBack) ListController.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam("list_position", 1));
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (look.Hint is { } hint) await HintManager.Instance.CheckAndExecuteDialogFromTrigger(hint);
    }

    public override void OnNews() => Run(ReadAgain());

    async Routine ReadAgain()
    {
        await LetGo();
        OnUpDateCharacterSelectFromCharacterModal();
    }

    /// <summary>Where a party is formed, the player sends for those who are well.</summary>
    async Routine<bool> LetGo() => characterSelectMode_ != SelectTypePartyEdit && await HospitalLeave.LetGo();

    /// <summary>Whoever looks at somebody's equipment meanwhile goes on choosing where they were.</summary>
    public override void OnSaveState(FrameOption opt)
    {
        opt.UriParam["list_position"] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y:0.00}");
        opt.UriParam[Picks] = characterSelectMode_ == SelectTypePartyEdit ? $"{StatusHeader.Candidate}" : string.Join(' ', selectMemberList_);
        if (characterSelectMode_ is SelectTypeNormal or SelectTypeCharcterSale) opt.UriParam["SetSelectMode"] = $"{characterSelectMode_}";
    }

    /// <summary>Changes between looking at characters and parting with them.</summary>
    public void OnChangeModeClick()
    {
        characterSelectMode_ = characterSelectMode_ == SelectTypeCharcterSale ? SelectTypeNormal : SelectTypeCharcterSale;
        selectMemberList_ = [];
        ShowList();
    }

    public void OnSortButton() => SortHeader.Ask(new(look.Sort)).Done(option =>
    {
        if (!option.Ok) return;
        sortOption_ = option;
        UpdatePartyList();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
    });

    /// <summary>The choice is that of the screen before, which gets it back.</summary>
    bool ChoosesHelpers => characterSelectMode_ is SelectTypeCharcterStrengtheningSet or SelectTypeCharcterOverLimitSet;

    bool IsForGrowth => characterSelectMode_ is SelectTypeCharcterStrengtheningTarget or SelectTypeCharcterOverLimitTarget
        or SelectTypeCharcterOverLimitSet or SelectTypeCharcterAwakeTarget;

    /// <summary>Without a known purpose it is a party's place that is being filled, as long as it is told which.</summary>
    private protected virtual CharacterSelectMode ReadMode(FrameOption opt)
    {
        if (Enum.TryParse(opt.GetStringParam("SetSelectMode", ""), out CharacterSelectMode mode) && mode is >= SelectTypeNormal and < SelectTypeMax) return mode;
        return Data.GetPartyUnit(opt.GetIntParam("PrisetId", 0)) != null ? SelectTypePartyEdit : SelectTypeNormal;
    }

    /// <summary>The tutorial needs the newest in front.</summary>
    SortOption ReadSortOption()
    {
        var option = SortHeader.ReadOption(look.Sort);
        if (!Data.IsTutorialFlag) return option;
        Data.IsTutorialFlag = false;
        option.CharacterSortKey = CharacterSortKey.Timestamp;
        option.SortOrder = characterSelectMode_ == SelectTypeCharcterStrengtheningTarget ? SortOrder.Asc : SortOrder.Desc;
        return option;
    }
}
