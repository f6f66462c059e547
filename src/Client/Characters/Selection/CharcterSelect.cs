using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Client.Hub.CharacterSelectMode;

namespace Quorlane.Client.Characters;

/// <summary>A list of the player's characters, in which he looks at characters, chooses some, or sells them.</summary>
public partial class CharcterSelect : FrameBase
{
    const string ChosenIdsParameter = "picks";

    CharacterSelectMode purpose;
    BoardLook look = BoardLook.Of(SelectTypeNormal);

    /// <summary>The dungeon for which the player is choosing characters; NONE if there is none. Characters that match its terrain are marked.</summary>
    dg.dungeon.Index dungeonIndex_;

    /// <summary>The character to strengthen. If the player is choosing a party member instead, the character that is in the slot now.</summary>
    private protected PartyStatus targetCharacter = new();

    public ScrollListBehaviour ListController { get; set; } = null!;
    public PoolBehaviour CharacterImageWindowPool { get; set; } = null!;
    public SortHeader SortHeader { get; set; } = null!;
    public CharacterSelectStatusHeader StatusHeader { get; set; } = null!;
    public Image Bg { get; set; } = null!;
    public SceneObject Footer { get; set; } = null!;
    /// <summary>How many characters the player has, and how many he can have.</summary>
    public Label CharacterNumText { get; set; } = null!;
    /// <summary>How many characters are chosen.</summary>
    public Label CharacterSelectNumText { get; set; } = null!;
    public AppButton DecideButton { get; set; } = null!;
    public Label DecideText { get; set; } = null!;
    /// <summary>The button that sells the chosen characters. It has the same place as DecideButton, and only one of the two is visible.</summary>
    public AppButton PartButton { get; set; } = null!;
    public SceneObject ReleaseButton { get; set; } = null!;
    public SceneObject ChangeModeButton { get; set; } = null!;
    public Label ChangeModeText { get; set; } = null!;
    public SceneObject BoostIcon { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => opt.GetStringParam("SetSelectMode", "") switch
    {
        nameof(CharacterSelectMode.SelectTypeCharcterOverLimitTarget) => GameOption.UiUnlock.MemberLimitBreak,
        nameof(CharacterSelectMode.SelectTypeCharcterAwakeTarget) => GameOption.UiUnlock.MemberAwake,
        _ => GameOption.UiUnlock.None,
    };

    public override void OnStartFrame(FrameOption opt)
    {
        purpose = ReadPurpose(opt);
        look = BoardLook.Of(purpose);
        dungeonIndex_ = (dg.dungeon.Index)opt.GetIntParam("DungeonIndex", 0);
        opt.Caption = new XString.ID(look.Caption).Get();
        if (look.Subcaption is { } subcaption) opt.Subcaption = new XString.ID(subcaption).Get();
        opt.InfoButtonEntry = look.TalkHelp;
        opt.Particle = FrameParticleType.Ash;
        if (purpose is SelectTypeNormal or SelectTypeCharcterSale) opt.HeaderItems = [HeaderItem.Gold];
        // The list of characters to strengthen keeps the header type that the request for this screen names.
        else if (purpose != SelectTypeCharcterStrengtheningTarget) opt.HeaderType = GroundMainHeader.HeaderType.None;
        if (IsForGrowth)
        {
            opt.Background = FrameBackgroundType.Character;
            opt.Particle = FrameParticleType.Fire;
        }
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        ReadTargetCharacter(opt);
        if (purpose == SelectTypePartyEdit) ReadSlotToFill(opt);
        // A list of episodes ("ScenarioDetail") shows the characters that the previous screen passes. Other lists show the player's characters.
        bool listsEpisodes = purpose == SelectTypeScenarioDetail;
        episodeCharacters = listsEpisodes ? opt.Param as PartyWarehouse ?? [] : null;
        chosenIds = ReadInitialChoice(opt);
        sortOption_ = ReadSortOption();
        if (!opt.IsBack && look.EntryVoice is { } voice) SoundSystem.Instance.GroundPlayVoice(voice);
        UpdatePartyList();
        if (opt.IsBack && purpose == SelectTypePartyEdit)
        {
            // Show the party member that the player had chosen before he left the screen. For this purpose, only one id is saved.
            int savedId = opt.GetIntParam(ChosenIdsParameter, 0);
            RestoreChosenMember(savedId);
        }
        ListController.ScrollView.NormalizedPosition = new(0, 1);
    }

    /// <summary>Forgets the character from the last visit, and reads the character to strengthen, if the request names one.</summary>
    void ReadTargetCharacter(FrameOption opt)
    {
        targetCharacter = new();
        int targetId = opt.GetIntParam("UniqueId", -1);
        if (targetId >= 1) targetCharacter.readStatusByUniqueIdOfBase(targetId);
    }

    /// <summary>Returns the ids of the characters that are already chosen when the screen opens.</summary>
    List<int> ReadInitialChoice(FrameOption opt)
    {
        if (opt.IsBack) return ReadSavedChoice(opt);
        return ChoosesHelpers ? [.. Data.CharcterMultiSelectList] : [];
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Wait.NextFrame;
        bool isListForEpisodes = episodeCharacters != null;
        if (isListForEpisodes)
        {
            // Load the episodes, and then mark the characters that have new ones.
            await episodes.Update().Settled();
            ShowList();
        }
        bool hasAnyLeftHospital = await DischargeRecovered();
        if (hasAnyLeftHospital) UpdatePartyList();
        const float Top = 1;
        if (opt.IsBack) ListController.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam("list_position", Top));
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (look.Hint is { } hint) await HintManager.Instance.CheckAndExecuteDialogFromTrigger(hint);
    }

