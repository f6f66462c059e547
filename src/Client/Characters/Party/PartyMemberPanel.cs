using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>One slot of a party. Shows the member and, if the member cannot enter a dungeon now, the reason.</summary>
public sealed class PartyMemberPanel : Component, IUpdate
{
    /// <summary>Where a member is: at home, away with a party, away on a rescue or waiting for one, or in hospital.</summary>
    public enum MEMBER_STATE_TYPE { NORMAL, DUNGEON, RESCUE, HOSPITALIZATION }

    /// <summary>The opacity of the colour that shows the state of the member.</summary>
    const float StateColorOpacity = 0.3f;

    /// <summary>The colour of the panel for each state. The first one is never seen, because the panel is then transparent.</summary>
    static readonly string[] stateColors = ["white", "teal", "amber", "coral"];

    public CharacterThumbnail Icon { get; set; } = null!;
    public Label CharacterName { get; set; } = null!;
    public EquipmentItemAllUI Equipment { get; set; } = null!;

    /// <summary>The button of an empty slot, with which the player can choose a member.</summary>
    public SceneObject NoMember { get; set; } = null!;
    public Image BackGround { get; set; } = null!;

    // Signs over the picture of a member who cannot enter a dungeon now.
    public SceneObject InDungeonCap { get; set; } = null!;
    public Label OutText { get; set; } = null!;
    public SceneObject RescueApplication { get; set; } = null!;
    public SceneObject InTheHospitalCap { get; set; } = null!;
    public Label LimitTimeText { get; set; } = null!;

    [NotAuthored] public PartyStatus Member { get; private set; } = new();

    public static MEMBER_STATE_TYPE StateOf(PartyStatus member)
    {
        if (!member.IsCharacterEnable()) return MEMBER_STATE_TYPE.NORMAL;
        if (member.IsInHospital()) return MEMBER_STATE_TYPE.HOSPITALIZATION;
        return member.GetPlayingStatus() switch
        {
            PartyUnitPlayingStatus.OnGround or PartyUnitPlayingStatus.Unknown => MEMBER_STATE_TYPE.NORMAL,
            PartyUnitPlayingStatus.InDungeonResq or PartyUnitPlayingStatus.Request => MEMBER_STATE_TYPE.RESCUE,
            _ => MEMBER_STATE_TYPE.DUNGEON,
        };
    }

    /// <param name="showsTerrain">Whether the terrain mark of the member glows if the dungeon has the same terrain.</param>
    public void Show(PartyStatus member, bool showsTerrain)
    {
        Member = member;
        bool hasMember = member.IsCharacterEnable();
        var state = StateOf(member);
        Icon.Object.Active = hasMember;
        CharacterName.Object.Active = hasMember;
        Equipment.Object.Active = hasMember;
        NoMember.Active = !hasMember;
        ShowState(state);
        if (hasMember) ShowMember(member, state, showsTerrain);
    }

    void ShowState(MEMBER_STATE_TYPE state)
    {
        InDungeonCap.Active = state == MEMBER_STATE_TYPE.DUNGEON;
        RescueApplication.Active = state == MEMBER_STATE_TYPE.RESCUE;
        InTheHospitalCap.Active = state == MEMBER_STATE_TYPE.HOSPITALIZATION;
        float opacity = state == MEMBER_STATE_TYPE.NORMAL ? 0 : StateColorOpacity;
        BackGround.Color = Theme.Color(stateColors[(int)state]).WithAlpha(opacity);
    }

    void ShowMember(PartyStatus member, MEMBER_STATE_TYPE state, bool showsTerrain)
    {
        OutText.Text = GroundDispatchUtil.CoverTextOf(member.GetPlayingStatus());
        CharacterName.Text = member.Name;
        Icon.EnablePartyMode = true;
        Icon.ShowTerrainMatchEffect_ = showsTerrain;
        // Hide the stars of a member who is away or in hospital, because the sign with the reason covers them.
        Icon.EnableRarity = state == MEMBER_STATE_TYPE.NORMAL;
        Icon.PartyStatus = member;
        Equipment.SetEquipmentItemList(member);
        Update();
    }

    /// <summary>Updates the remaining time in hospital.</summary>
    public void Update()
    {
        if (!Member.IsInHospital()) return;
        string remainingTime = HospitalLeave.TimeLeft(Member);
        if (LimitTimeText.Text != remainingTime) LimitTimeText.Text = remainingTime;
    }
}
