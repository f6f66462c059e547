using Option = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore;

/// <summary>The player's options, and marks for what the player has already done. There are three sets of options, called pages.</summary>
sealed class PlayerOptions
{
    const int OptionCount = Const.GameData.GameOptionIndexMax, PageCount = Const.GameData.GameOptionPageMax, MarkCount = 16;

    /// <summary>The lowest bits of the option CameraZoomSave contain the zoom, and the others the direction of the close camera.</summary>
    const int ZoomBits = 4;
    const uint ZoomMask = (1 << ZoomBits) - 1;
    public const int ZoomStep = 10;

    static readonly Option[] partyOptions =
    [
        Option.PartyAI_UseEtcItem, Option.PartyAI_UseHealHPItem, Option.PartyAI_UseHealSPItem, Option.PartyAI_UseReviveItem, Option.PartyAI_UseFoodItem,
        Option.PartyAI_UseStatusItem, Option.AutoWalkStairYesnoFlag, Option.AutoWalkMonsterFlag, Option.AutoWalkItemFlag, Option.AutoWalkStairFlag,
        Option.PartyAI_UseAttackSkill, Option.PartyAI_UseHealSkill, Option.PartyAI_UseEtcSkill, Option.AutoWalkCancelFlag, Option.AutoWalkNeedMaterialGroup,
        Option.SukettoAI_UseAttackSkill, Option.SukettoAI_UseHealSkill, Option.SukettoAI_UseEtcSkill, Option.AutopilotDashFlag,
    ];

    /// <summary>Options that are on for a new player. For older players, options that are added later begin at 0.</summary>
    static readonly Option[] usuallyOn =
    [
        Option.PartyAI_UseHealHPItem, Option.PartyAI_UseHealSPItem, Option.PartyAI_UseReviveItem, Option.PartyAI_UseFoodItem, Option.PartyAI_UseStatusItem,
        Option.AutoWalkMonsterFlag, Option.AutoWalkItemFlag, Option.AutoWalkStairFlag, Option.AutoWalkCancelFlag, Option.AutopilotDashFlag,
        Option.PartyAI_UseAttackSkill, Option.PartyAI_UseHealSkill, Option.PartyAI_UseEtcSkill,
        Option.SukettoAI_UseAttackSkill, Option.SukettoAI_UseHealSkill, Option.SukettoAI_UseEtcSkill, Option.AttackHarabeamViewFlag,
        Option.GridViewMode,
    ];

    /// <summary>A value of the option SkillCutsceneViewMode: whose skills are shown with a picture of the character.</summary>
    const uint SkillsOfLeader = 1, AllSkills = 2;

    public PlayerOptions()
    {
        const int HalfZoom = 50 / ZoomStep;
        // A page is a set of options. The player chooses which page is used, so give all of them the same values at first.
        for (int page = 0; page < PageCount; page++)
        {
            var values = PageAt(page);
            foreach (var option in usuallyOn) values[(int)option] = 1;
            // This option contains two values: the direction of the close camera and, in the lowest bits, the zoom.
            values[(int)Option.CameraZoomSave] = (int)Const.NearCameraDirection.Center << ZoomBits | HalfZoom;
            values[(int)Option.SkillCutsceneViewMode] = SkillsOfLeader;
        }
    }

    public int Page { get; set => field = Math.Clamp(value, 0, PageCount - 1); }

    /// <summary>The values of all options, one page after the other.</summary>
    public uint[] Words { get; set => Fill(field, value); } = new uint[PageCount * OptionCount];
    public uint[] Marks { get; set => Fill(field, value); } = new uint[MarkCount];

    public ReadOnlySpan<uint> Read() => PageAt(Page);
    uint ValueOf(Option option) => PageAt(Page)[(int)option];

    public bool ShowsGrid => ValueOf(Option.GridViewMode) != 0;
    public bool ShowsReach => ValueOf(Option.AttackHarabeamViewFlag) != 0;
    /// <summary>The speed that the player has chosen for runs: 0 for normal speed, and higher values for faster ones.</summary>
    public int Speed => (int)ValueOf(Option.MoveSpeed);

    /// <summary>Whether automatic play is shown faster than the player's own steps.</summary>
    public bool HurriesAlone => ValueOf(Option.AutopilotDashFlag) != 0;
    /// <summary>Whether the first tap only shows the way of the party, and a second tap starts it.</summary>
    public bool TakesTwoTaps => ValueOf(Option.InputMode) != 0;

    /// <summary>Whether automatic play takes stairs without asking the player.</summary>
    public bool TakesStairsUnasked => ValueOf(Option.AutoWalkStairYesnoFlag) != 0;
    /// <summary>Whether automatic play ends when a member comes into danger.</summary>
    public bool EndsAutomaticPlayInDanger => ValueOf(Option.AutoWalkCancelFlag) != 0;
    /// <summary>Whether the player has declined the stairs of this floor. Automatic play then leaves them alone.</summary>
    public bool HasDeclinedStairs
    {
        get => ValueOf(Option.AutoWalkStairResetFlag) != 0;
        set => Write(Option.AutoWalkStairResetFlag, value ? 1u : 0);
    }

    /// <summary>Returns whether a new item or character becomes a favourite, which is protected from being used up by mistake.</summary>
    /// <param name="option">The option that contains the minimum value for a favourite, such as a rarity. If it is 0, nothing becomes a favourite.</param>
    /// <param name="value">The value of the new item or character, such as its rarity.</param>
    public bool MakesFavorite(Option option, int value)
    {
        uint lowestValue = ValueOf(option);
        return lowestValue > 0 && value >= lowestValue;
    }

    /// <summary>Returns whether a picture of the character is shown when it uses a skill, as the player has chosen.</summary>
    public bool ShowsSkillOf(bool isLeader)
    {
        uint mode = ValueOf(Option.SkillCutsceneViewMode);
        return mode == AllSkills || (mode == SkillsOfLeader && isLeader);
    }

    /// <summary>The direction from which the close camera looks, one of <see cref="Const.NearCameraDirection"/>.</summary>
    public int CameraSide => Math.Min((int)(ValueOf(Option.CameraZoomSave) >> ZoomBits), (int)Const.NearCameraDirection.Right);

    /// <summary>The distance of the camera from the party, from 0 for near to 100 for far.</summary>
    public int Zoom
    {
        get => (int)(ValueOf(Option.CameraZoomSave) & ZoomMask) * ZoomStep;
        set
        {
            uint direction = ValueOf(Option.CameraZoomSave) & ~ZoomMask;
            int roundedSteps = (Math.Clamp(value, 0, 100) + ZoomStep / 2) / ZoomStep;
            Write(Option.CameraZoomSave, direction | (uint)roundedSteps);
        }
    }

    public void Write(Option option, uint value)
    {
        // Change the option on all pages (sets of options), unless it concerns what the party does by itself.
        bool isSameOnAllPages = !partyOptions.Contains(option);
        for (int page = 0; page < PageCount; page++)
            if (page == Page || isSameOnAllPages) PageAt(page)[(int)option] = value;
        // When the player changes whether automatic play takes stairs, forget that he has declined the stairs of this floor.
        if (option == Option.AutoWalkStairFlag) HasDeclinedStairs = false;
    }

    Span<uint> PageAt(int page) => Words.AsSpan(page * OptionCount, OptionCount);

    /// <summary>Copies saved values over the defaults. Data from an older version of the game can have fewer values.</summary>
    static void Fill(uint[] target, uint[] savedValues) => savedValues.AsSpan(0, Math.Min(savedValues.Length, target.Length)).CopyTo(target);
}
