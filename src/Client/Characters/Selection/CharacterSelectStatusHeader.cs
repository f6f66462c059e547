using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>
/// Shows the character that is chosen for a place in the party. One button confirms the choice and goes back. Another button clears the choice, to
/// leave the place empty.
/// </summary>
public sealed class CharacterSelectStatusHeader : Component, IUpdate
{
    const int Nowhere = -1;

    PartyUnit? partyUnit_;
    PartyStatus? partyStatus_, memberBefore;
    int memberId_, changeMemberId_ = Nowhere;
    Action? changed;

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

    /// <summary>Called after the player was offered to let the character leave hospital. Other characters may have left too.</summary>
    public UiEvent Recovered { get; set; } = new();

    /// <summary>The id of the chosen character; 0 if none is chosen.</summary>
    public int Candidate => partyStatus_?.GetUniqueId() ?? 0;

    public bool Shows(PartyStatus who) => partyStatus_?.GetUniqueId() == who.GetUniqueId();

    /// <param name="member">The present member in this place, or an empty character.</param>
    /// <param name="whenChanged">Called each time the choice is shown again, for example after it has changed.</param>
    public void Init(PartyUnit unit, int memberId, PartyStatus member, dg.dungeon.Index dungeonIndex, Action whenChanged)
    {
        partyUnit_ = unit;
        memberId_ = memberId;
        changed = null;
        memberBefore = member.IsCharacterEnable() ? member : null;
        Thumbnail.ShowTerrainMatchEffect_ = dungeonIndex != dg.dungeon.Index.NONE;
        Show(memberBefore, Nowhere);
        changed = whenChanged;
    }

    /// <param name="changeMemberId">The place in the party where the character already is; -1 if it is not in the party.</param>
    public void SetParameter(PartyStatus partyStatus, int changeMemberId) => Show(partyStatus, changeMemberId);
    public void OnRemoveClick() => Show(null, Nowhere);

    public void OnExcuteClick()
    {
        bool isDone = partyStatus_ == null ? partyUnit_!.SetRemovePartyCharacter(memberId_)
            : changeMemberId_ != Nowhere ? partyUnit_!.ExchangePartyCharacter(changeMemberId_, memberId_)
            : partyUnit_!.SetPartyCharcter(memberId_, partyStatus_.GetUniqueId());
        if (!isDone) return;
        UiaData.Instance.SaveGameDataJSONtoServer();
        GroundMain.Back("setAndBack");
    }

    public void OnLeaveHospitalClick() => HospitalLeave.OnExcuteLeavingHospital(partyStatus_!).Finally(() =>
    {
        if (IsAlive) Recovered.Invoke();
    });

    /// <summary>Reads the chosen character again and shows it, after it was changed elsewhere.</summary>
    public void ReadAgain()
    {
        if (partyStatus_ == null) return;
        partyStatus_.readStatusByUniqueIdOfBase(partyStatus_.GetUniqueId());
        Show(partyStatus_, changeMemberId_);
    }

    /// <summary>Updates the remaining time in hospital.</summary>
    public void Update()
    {
        if (partyStatus_?.IsInHospital() != true) return;
        string left = HospitalLeave.TimeLeft(partyStatus_);
        if (HospitalizationTime.Text != left) HospitalizationTime.Text = left;
    }

    void Show(PartyStatus? who, int changeMemberId)
    {
        partyStatus_ = who;
        changeMemberId_ = changeMemberId;
        bool isHere = who != null;
        Thumbnail.Object.Active = isHere;
        CharacterName.Object.Active = isHere;
        Equipment.Object.Active = isHere;
        DummyCharacterImage.Active = !isHere;
        RescueMark.Active = who?.GetPlayingStatus() is Const.PartyUnitPlayingStatus.InDungeonResq or Const.PartyUnitPlayingStatus.Request;
        HospitalizationMark.Active = !RescueMark.Active && who?.IsInHospital() == true;
        BackGround.Color = Theme.Color(RescueMark.Active ? "amber" : HospitalizationMark.Active ? "coral" : "white");
        ExcuteButton.Interactable = who?.GetUniqueId() != memberBefore?.GetUniqueId();
        RemoveButton.Interactable = isHere;
        if (who != null)
        {
            Thumbnail.PartyStatus = who;
            CharacterName.Text = who.Name;
            Equipment.SetEquipmentItemList(who);
            Equipment.SetEquipmentItemBtnEventError(null, (uint)who.GetUniqueId());
            Update();
        }
        changed?.Invoke();
    }
}
