using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where the player edits his parties, and chooses the character that he lends to other players.</summary>
public sealed partial class GroundCharcterPartyEdit : FrameBase, IMenuScreen
{
    public const int c_PartyPresetMax = 8;

    /// <summary>The seconds that the camera takes to turn to the party in the 3D room of the home screen.</summary>
    const float CameraTime = 0.5f;
    const int NoSlot = -1;

    PartyList partyList_ = [];
    dg.dungeon.Index dungeonIndex_;
    /// <summary>The index of the party that was selected when the screen opened.</summary>
    int partyNoAtStart;
    /// <summary>The index of the slot in the party for which the player is choosing a character; <see cref="NoSlot"/> for none.</summary>
    int slotToFill = NoSlot;

    /// <summary>Whether the 3D room of the home screen is visible behind this screen.</summary>
    bool isOverHomeRoom;
    /// <summary>Whether the party has changed, so that its models in the 3D room must be loaded again.</summary>
    bool mustReloadFigures;

    public PartyMemberPanel[] Members { get; set; } = [];
    public SceneObject MembersPage { get; set; } = null!;
    public Label TeamNameText { get; set; } = null!;
    /// <summary>One light for each of the eight parties. Only the light of the current party is visible.</summary>
    public SceneObject[] PrisetSelectLights { get; set; } = [];
    /// <summary>A panel that is visible while the party is away, also if it has already finished its errand.</summary>
    public SceneObject SortieWindow { get; set; } = null!;
    public Label SortieText { get; set; } = null!;
    public AppButton TogeterOrganizationButton { get; set; } = null!;
    public AppButton OmakaseButton { get; set; } = null!;
    public CharacterThumbnail GuestThumbnail { get; set; } = null!;
    public SceneObject GuestChangeButton { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static PartyUnit Unit => Data.GetPartyUnit(Data.currentPrisetNo)!;

    protected override bool TakesLinks => true;

    public override void BeforeInitializeFrame(FrameOption opt) => ShowHomeRoomBehind(opt);

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var (slot, panel) in Members.Index()) panel.Icon.OnClick.Add(() => OnOpenCharcterSelect(slot));
        GuestThumbnail.OnClick.Add(OnGuestClick);
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GAME_MENU_PARTY_EDIT_TEAM_TITLE).Get();
        opt.Subcaption = new XString.ID(TEAM_EDIT__CAPTION_SECOND).Get();
        opt.InfoButtonEntry = "LIST_EDIT";
        // A link from outside the game may close this screen to open another one.
        opt.IsMovableRescue = true;
        // currentPrisetNo is the party that the player has chosen. He can choose another one on this screen.
        partyNoAtStart = Data.currentPrisetNo;
        mustReloadFigures = false;
        isOverHomeRoom = ShowHomeRoomBehind(opt);
    }

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        dungeonIndex_ = (dg.dungeon.Index)opt.GetIntParam("dungeonIndex", 0);
        // While the player prepares for a dungeon, hide the button with which he changes the character that he lends to other players.
        GuestChangeButton.Active = dungeonIndex_ == dg.dungeon.Index.NONE;
        Refresh();
        ApplyChoiceFromOtherScreen(opt);
        slotToFill = NoSlot;
        // The tutorial sets this flag to change the order of the next list. Clear it, so that lists have their normal order again.
        Data.IsTutorialFlag = false;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (isOverHomeRoom && SchoolTop3DController.Current is { Ready: true } room)
        {
            // Turn the camera of the 3D home room to the party. In names, this room is called "school", and the party "member".
            float seconds = opt.GetStringParam("moveCameraAnime", "") == "true" ? CameraTime : 0;
            var camera = MainCamera.Instance.GetMainCameraTransform();
            room.groundSchool3DObjectManager_.CameraMoveTo(camera, GroundSchool3DbjectManager.GroundCameraType.MEMBER_CAMERA, seconds);
            float shadowDistance = GroundSchoolTop.GetShadowDistance(GroundSchoolTop.SchoolSelectType.MEMBER);
            GameSystem.Instance.SetGroundShadowDistance(shadowDistance, fTime: 0);
        }
        // Do not open the screen before the last change of equipment is saved.
        while (lastEquipmentSave is { IsSettled: false }) await Wait.NextFrame;
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("CHARACTER_PARTY_EDIT_START");

    public override void OnSaveState(FrameOption opt)
    {
        opt.UriParam["equip_uniqueId"] = $"{wearerId}";
        opt.UriParam["targetMemberId"] = $"{slotToFill}";
    }

    public override void OnNews() => Refresh();

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        if (isOverHomeRoom) GroundMain.SetFrame("menu/SchoolTop?partyEdit=true", new() { ClearHistory = true });
        return null;
    }

    bool IMenuScreen.AnswerMenu(string entry)
    {
        bool leadsHome = isOverHomeRoom && entry is "school" or "update";
        if (leadsHome) OnBackKeyPushed(new());
        bool isThisScreen = entry == "edit";
        return leadsHome || isThisScreen;
    }

    bool IMenuScreen.LeadsCameraTo(string entry) => isOverHomeRoom && entry == "school_left";

    public override async Routine OnFinishFrame()
    {
        // currentPrisetNo is the party that the player has chosen.
        bool isOtherParty = Data.currentPrisetNo != partyNoAtStart;
        bool needsNewFigures = isOtherParty || mustReloadFigures;
        if (isOverHomeRoom && needsNewFigures && SchoolTop3DController.Current is { } room)
        {
            room.OnDestroyPartyModel();
            await room.PartyModelUpdate();
        }
        if (isOtherParty) await UiaData.Instance.SaveFinishedChanges();
    }

    public void OnPrisetClick(int dir)
    {
        StandIns.SelectNeighbour(dir);
        Refresh();
        PresetPage.Turn(MembersPage, dir);
    }

    public void OnTeamNameClick() => UiaData.Instance.UpdateTeamName(Data.currentPrisetNo, TeamNameText.Text).Done(ShowTeamName);
    public void OnGuestClick() => GroundMain.SetFrame("menu/PlayerInformationBase");
    public void OnBagClick() => GroundMain.SetFrame("menu/GroundItemList?mode=bag");

    /// <summary>Opens the list where the player chooses a character for this slot of the party.</summary>
    public void OnOpenCharcterSelect(int memberId)
    {
        if (Unit.PlayingStatus != PartyUnitPlayingStatus.OnGround)
        {
            GroundDispatchUtil.TellAbsence(Unit.PlayingStatus, TEAM_EDIT__WARNING_TEAM_BUSY);
            return;
        }
        slotToFill = memberId;
        // currentPrisetNo is the party that the player has chosen.
        GroundMain.Instance?.OnOpenCharcterSelectPartyEditMode(Data.currentPrisetNo, memberId, dungeonIndex_);
    }

    public void OnLeaveHospitalClick(int memberId) => HospitalLeave.OnExcuteLeavingHospital(partyList_[memberId]).Finally(() =>
    {
        mustReloadFigures = true;
        if (IsAlive) Refresh();
    });

    static void ShowWarning(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(text));
    static void ShowNotice(MESSAGE_MD_COMMON text) => CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(text));

    /// <summary>Keeps the 3D room of the home screen visible behind this screen, if the player has come from there.</summary>
    /// <returns>Whether the player has come from there.</returns>
    static bool ShowHomeRoomBehind(FrameOption opt)
    {
        // With "bg=false", the room of the home screen stays visible instead of a background.
        bool comesFromHomeRoom = opt.GetStringParam("bg", "") == "false";
        if (!comesFromHomeRoom) return false;
        opt.IsSchoolTop3D = true;
        opt.Background = FrameBackgroundType.None;
        // Do not return to the previous screen when the player goes back. OnBackKeyPushed opens the home screen instead.
        opt.CancelBack = true;
        opt.NoFade = false;
        return true;
    }

    /// <summary>Uses what the player has chosen on another screen, such as an item or a party member.</summary>
    void ApplyChoiceFromOtherScreen(FrameOption opt)
    {
        switch (opt.BackResult)
        {
            case Item { XId: not 0 } item:
                Equip(item, opt.GetIntParam("equip_uniqueId", 0));
                break;
            case int lentCharacterId:
                // Save which character the player lends to others.
                Data.WriteTransferSuketto(lentCharacterId);
                ShowLentCharacter();
                break;
            // The player has put a character into a slot.
            case "setAndBack":
                PlayVoiceOfMember(opt.GetIntParam("targetMemberId", -1));
                break;
        }
    }

    /// <summary>Plays a voice of the new member in this slot. Does nothing if the slot is empty.</summary>
    void PlayVoiceOfMember(int slot)
    {
        var member = partyList_.ElementAtOrDefault(slot);
        if (member == null || member.GetUniqueId() < 1) return;
        CharacterVoice.Say(member.GetCreatureIndex(), RandomGreeting);

        static uint RandomGreeting(dg.voice.set.DataInfo voices)
        {
            int choice = Fate.Dice().Next(voices.AddPartyVoice.Length);
            return voices.AddPartyVoice[choice];
        }
    }

    /// <summary>Reads the party from the game core, and shows it.</summary>
    void Refresh()
    {
        var unit = Unit;
        unit.UpdateFromNative();
        partyList_ = unit.GetMemberPartyList(updateStatus: false);
        // Read the values of all members, and mark those with the same terrain as the dungeon.
        partyList_.AllReadStatus(dungeonIndex_);
        ShowMembers();
        ShowWhetherOut(unit.PlayingStatus);
        int chosenParty = Data.currentPrisetNo;
        var lightsOfParties = PrisetSelectLights;
        foreach (var (party, light) in lightsOfParties.Index()) light.Active = party == chosenParty;
        ShowTeamName();
        ShowLentCharacter();
    }

    void ShowMembers()
    {
        foreach (var (slot, panel) in Members.Index())
        {
            panel.Show(partyList_[slot], showsTerrain: dungeonIndex_ != dg.dungeon.Index.NONE);
            panel.Equipment.SetEquipmentItemBtnEvent(OpenItemSelectWindow);
        }
    }

    /// <summary>Shows whether the party is away. If so, the buttons that change the whole party are disabled.</summary>
    void ShowWhetherOut(PartyUnitPlayingStatus whereabouts)
    {
        bool isOut = whereabouts != PartyUnitPlayingStatus.OnGround;
        bool hasFinishedErrand = GroundDispatchUtil.IsBack(whereabouts);
        SortieWindow.Active = isOut;
        SortieText.Text = Words.Of(hasFinishedErrand ? QUEST_TOP_COMPLETE__BUTTON_COMPLETE : TEAM_EDIT__TEXT_OUT);
        AppButton[] buttonsForWholeParty = [OmakaseButton, TogeterOrganizationButton];
        foreach (var button in buttonsForWholeParty) button.Interactable = !isOut;
    }

    void ShowTeamName() => TeamNameText.Text = UiaData.Instance.Player.PlayerTeam.GetName(Data.currentPrisetNo);

    void ShowLentCharacter()
    {
        // "Suketto" is the character that other players can borrow.
        int lentCharacterId = Data.ReadTransferSuketto();
        var lentCharacter = Data.GetPartyStatusFromUniqueId(lentCharacterId);
        GuestThumbnail.Object.Active = lentCharacter != null;
        if (lentCharacter == null) return;
        // First read all data of this character. If it is in no party, the game may have read only a part of its data so far.
        lentCharacter.readStatusByUniqueIdOfBase(lentCharacter.GetUniqueId());
        GuestThumbnail.PartyStatus = lentCharacter;
    }
}
