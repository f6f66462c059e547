using System.Numerics;
using Quorlane.Client.Characters;
using Quorlane.Client.Graphics;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

// A press on a member's plate makes this member the leader, chooses it, or opens its details.
public sealed partial class DungeonMain
{
    /// <summary>The answer to the game core if the player has not chosen a member.</summary>
    const uint NoMember = 0;

    bool areDetailsOpen;

    /// <summary>The request of the game core to choose a member for an item or a skill.</summary>
    [NotAuthored] public KorvoSelectPartyTargetMenuParameter ParamDareni { get; private set; } = new();
    KorvoSelectPartyTargetMenuParameter MemberRequest => ParamDareni;
    /// <summary>Whether the player has to choose a member for an item or a skill.</summary>
    [NotAuthored] public bool IsDareni { get; private set; }
    bool MustChooseTarget { get => IsDareni; set => IsDareni = value; }
    public bool IsDareniSelectable => SuggestedMember >= 0;
    /// <summary>The id of the selected member; 0 if no member is selected.</summary>
    [NotAuthored] public uint SelectCharaXID { get; private set; }

    /// <summary>The party index of the member who needs the item or skill most; -1 if no member can be chosen.</summary>
    int SuggestedMember
    {
        get
        {
            var highestFlag = MemberRequest.selectFlag.Max();
            return highestFlag > 0 ? Array.IndexOf(MemberRequest.selectFlag, highestFlag) : -1;
        }
    }

    public void OnOpenPartyTargetSelectMenu(KorvoSelectPartyTargetMenuParameter param, uint itemXID)
    {
        ParamDareni = param;
        OpenBag(DungeonItemList2Manager.DoreDare.Dareni);
    }

    public void OnOpenPartyTargetSelectSkillMenu(KorvoSelectPartyTargetMenuParameter param, uint skillIndex)
    {
        ParamDareni = param;
        MustChooseTarget = true;
        OpenSkills();
    }

    /// <summary>Selects the plate of a member. If the index is below 0, selects no plate.</summary>
    public void SetCurrentChara(int memberIndex)
    {
        SelectCharaXID = memberIndex >= 0 ? GameData.Instance.viewData_.XID[memberIndex] : 0;
        foreach (var (index, plate) in statusMgr_.plates_.Index()) plate.IsCurrent = index == memberIndex;
    }

    /// <summary>Shows the state of a member. If the index is below 0, shows the state of the leader.</summary>
    public void OnClickCharaFaceButton(int memberIndex)
    {
        if (!CanPressButtons) return;
        NotifyTutorial();
        int shownMember = memberIndex < 0 ? LeaderIndex : memberIndex;
        GameData.ShowStatus(GameData.Instance.viewData_.XID[shownMember]);
    }

    /// <summary>Opens the details of a member.</summary>
    public void OnOpenCharaStatus(int memberIndex)
    {
        var view = GameData.Instance.viewData_;
        // If the player still holds the button for automatic play or for waiting, only release this button, and do not open the details.
        if (isAutoButtonHeld || isWaitButtonHeld)
        {
            ReleaseHeldButtons();
            return;
        }
        if (!IsInputEnable_ || ScreenLocker.IsModaled || isShortPressRunning || areDetailsOpen) return;
        if (view.XID[memberIndex] == 0) return;
        NotifyTutorial();
        // Stop the party, because the details cover the screen. This also ends automatic play that is locked on.
        StopParty();
        areDetailsOpen = true;
        List<int> allMembers = [.. view.XID.Where(id => id != 0).Select(id => (int)id)];
        GroundCharacterDetailBase.OpenInDungeon((int)view.XID[memberIndex], allMembers).Finally(() => areDetailsOpen = false);
    }

    /// <summary>Called when the player taps the plate of a member, who becomes the leader or is chosen in the open panel.</summary>
    public void OnClickLeaderButton(int memberIndex)
    {
        var view = GameData.Instance.viewData_;
        if (ScreenLocker.IsModaled || longPressGauge_.GetAmount() > 0 || view.disableFlag != 0) return;
        NotifyTutorial();
        if (HasPanel) ChooseInPanel(memberIndex, view);
        else if (CanPressButtons) ChangeLeader(memberIndex, view);
    }

