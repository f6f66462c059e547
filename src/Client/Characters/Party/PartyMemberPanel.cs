using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.Const;

namespace Quorlane.Client.Characters;

/// <summary>One place of a party: who stands there with what, or that it is free, and what keeps somebody from going.</summary>
public sealed class PartyMemberPanel : Component, IUpdate
{
    /// <summary>Where a member is.</summary>
    public enum MEMBER_STATE_TYPE { NORMAL, DUNGEON, RESCUE, HOSPITALIZATION }

    /// <summary>How much of the state's colour lies on the ground.</summary>
    const float Tint = 0.3f;

    /// <summary>For each state but the normal one, which has none.</summary>
    static readonly string[] stateColors = ["white", "teal", "amber", "coral"];

    public CharacterThumbnail Icon { get; set; } = null!;
    public Label CharacterName { get; set; } = null!;
    public EquipmentItemAllUI Equipment { get; set; } = null!;

    /// <summary>Invites to choose somebody.</summary>
    public SceneObject NoMember { get; set; } = null!;
    public Image BackGround { get; set; } = null!;

    // What lies over a member who cannot go.
    public SceneObject InDungeonCap { get; set; } = null!;
    public Label OutText { get; set; } = null!;
    public SceneObject RescueApplication { get; set; } = null!;
    public SceneObject InTheHospitalCap { get; set; } = null!;
    public Label LimitTimeText { get; set; } = null!;

    [NotAuthored] public PartyStatus Member { get; private set; } = new();

    public static MEMBER_STATE_TYPE StateOf(PartyStatus member) =>
        !member.IsCharacterEnable() ? MEMBER_STATE_TYPE.NORMAL
        : member.IsInHospital() ? MEMBER_STATE_TYPE.HOSPITALIZATION
        : member.GetPlayingStatus() switch
        {
            PartyUnitPlayingStatus.OnGround or PartyUnitPlayingStatus.Unknown => MEMBER_STATE_TYPE.NORMAL,
            PartyUnitPlayingStatus.InDungeonResq or PartyUnitPlayingStatus.Request => MEMBER_STATE_TYPE.RESCUE,
            _ => MEMBER_STATE_TYPE.DUNGEON,
        };

    /// <param name="showsTerrain">Lets the terrain glow that is also the dungeon's.</param>
    public void Show(PartyStatus member, bool showsTerrain)
    {
        Member = member;
        bool isHere = member.IsCharacterEnable();
        var state = StateOf(member);
        Icon.Object.Active = isHere;
        CharacterName.Object.Active = isHere;
        Equipment.Object.Active = isHere;
        NoMember.Active = !isHere;
        InDungeonCap.Active = state == MEMBER_STATE_TYPE.DUNGEON;
        RescueApplication.Active = state == MEMBER_STATE_TYPE.RESCUE;
        InTheHospitalCap.Active = state == MEMBER_STATE_TYPE.HOSPITALIZATION;
        BackGround.Color = Theme.Color(stateColors[(int)state]).WithAlpha(state == MEMBER_STATE_TYPE.NORMAL ? 0 : Tint);
        if (!isHere) return;
        OutText.Text = GroundDispatchUtil.SignOf(member.GetPlayingStatus());
        CharacterName.Text = member.Name;
        // Where the stars are, the card says what keeps somebody away.
        Icon.EnablePartyMode = true;
        Icon.ShowTerrainMatchEffect_ = showsTerrain;
        Icon.EnableRarity = state == MEMBER_STATE_TYPE.NORMAL;
        Icon.PartyStatus = member;
        Equipment.SetEquipmentItemList(member);
        Update();
    }

    /// <summary>The time in hospital runs on.</summary>
    public void Update()
    {
        if (!Member.IsInHospital()) return;
        string left = HospitalLeave.TimeLeft(Member);
        if (LimitTimeText.Text != left) LimitTimeText.Text = left;
    }
}
