using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Who is to stand in a place of the party. One button does it and goes back, the other leaves the place free.</summary>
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

    /// <summary>Waits for help, or brings it.</summary>
    public SceneObject RescueMark { get; set; } = null!;
    public SceneObject HospitalizationMark { get; set; } = null!;
    public Label HospitalizationTime { get; set; } = null!;

    /// <summary>Somebody has left hospital, and perhaps others too.</summary>
    public UiEvent Recovered { get; set; } = new();

    /// <summary>0 for nobody.</summary>
    public int Candidate => partyStatus_?.GetUniqueId() ?? 0;

    public bool Shows(PartyStatus who) => partyStatus_?.GetUniqueId() == who.GetUniqueId();

    /// <param name="member">Who stands there now, if anybody.</param>
    /// <param name="whenChanged">Comes whenever another one is shown.</param>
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

    /// <param name="changeMemberId">The place where the character stands already; below 0 for none.</param>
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

    /// <summary>The character was changed elsewhere.</summary>
    public void ReadAgain()
    {
        if (partyStatus_ == null) return;
        partyStatus_.readStatusByUniqueIdOfBase(partyStatus_.GetUniqueId());
        Show(partyStatus_, changeMemberId_);
    }

    /// <summary>The time in hospital runs on.</summary>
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
