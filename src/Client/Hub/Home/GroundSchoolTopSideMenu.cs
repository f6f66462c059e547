using Quorlane.Client.Ui;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;

namespace Quorlane.Client.Hub;

/// <summary>The workshop menu, whose entries improve characters and equipment.</summary>
public sealed class GroundSchoolTopSideMenu : FrameBase, IMenuScreen
{
    const int MaxCounted = 99;
    const float CameraTime = 0.5f;

    static readonly Dictionary<string, string> origins = new()
    {
        ["fromBingo"] = "menu/Bingo/BingoTop?IsBack=true",
        ["fromMission"] = "menu/MissionSelectSystem?IsBack=true",
    };

    SchoolLeftWindowImpl impl_ = null!;

    static GameData Data => GameData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Strengthing;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.IsSchoolTop3D = true;

    public override void OnInitializeFrame(FrameOption opt)
    {
        impl_ = Get<SchoolLeftWindowImpl>()!;
        var hub = GroundMain.Instance!;
        foreach (var (button, openScreen) in ((Ui.Widgets.AppButton, Action)[])
        [
            (impl_.itemWarehouseButton_, hub.OnOpenItemList), (impl_.memberWarehouseButton_, hub.OnOpenCharcterSelectNormalMode),
            (impl_.EquipmentStrButton_, hub.OnOpenEquipmentStrWindow), (impl_.EquipmentAwakeButton_, hub.OnOpenEquipmentAwakeWindow),
            (impl_.EquipmentSkillButton_, hub.OnOpenEquipmentSkillWindow), (impl_.EquipmentLimitBreakButton_, hub.OnOpenEquipmentLimitBreakWindow),
            (impl_.MemberStrButton_, hub.OnOpenCharcterStrengtheningTargetMode), (impl_.MemberOverLimitButton_, hub.OnOpenCharcterSelectOverLimitMode),
            (impl_.MemberAwakeButton_, hub.OnOpenCharcterAwakeMode), (impl_.MemberClassButton_, hub.OnOpenClassManagementTopWindow),
            (impl_.CraftWeaponButton_, hub.OnItemCreateArms), (impl_.CraftArmorButton, hub.OnItemCreateArmor), (impl_.CraftRingButton, hub.OnItemCreateRing),
            (impl_.CraftExpendablesButton, hub.OnItemCreateExpendables), (impl_.sozaiWindowButton_, hub.OnOpenSozaiWindow),
        ])
            button.Click.Add(openScreen);
    }

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new(new XString.ID(MESSAGE_MD_COMMON.HOME_TOP_BUTTON_STRENGTHEN), []);
        opt.IsSchoolTop3D = true;
        // The usual way back is cancelled, because OnBackKeyPushed opens the right screen itself.
        opt.CancelBack = true;
        // Allow links from outside the game, such as one to a call for rescue, to replace this screen.
        opt.IsMovableRescue = true;
        opt.InfoButtonEntry = "LIST_STRENGTH";
        opt.Background = FrameBackgroundType.None;
        opt.HeaderType = GroundMainHeader.HeaderType.None;
        SetBadge();
        impl_.boostIcon_.Active = Data.IsBoostEventInSession();
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (SchoolTop3DController.Current is not { Ready: true } room) return;
        await ShowSelectedParty(room);
        float cameraTime = opt.GetStringParam("moveCameraAnime", "") == "true" ? CameraTime : 0;
        room.groundSchool3DObjectManager_.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.ITEM_CAMERA, cameraTime);
        // Objects cast shadows up to the same distance as in the view of the members.
        GameSystem.Instance.SetGroundShadowDistance(GroundSchoolTop.GetShadowDistance(GroundSchoolTop.SchoolSelectType.MEMBER), 0);
    }

    static async Routine ShowSelectedParty(SchoolTop3DController room)
    {
        // The 3D room still shows the party with the index oldPrisetNo.
        bool hasOtherParty = Data.currentPrisetNo != Data.oldPrisetNo;
        if (!hasOtherParty) return;
        // Despite its name, this method sets oldPrisetNo to the index of the selected party.
        Data.ClearOldPrisetFlg();
        room.OnDestroyPartyModel();
        await room.PartyModelUpdate();
    }

    public void OnItemMenu() => GroundMain.Instance?.OnOpenItemMenu();

    /// <summary>Goes back to the screen of the missions or the bingo if a link there has opened this menu. Otherwise goes home.</summary>
    public override Routine? OnBackKeyPushed(FrameOption? opt)
    {
        string? returnPath = origins.FirstOrDefault(origin => opt?.GetStringParam(origin.Key, "") == "true").Value;
        GroundMain.SetFrame(returnPath ?? "menu/SchoolTop?partyEdit=true", new() { ClearHistory = true });
        return null;
    }

    bool IMenuScreen.AnswerMenu(string entry)
    {
        if (entry is "school" or "update") OnBackKeyPushed(null);
        return entry is "school" or "update" or "school_left";
    }

    bool IMenuScreen.LeadsCameraTo(string entry) => entry == "edit";

    void SetBadge()
    {
        // Mark the kinds of items for which there are new recipes.
        var news = Data.ReadSynthItemRecipeAttentionNumber();
        impl_.NewBatchWeapon_.Active = news.newIconWeaponCount > 0;
        impl_.NewBatchArmor_.Active = news.newIconArmorCount > 0;
        impl_.NewBatchRing_.Active = news.newIconAccessoryCount > 0;
        impl_.NewBatchExpendables_.Active = news.newIconPotionCount > 0;
        int learnableRanks = Data.GetClassRankEnableAttentionNumberAll();
        impl_.NewBatchClass_.Active = learnableRanks > 0;
        impl_.NewBatchClass_.Part<Label>("Number").Text = UIUtility.GetBatchText(learnableRanks, MaxCounted);
    }
}
