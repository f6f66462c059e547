using System.Numerics;
using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// What the party's plates are pressed for: another leader, whom something is for, or to know more of a member.
public sealed partial class DungeonMain
{
    bool is_detail_open;

    /// <summary>The question for whom something is.</summary>
    [NotAuthored] public KorvoSelectPartyTargetMenuParameter ParamDareni { get; private set; } = new();
    /// <summary>It is being asked.</summary>
    [NotAuthored] public bool IsDareni { get; private set; }
    public bool IsDareniSelectable => FirstTarget >= 0;
    /// <summary>The member that is marked; 0 for none.</summary>
    [NotAuthored] public uint SelectCharaXID { get; private set; }

    /// <summary>Who most likely needs it; -1 when it is for nobody.</summary>
    int FirstTarget => ParamDareni.selectFlag.Max() is > 0 and var most ? Array.IndexOf(ParamDareni.selectFlag, most) : -1;

    public void OnOpenPartyTargetSelectMenu(KorvoSelectPartyTargetMenuParameter param, uint itemXID)
    {
        ParamDareni = param;
        openItemMenu(DungeonItemList2Manager.DoreDare.Dareni);
    }

    public void OnOpenPartyTargetSelectSkillMenu(KorvoSelectPartyTargetMenuParameter param, uint skillIndex)
    {
        ParamDareni = param;
        IsDareni = true;
        openSkillMenu();
    }

    /// <summary>Marks a member's plate; none below 0.</summary>
    public void SetCurrentChara(int no)
    {
        SelectCharaXID = no >= 0 ? GameData.Instance.viewData_.XID[no] : 0;
        foreach (var (at, plate) in statusMgr_.plates_.Index()) plate.IsCurrent = at == no;
    }

    /// <summary>Tells more of a member; below 0 of the leader.</summary>
    public void OnClickCharaFaceButton(int no)
    {
        if (!TakesPresses) return;
        maskManager_?.Check();
        GameData.ShowStatus(GameData.Instance.viewData_.XID[no < 0 ? LeaderIndex : no]);
    }

    /// <summary>Opens all that is known of a member. While something is held, it only lets go of that.</summary>
    public void OnOpenCharaStatus(int no)
    {
        var view = GameData.Instance.viewData_;
        if (is_auto_touched || is_stepping_touched)
        {
            ResetTouchedEvent(true);
            return;
        }
        if (!IsInputEnable_ || ScreenLocker.IsModaled || is_button_invoke_wait || is_detail_open) return;
        if (view.XID[no] == 0) return;
        maskManager_?.Check();
        ResetTouchedEvent(false);
        is_detail_open = true;
        GroundCharacterDetailBase.OpenInDungeon((int)view.XID[no], [.. view.XID.Where(id => id != 0).Select(id => (int)id)]).Finally(() => is_detail_open = false);
    }

    /// <summary>Another member is to lead, or is the one whom something is for. When nobody may change, the player hears why.</summary>
    public void OnClickLeaderButton(int no)
    {
        var view = GameData.Instance.viewData_;
        if (ScreenLocker.IsModaled || longPressGauge_.GetAmount() > 0 || view.disableFlag != 0) return;
        maskManager_?.Check();
        if (HasPanel) ChooseInPanel(no, view);
        else if (TakesPresses) ChangeLeader(no, view);
    }

    void ChooseInPanel(int no, KorvoMainPanelViewData view)
    {
        if (IsDareni)
        {
            if (ParamDareni.selectFlag[no] == 0) return;
            PlaySe("SE_SYS_DECIDE");
            SetCurrentChara(no);
            return;
        }
        if (IsDoreo || IsSozai || view.XID[no] == 0 || view.leaderMode[no] != 1 || KeepsLeader(view)) return;
        PlaySe("SE_SYS_DECIDE");
        (isOpenItemMenu_ ? itemList_.Panel : skillDialog_.Panel).AwaitContent();
        GameData.ChangeLeaderInMenu(view.XID[no], isBag: isOpenItemMenu_);
    }

    /// <summary>Whoever is asked for whom something is can also touch that one.</summary>
    void ChooseFigure()
    {
        var plates = MainCamera.Instance.TouchedAt(Engine.Screen.FromCanvas(getMyTouchPos(touchScreen_))).Select(FindPlate);
        if (plates.FirstOrDefault(no => no != null) is { } touched) ChooseInPanel(touched, GameData.Instance.viewData_);
    }

    /// <summary>Two of the same kind are told apart by where they stand.</summary>
    int? FindPlate(CharacterModel figure)
    {
        var view = GameData.Instance.viewData_;
        return Enumerable.Range(0, KorvoMainPanelViewData.MP).Where(no => ParamDareni.partyIndex[no] == (uint)figure.CreatureIndex).Cast<int?>()
            .MinBy(no => Vector3.Distance(PlaceOf(view.coordx[no!.Value], view.coordy[no.Value]), figure.TransformObject.Position));
    }

    /// <summary>Of whoever cannot take over, such as a helper, the player hears more instead.</summary>
    void ChangeLeader(int no, KorvoMainPanelViewData view)
    {
        if (view.XID[no] == 0 || KeepsLeader(view)) return;
        if (view.hp[no] > 0 && view.leaderMode[no] == 1 && no != LeaderIndex) GameData.ChangeLeader(view.XID[no]);
        else GameData.ShowStatus(view.XID[no]);
    }

    /// <summary>Nobody else may lead now, and the player hears why.</summary>
    bool KeepsLeader(KorvoMainPanelViewData view)
    {
        if (view.leaderChangeEnableMode == LeaderChangeEnableMode.Enable) return false;
        ResetTouchedEvent(false);
        MESSAGE_MD_DUNGEON? reason = (int)view.leaderChangeEnableMode switch
        {
            LeaderChangeEnableMode.ScrambleMove => ALL_COMMAND_INTERRUPT_CHARA_CHANGE_ERROR,
            LeaderChangeEnableMode.DisableForPayment => PAYMENT_CHARA_CHANGE_ERROR,
            LeaderChangeEnableMode.DisableForDorobou => SHOP_THIEF_CHARA_CHANGE_ERROR,
            _ => null,
        };
        if (reason is { } text) CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(text));
        return true;
    }

    void AnswerTarget(uint member)
    {
        IsDareni = false;
        GameData.AnswerTarget(member);
    }
}
