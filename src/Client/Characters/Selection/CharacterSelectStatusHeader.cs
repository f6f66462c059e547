using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Shows the character that is chosen for a slot of the party, with buttons to confirm or clear the choice.</summary>
public sealed class CharacterSelectStatusHeader : Component, IUpdate
{
    const int NoSlot = -1;

    PartyUnit? partyUnit_;
    PartyStatus? chosenCharacter;
    /// <summary>The index of the slot for which the player is choosing a character.</summary>
    int slotToFill;
    /// <summary>The character that is in this slot until the player confirms his choice; null if the slot is empty.</summary>
    PartyStatus? currentMember;
    /// <summary>The slot of the chosen party member; <see cref="NoSlot"/> for none.</summary>
    int slotToSwapWith = NoSlot;
    Action? onChanged;

    public CharacterThumbnail Thumbnail { get; set; } = null!;
    public Label CharacterName { get; set; } = null!;
    public EquipmentItemAllUI Equipment { get; set; } = null!;
    public SceneObject DummyCharacterImage { get; set; } = null!;
    public AppButton ExcuteButton { get; set; } = null!;
    public AppButton RemoveButton { get; set; } = null!;
    public Image BackGround { get; set; } = null!;

    /// <summary>A mark that is visible while the character is away on a rescue, or waits for one.</summary>
    public SceneObject RescueMark { get; set; } = null!;
    public SceneObject HospitalizationMark { get; set; } = null!;
    public Label HospitalizationTime { get; set; } = null!;

    /// <summary>Called after the player has tried to release the character from hospital, even if it stays there.</summary>
    public UiEvent Recovered { get; set; } = new();

    /// <summary>The id of the chosen character; 0 if none is chosen.</summary>
    public int Candidate => chosenCharacter?.GetUniqueId() ?? 0;

    public bool Shows(PartyStatus character) => chosenCharacter?.GetUniqueId() == character.GetUniqueId();

    /// <param name="slot">The index of the slot to fill.</param>
    /// <param name="member">The character in this slot; an empty character if the slot is empty.</param>
    /// <param name="whenChanged">Called when another character is chosen, or when the data of the chosen one changes.</param>
    public void Init(PartyUnit unit, int slot, PartyStatus member, dg.dungeon.Index dungeonIndex, Action whenChanged)
    {
        partyUnit_ = unit;
        slotToFill = slot;
        currentMember = member.IsCharacterEnable() ? member : null;
        Thumbnail.ShowTerrainMatchEffect_ = dungeonIndex != dg.dungeon.Index.NONE;
        // The player has not chosen anything yet, so do not report the present member as a change.
        onChanged = null;
        Show(currentMember, slotToSwapWith: NoSlot);
        onChanged = whenChanged;
    }

    /// <param name="changeMemberId">The party index of the character; -1 if it is not in the party.</param>
    public void SetParameter(PartyStatus partyStatus, int changeMemberId) => Show(partyStatus, changeMemberId);
    public void OnRemoveClick() => Show(null, slotToSwapWith: NoSlot);

    public void OnExcuteClick()
    {
        if (!ChangeParty()) return;
        UiaData.Instance.SaveGameDataJSONtoServer();
        GroundMain.Back("setAndBack");
    }

    public void OnLeaveHospitalClick() => HospitalLeave.OnExcuteLeavingHospital(chosenCharacter!).Finally(() =>
    {
        if (IsAlive) Recovered.Invoke();
    });

    /// <summary>Reads the chosen character again and shows it, after it was changed elsewhere.</summary>
    public void ReadAgain()
    {
        if (chosenCharacter == null) return;
        chosenCharacter.readStatusByUniqueIdOfBase(chosenCharacter.GetUniqueId());
        Show(chosenCharacter, slotToSwapWith);
    }

    /// <summary>Updates the remaining time in hospital.</summary>
    public void Update()
    {
        if (chosenCharacter?.IsInHospital() != true) return;
        string remainingTime = HospitalLeave.TimeLeft(chosenCharacter);
        if (HospitalizationTime.Text != remainingTime) HospitalizationTime.Text = remainingTime;
    }

    /// <returns>False if the game core refuses the change.</returns>
    bool ChangeParty()
    {
        if (chosenCharacter == null) return partyUnit_!.SetRemovePartyCharacter(slotToFill);
        bool comesFromOtherSlot = slotToSwapWith != NoSlot;
        if (comesFromOtherSlot) return partyUnit_!.ExchangePartyCharacter(slotToSwapWith, slotToFill);
        return partyUnit_!.SetPartyCharcter(slotToFill, chosenCharacter.GetUniqueId());
    }

    void Show(PartyStatus? character, int slotToSwapWith)
    {
        chosenCharacter = character;
        // If the character is already in another slot of the party, the two members will swap their slots.
        this.slotToSwapWith = slotToSwapWith;
        bool isChosen = character != null;
        Thumbnail.Object.Active = isChosen;
        CharacterName.Object.Active = isChosen;
        Equipment.Object.Active = isChosen;
        DummyCharacterImage.Active = !isChosen;
        ShowWhereabouts();
        bool changesParty = character?.GetUniqueId() != currentMember?.GetUniqueId();
        ExcuteButton.Interactable = changesParty;
        RemoveButton.Interactable = isChosen;
        if (character != null) ShowChosen(character);
        onChanged?.Invoke();
    }

    void ShowChosen(PartyStatus character)
    {
        Thumbnail.PartyStatus = character;
        CharacterName.Text = character.Name;
        Equipment.SetEquipmentItemList(character);
        // Ignore taps on the equipment: null stands for no action. The id marks the character as the owner of the items.
        Equipment.SetEquipmentItemBtnEventError(refuse: null, ownerId: (uint)character.GetUniqueId());
        Update();
    }

    /// <summary>Marks a character who is away on a rescue or in hospital.</summary>
    void ShowWhereabouts()
    {
        bool isOnRescue = chosenCharacter?.GetPlayingStatus() is Const.PartyUnitPlayingStatus.InDungeonResq or Const.PartyUnitPlayingStatus.Request;
        bool isInHospital = !isOnRescue && chosenCharacter?.IsInHospital() == true;
        RescueMark.Active = isOnRescue;
        HospitalizationMark.Active = isInHospital;
        string color = "white";
        if (isOnRescue) color = "amber";
        else if (isInHospital) color = "coral";
        BackGround.Color = Theme.Color(color);
    }
}