    public override void OnNews() => Run(ReadAgain());

    async Routine ReadAgain()
    {
        await DischargeRecovered();
        OnUpDateCharacterSelectFromCharacterModal();
    }

    /// <summary>Releases all characters whose stay in hospital is over. While the player fills a party, a button does this instead.</summary>
    async Routine<bool> DischargeRecovered() => purpose != SelectTypePartyEdit && await HospitalLeave.DischargeRecovered();

    /// <summary>Saves the player's choices. So he can look at a character's equipment, come back, and go on choosing.</summary>
    public override void OnSaveState(FrameOption opt)
    {
        opt.UriParam["list_position"] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y:0.00}");
        opt.UriParam[ChosenIdsParameter] = purpose == SelectTypePartyEdit ? $"{StatusHeader.Candidate}" : string.Join(' ', chosenIds);
        if (purpose is SelectTypeNormal or SelectTypeCharcterSale) opt.UriParam["SetSelectMode"] = $"{purpose}";
    }

    /// <summary>Switches between looking at characters and selling them.</summary>
    public void OnChangeModeClick()
    {
        purpose = purpose == SelectTypeCharcterSale ? SelectTypeNormal : SelectTypeCharcterSale;
        chosenIds = [];
        ShowList();
    }

    public void OnSortButton() => SortHeader.Ask(new(look.Sort)).Done(option =>
    {
        if (!option.Ok) return;
        sortOption_ = option;
        UpdatePartyList();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
    });

    /// <summary>Whether the player is choosing characters that will be used up to strengthen another one.</summary>
    bool ChoosesHelpers => purpose is SelectTypeCharcterStrengtheningSet or SelectTypeCharcterOverLimitSet;

    bool IsForGrowth => purpose is SelectTypeCharcterStrengtheningTarget or SelectTypeCharcterOverLimitTarget
        or SelectTypeCharcterOverLimitSet or SelectTypeCharcterAwakeTarget;

    /// <summary>Returns the purpose for which the screen was opened, such as choosing a party member.</summary>
    private protected virtual CharacterSelectMode ReadPurpose(FrameOption opt)
    {
        if (Enum.TryParse(opt.GetStringParam("SetSelectMode", ""), out CharacterSelectMode mode) && mode is >= SelectTypeNormal and < SelectTypeMax) return mode;
        return Data.GetPartyUnit(opt.GetIntParam("PrisetId", 0)) != null ? SelectTypePartyEdit : SelectTypeNormal;
    }

    /// <summary>Returns how to sort the list. In the tutorial, characters are sorted by the time at which the player got them.</summary>
    SortOption ReadSortOption()
    {
        var option = SortHeader.ReadOption(look.Sort);
        if (!Data.IsTutorialFlag) return option;
        // The flag gives the next list a special order for the tutorial. Clear it, so that later lists have their normal order.
        Data.IsTutorialFlag = false;
        option.CharacterSortKey = CharacterSortKey.Timestamp;
        option.SortOrder = purpose == SelectTypeCharcterStrengtheningTarget ? SortOrder.Asc : SortOrder.Desc;
        return option;
    }
}