    void ChooseInPanel(int memberIndex, KorvoMainPanelViewData view)
    {
        if (MustChooseTarget)
        {
            ChooseAsTarget(memberIndex);
            return;
        }
        // IsDoreo means that the player chooses an item, and IsSozai that he chooses several items to merge.
        bool isChoosingItems = IsDoreo || IsSozai;
        if (isChoosingItems) return;
        bool canLead = view.XID[memberIndex] != 0 && view.leaderMode[memberIndex] == 1;
        if (!canLead || RefusesLeaderChange(view)) return;
        PlaySe("SE_SYS_DECIDE");
        var panel = isOpenItemMenu_ ? itemList_.Panel : skillDialog_.Panel;
        panel.AwaitContent();
        GameData.ChangeLeaderInMenu(view.XID[memberIndex], isBagOpen: isOpenItemMenu_);
    }

    void ChooseAsTarget(int memberIndex)
    {
        bool canBeChosen = MemberRequest.selectFlag[memberIndex] != 0;
        if (!canBeChosen) return;
        PlaySe("SE_SYS_DECIDE");
        SetCurrentChara(memberIndex);
    }

    /// <summary>Chooses a member for an item or a skill when the player touches the model of the member instead of the plate.</summary>
    void ChooseTouchedMember()
    {
        var finger = PositionOfFingerOn(touchScreen_);
        var touchedFigures = MainCamera.Instance.CharactersAt(Engine.Screen.FromCanvas(finger));
        // A touched model can also be a foe. FindMemberIndex returns null for it.
        int? touchedMember = touchedFigures.Select(FindMemberIndex).FirstOrDefault(memberIndex => memberIndex != null);
        if (touchedMember is { } memberIndex) ChooseInPanel(memberIndex, GameData.Instance.viewData_);
    }

    /// <summary>Returns the party index of the member that a model shows; null if the model is no party member.</summary>
    int? FindMemberIndex(CharacterModel figure)
    {
        var view = GameData.Instance.viewData_;
        uint species = (uint)figure.CreatureIndex;
        // Despite its name, partyIndex contains the species of each member.
        var speciesOfMembers = MemberRequest.partyIndex;
        const int MaxMembers = KorvoMainPanelViewData.MP;
        var similarMembers = Enumerable.Range(0, MaxMembers).Where(memberIndex => speciesOfMembers[memberIndex] == species);
        // Convert the indices to int?, because MinBy then returns null if there is no such member.
        return similarMembers.Cast<int?>().MinBy(memberIndex => DistanceTo(memberIndex!.Value));

        float DistanceTo(int memberIndex)
        {
            var memberPosition = CenterOfCell(view.coordx[memberIndex], view.coordy[memberIndex]);
            return Vector3.Distance(memberPosition, figure.TransformObject.Position);
        }
    }

    /// <summary>Makes a member the leader. If the member cannot lead, such as a helper, shows the state of the member instead.</summary>
    void ChangeLeader(int memberIndex, KorvoMainPanelViewData view)
    {
        if (view.XID[memberIndex] == 0 || RefusesLeaderChange(view)) return;
        bool canLead = view.hp[memberIndex] > 0 && view.leaderMode[memberIndex] == 1 && memberIndex != LeaderIndex;
        if (canLead) GameData.ChangeLeader(view.XID[memberIndex]);
        else GameData.ShowStatus(view.XID[memberIndex]);
    }

    /// <summary>Returns true if no other member can become the leader now, and tells the player the reason.</summary>
    bool RefusesLeaderChange(KorvoMainPanelViewData view)
    {
        if (view.leaderChangeEnableMode == LeaderChangeEnableMode.Enable) return false;
        StopParty();
        MESSAGE_MD_DUNGEON? reason = (int)view.leaderChangeEnableMode switch
        {
            // In this mode, the player gives orders to all members, and not only to the leader.
            LeaderChangeEnableMode.ScrambleMove => ALL_COMMAND_INTERRUPT_CHARA_CHANGE_ERROR,
            LeaderChangeEnableMode.DisableForPayment => PAYMENT_CHARA_CHANGE_ERROR,
            // "Dorobou" means thief. The party has stolen from a shop, and the shopkeeper hunts it.
            LeaderChangeEnableMode.DisableForDorobou => SHOP_THIEF_CHARA_CHANGE_ERROR,
            _ => null,
        };
        if (reason is { } text) CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(text));
        return true;
    }

    /// <param name="member">The id of the member for the item or skill; <see cref="NoMember"/> if the player has cancelled.</param>
    void AnswerTarget(uint member)
    {
        MustChooseTarget = false;
        GameData.AnswerTarget(member);
    }
}
