using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Dispatch;

// Choosing the party that is sent away, and finding out whether it can go.
public sealed partial class GroundDispatchPreparation
{
    const int PARTY_PRESET_MAX = 8;

    /// <summary>The reason why the party cannot go; null if there is none, or if the party has already left.</summary>
    MESSAGE_MD_COMMON? hindrance_;

    public Label TeamNameText { get; set; } = null!;

    /// <summary>Holds the icons of the three members. It slides in from the side when the player turns to another party.</summary>
    public SceneObject MemberPanel { get; set; } = null!;
    public CharacterThumbnail[] MemberIcons { get; set; } = [];

    /// <summary>The page dots, one for each party. The first child of a dot is its highlight.</summary>
    public SceneObject PageRoot { get; set; } = null!;
    public Label DivuMessage { get; set; } = null!;
    public AppButton DispatchButton { get; set; } = null!;

    public void OnClickLeftButton() => TurnTo(-1);
    public void OnClickRightButton() => TurnTo(1);
    public void OnClickTeamEdit() => GroundMain.Instance?.OnOpenCharcterPartyMenu();

    void TurnTo(int step)
    {
        unitIndex_ = (Data.currentPrisetNo + step + PARTY_PRESET_MAX) % PARTY_PRESET_MAX;
        StandIns.SelectTemporarily(unitIndex_);
        UpdatePartyMember(unitIndex_);
        PresetPage.Turn(MemberPanel, step);
        Run(TellHindrance());
    }

    void UpdatePartyMember(int partyIndex)
    {
        if (Data.GetPartyUnit(partyIndex) is not { } party) return;
        TeamNameText.Text = GroundDispatchUtil.GetTeamName(partyIndex);
        // Tell each icon when to mark its character. ShowMembers then puts the members of the party on the icons.
        foreach (var icon in MemberIcons) SetMarkOptions(icon);
        ShowMembers(party, MemberIcons);
        HighlightPageDot(partyIndex);
        hindrance_ = IsPreparing ? FindHindrance(party) : null;
        DispatchButton.Interactable = hindrance_ == null && party.GetMenberCount() > 0;
        ShowComment();
    }

    /// <summary>Lets the icon mark a character who cannot go, but only while the player prepares an errand.</summary>
    void SetMarkOptions(CharacterThumbnail icon)
    {
        icon.ShowNotSelectFrame = IsPreparing;
        // Do not mark characters for being in a party, because all characters on these icons are party members.
        icon.ShowNotSelectFrameButNotParty = true;
    }

    void HighlightPageDot(int partyIndex)
    {
        foreach (var (page, dot) in PageRoot.Children.Index()) dot.Children[0].Active = page == partyIndex;
    }

    /// <summary>Shows a comment of the lamp spirit: that the party is back, why it cannot go, or how much it may find.</summary>
    void ShowComment()
    {
        int finds = GroundDispatchUtil.ReadDungeonRewardValue(dungeon_.DungeonIndex, area_.AreaIndex, unitIndex_);
        string lastLine = Words.Of(ChooseComment(finds)).Split('\n')[^1];
        DivuMessage.Text = lastLine;
    }

    MESSAGE_MD_COMMON ChooseComment(int finds)
    {
        if (DispatchEnd.Active) return QUEST_TOP_HALFWAY__DIALOG_CANCEL_COMPLETE;
        if (Data.GetPartyUnit(unitIndex_)!.GetMenberCount() == 0) return MAP_DUNGEON__DIALOG_MEMBER_ZERO;
        return hindrance_ ?? Get<GroundDispatchDivuTextCondition>()!.GetDivuTextId(finds);
    }

    internal static void ShowMembers(PartyUnit party, CharacterThumbnail[] icons)
    {
        // The list has an empty character for each free place in the party. "updateStatus" reads all members again.
        var members = party.GetMemberPartyList(updateStatus: true);
        foreach (var (i, icon) in icons.Index())
        {
            bool hasMember = members[i].IsCharacterEnable();
            icon.PartyStatus = hasMember ? members[i] : null;
            icon.Object.Active = hasMember;
        }
    }

    /// <summary>Returns the reason why a party cannot go; null if it can. Absent members are reported before patients.</summary>
    internal static MESSAGE_MD_COMMON? FindHindrance(PartyUnit party)
    {
        if (party.PlayingStatus != PartyUnitPlayingStatus.OnGround) return QUEST_CONFIRMATION__TEXT_PARTY_UNIT_NOT_ON_GROUND;
        if (party.GetMemberPlayingStatus() != PartyUnitPlayingStatus.OnGround) return QUEST_CONFIRMATION__TEXT_PARTY_MEMBER_NOT_ON_GROUND;
        int patients = party.GetMemberPartyList(updateStatus: false).Count(member => member.IsCharacterEnable() && member.IsInHospital());
        return patients switch
        {
            0 => null,
            PartyUnit.MAX_MEMBER => QUEST_CONFIRMATION__TEXT_TEAM_TREATMENT,
            _ => QUEST_CONFIRMATION__TEXT_MEMBER_TREATMENT,
        };
    }

    /// <summary>Lets recovered characters leave the hospital. If any have left, shows the party again.</summary>
    async Routine DischargeRecovered()
    {
        if (IsPreparing && await HospitalLeave.DischargeRecovered()) UpdatePartyMember(unitIndex_);
    }

    async Routine TellHindrance()
    {
        await DischargeRecovered();
        if (hindrance_ is { } reason) CommonDialog.Open(CommonDialog.Option.CAUTION, Words.Of(reason));
    }
}
