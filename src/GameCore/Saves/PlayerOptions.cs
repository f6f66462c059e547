using Word = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore;

/// <summary>
/// The player's options, and marks for what the player has already done. The options for what the party does by itself exist on three pages with different
/// values. The player chooses which page is used.
/// </summary>
sealed class PlayerOptions
{
    const int WordCount = Const.GameData.GameOptionIndexMax, PageCount = Const.GameData.GameOptionPageMax, MarkCount = 16;

    /// <summary>
    /// The lowest bits of the option CameraZoomSave contain the zoom, in steps of ten percent. The other bits contain the direction of the close camera.
    /// </summary>
    const int ZoomBits = 4;
    const uint ZoomMask = (1 << ZoomBits) - 1;
    public const int ZoomStep = 10;

    static readonly Word[] partyWords =
    [
        Word.PartyAI_UseEtcItem, Word.PartyAI_UseHealHPItem, Word.PartyAI_UseHealSPItem, Word.PartyAI_UseReviveItem, Word.PartyAI_UseFoodItem,
        Word.PartyAI_UseStatusItem, Word.AutoWalkStairYesnoFlag, Word.AutoWalkMonsterFlag, Word.AutoWalkItemFlag, Word.AutoWalkStairFlag,
        Word.PartyAI_UseAttackSkill, Word.PartyAI_UseHealSkill, Word.PartyAI_UseEtcSkill, Word.AutoWalkCancelFlag, Word.AutoWalkNeedMaterialGroup,
        Word.SukettoAI_UseAttackSkill, Word.SukettoAI_UseHealSkill, Word.SukettoAI_UseEtcSkill, Word.AutopilotDashFlag,
    ];

    /// <summary>
    /// Options that are on for a new player. All others begin at 0. Options that were added later also begin at 0 for players who have played before.
    /// </summary>
    static readonly Word[] usuallyOn =
    [
        Word.PartyAI_UseHealHPItem, Word.PartyAI_UseHealSPItem, Word.PartyAI_UseReviveItem, Word.PartyAI_UseFoodItem, Word.PartyAI_UseStatusItem,
        Word.AutoWalkMonsterFlag, Word.AutoWalkItemFlag, Word.AutoWalkStairFlag, Word.AutoWalkCancelFlag, Word.AutopilotDashFlag,
        Word.PartyAI_UseAttackSkill, Word.PartyAI_UseHealSkill, Word.PartyAI_UseEtcSkill,
        Word.SukettoAI_UseAttackSkill, Word.SukettoAI_UseHealSkill, Word.SukettoAI_UseEtcSkill, Word.AttackHarabeamViewFlag,
        Word.GridViewMode,
    ];

    public PlayerOptions()
    {
        const int HalfZoom = 50 / ZoomStep;
        for (int page = 0; page < PageCount; page++)
        {
            var words = PageAt(page);
            foreach (var word in usuallyOn) words[(int)word] = 1;
            words[(int)Word.CameraZoomSave] = (int)Const.NearCameraDirection.Center << ZoomBits | HalfZoom;
            words[(int)Word.SkillCutsceneViewMode] = 1;
        }
    }

    public int Page { get; set => field = Math.Clamp(value, 0, PageCount - 1); }

    /// <summary>The values of all options, one page after the other.</summary>
    public uint[] Words { get; set => Fill(field, value); } = new uint[PageCount * WordCount];
    public uint[] Marks { get; set => Fill(field, value); } = new uint[MarkCount];

    public ReadOnlySpan<uint> Read() => PageAt(Page);
    uint ValueOf(Word word) => PageAt(Page)[(int)word];

    public bool ShowsGrid => ValueOf(Word.GridViewMode) != 0;
    public bool ShowsReach => ValueOf(Word.AttackHarabeamViewFlag) != 0;
    /// <summary>The speed that the player has chosen for runs: 0 for normal speed, and higher values for faster ones.</summary>
    public int Speed => (int)ValueOf(Word.MoveSpeed);

    /// <summary>Whether automatic play is shown faster than the player's own steps.</summary>
    public bool HurriesAlone => ValueOf(Word.AutopilotDashFlag) != 0;
    /// <summary>Whether the first tap only shows the way of the party, and a second tap starts it.</summary>
    public bool TakesTwoTaps => ValueOf(Word.InputMode) != 0;

    /// <summary>Returns whether a new item or character becomes a favourite at once. Favourites are protected from being used up by mistake.</summary>
    /// <param name="word">The option that contains the lowest value for which something becomes a favourite. If the option is 0, nothing does.</param>
    /// <param name="value">The value of the new item or character, such as its rarity.</param>
    public bool MakesFavorite(Word word, int value)
    {
        uint lowestValue = ValueOf(word);
        return lowestValue > 0 && value >= lowestValue;
    }

    /// <summary>
    /// Returns whether a picture of the character is shown when it uses a skill. The player can choose between never, only for the leader, and always.
    /// </summary>
    public bool ShowsSkillOf(bool isLeader)
    {
        const uint OnlyLeader = 1, Always = 2;
        uint mode = ValueOf(Word.SkillCutsceneViewMode);
        return mode == Always || (mode == OnlyLeader && isLeader);
    }

    /// <summary>The direction from which the close camera looks, one of <see cref="Const.NearCameraDirection"/>.</summary>
    public int CameraSide => Math.Min((int)(ValueOf(Word.CameraZoomSave) >> ZoomBits), (int)Const.NearCameraDirection.Right);

    /// <summary>The distance of the camera from the party, from 0 for near to 100 for far.</summary>
    public int Zoom
    {
        get => (int)(ValueOf(Word.CameraZoomSave) & ZoomMask) * ZoomStep;
        set
        {
            uint direction = ValueOf(Word.CameraZoomSave) & ~ZoomMask;
            int roundedSteps = (Math.Clamp(value, 0, 100) + ZoomStep / 2) / ZoomStep;
            Write(Word.CameraZoomSave, direction | (uint)roundedSteps);
        }
    }

    public void Write(Word word, uint value)
    {
        // Options for what the party does by itself belong to one page. All other options have the same value on each page.
        bool isSameOnAllPages = !partyWords.Contains(word);
        for (int page = 0; page < PageCount; page++)
            if (page == Page || isSameOnAllPages) PageAt(page)[(int)word] = value;
        // This flag makes the party ignore the stairs for a while. If the player changes how the party uses stairs, the change is valid at once.
        if (word == Word.AutoWalkStairFlag) Write(Word.AutoWalkStairResetFlag, 0);
    }

    Span<uint> PageAt(int page) => Words.AsSpan(page * WordCount, WordCount);

    /// <summary>Copies saved values over the defaults. Data of older games can have fewer values.</summary>
    static void Fill(uint[] target, uint[] savedValues) => savedValues.AsSpan(0, Math.Min(savedValues.Length, target.Length)).CopyTo(target);
}
