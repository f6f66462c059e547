using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Client.Hub.GroundSchool3DbjectManager;

namespace Quorlane.Client.Hub;

// Handles the buttons of the home screen.
public sealed partial class GroundSchoolTop
{
    const float c_cameraTransTime = 1.2f, c_charcterTransTime = 0.9f, c_enterDungeonFadeTime = 0.5f, c_enterDungeonWaitTime = 1.3f, FadeTime = 0.3f;

    /// <summary>Whether the party is already on its way to the map. If so, further taps on the gate are ignored.</summary>
    bool enterDungeon_;
    /// <summary>Whether the lottery is already opening. If so, further taps on the lottery machine are ignored.</summary>
    bool gachaCkick_;

    /// <summary>The remaining time of the party that is on an errand.</summary>
    public ErrandTime timeTextObject_ { get; set; } = null!;

    public void OnClickEventButton()
    {
        if (IsUnlocked(GameOption.UiUnlock.DungeonEvent)) GroundMain.SetFrame("menu/MapEventArea");
    }

    public void OnItemWarehouse() => GroundMain.Instance?.OnOpenItemList();
    public void OnMemberWarehouse() => GroundMain.Instance?.OnOpenCharcterSelectNormalMode();
    public void OnMaterials() => GroundMain.Instance?.OnOpenSozaiWindow();

    public void OnClickGachaButton()
    {
        if (gachaCkick_) return;
        PlayFootsteps();
        OnClickGachaBanner("gacha/GachaTop");
    }

    /// <summary>Plays the footsteps of the party on its way to the lottery, unless the party is empty or its leader is in hospital.</summary>
    static void PlayFootsteps()
    {
        bool hasMembers = Data.GetPartyUnitCurrent()?.GetMenberCount() >= 1;
        if (hasMembers && Data.SchoolTopLeadStatus?.IsInHospital() == false) SoundSystem.Instance.PlaySe("SE_SYS_HOME_FOOT_GACHA");
    }

    /// <summary>Lets the party walk to the gate, fades the screen to black, and opens the map.</summary>
    public void OnDungeonClick()
    {
        if (enterDungeon_) return;
        enterDungeon_ = true;
        Run(SetOut());
    }

    /// <summary>Opens the web page with the news about the game.</summary>
    public void OnInfoClick() => UiaData.Instance.GetInformationTopURL().Done(address =>
    {
        ClearHomeClickFlg();
        DialogWebView.Open(address);
    });

    /// <summary>Opens the screen about the party that is on an errand. If no party is away, opens the map where the player can send one.</summary>
    public void OnDispatchButton() => Run(OpenDispatch());

    async Routine SetOut()
    {
        ScreenLocker.Lock();
        try
        {
            UiRootObject_.Active = false;
            Room?.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundCameraType.ENTER_DUNGEON_CAMERA, c_cameraTransTime);
            Room?.PartyCharacterMoveTo(GroundCharacterMoveType.GOTO_DUNGEON, c_charcterTransTime);
            await Wait.Seconds(c_enterDungeonFadeTime);
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
            // Both times count from the moment when the party starts to walk.
            await Wait.Seconds(c_enterDungeonWaitTime - c_enterDungeonFadeTime);
        }
        finally { ScreenLocker.Unlock(); }
        await OpenWhileFadedOut(GroundOpening.PathOutOfSchool, new() { ClearHistory = true, NoFadeout = true });
    }

    async Routine OpenDispatch()
    {
        Fader.Instance.Fadeout(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        await PromiseFactory.StartDelay(FadeTime).WithScreenLock();
        var away = GroundDispatchUtil.GetDeliveryPartyIndices(GroundDispatchUtil.ReadPartyUnitAll());
        if (away.Count == 0) await OpenWhileFadedOut("menu/MapMain?Mode=Dispatch", new() { NoFadeout = true });
        else await OpenWhileFadedOut($"menu/DispatchPreparation?Mode=Dispatching&Unit={away[0]}", new());
    }

    /// <summary>Opens another screen while the home screen is faded out. If that fails, fades the home screen in again.</summary>
    async Routine OpenWhileFadedOut(string path, FrameOption option)
    {
        await GroundMain.SetFrameAndWait(path, option);
        if (GroundMain.Instance?.CurrentFrame != Object) return;
        Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        ComeBack();
    }

    void ComeBack()
    {
        enterDungeon_ = false;
        gachaCkick_ = false;
        Room?.PartyCharacterMoveTo(GroundCharacterMoveType.GOTO_BASE, ViewTime);
        OnHomeClick();
    }

    void ShowErrand()
    {
        int away = GroundDispatchUtil.GetDeliveryPartyIndex(GroundDispatchUtil.ReadPartyUnitAll());
        timeTextObject_.Object.Active = away >= 0;
        if (away >= 0) timeTextObject_.Show(away);
    }
}
