using Word = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore;

/// <summary>
/// The player's options, and marks of how far the player has come. What the party does by itself is told on three pages, of which one counts.
/// </summary>
sealed class PlayerOptions
{
    const int WordCount = Const.GameData.GameOptionIndexMax, PageCount = Const.GameData.GameOptionPageMax, MarkCount = 16;

    /// <summary>The zoom takes so many bits of its word, in steps of ten in a hundred.</summary>
    const int ZoomBits = 4;
    public const int ZoomStep = 10;

    static readonly Word[] partyWords =
    [
        Word.PartyAI_UseEtcItem, Word.PartyAI_UseHealHPItem, Word.PartyAI_UseHealSPItem, Word.PartyAI_UseReviveItem, Word.PartyAI_UseFoodItem,
        Word.PartyAI_UseStatusItem, Word.AutoWalkStairYesnoFlag, Word.AutoWalkMonsterFlag, Word.AutoWalkItemFlag, Word.AutoWalkStairFlag,
        Word.PartyAI_UseAttackSkill, Word.PartyAI_UseHealSkill, Word.PartyAI_UseEtcSkill, Word.AutoWalkCancelFlag, Word.AutoWalkNeedMaterialGroup,
        Word.SukettoAI_UseAttackSkill, Word.SukettoAI_UseHealSkill, Word.SukettoAI_UseEtcSkill, Word.AutopilotDashFlag,
    ];

    /// <summary>Options that are on for a new player. All others begin at 0, and so does each that is new for whoever plays already.</summary>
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
        for (int page = 0; page < PageCount; page++)
        {
            var words = PageAt(page);
            foreach (var word in usuallyOn) words[(int)word] = 1;
            words[(int)Word.CameraZoomSave] = (int)Const.NearCameraDirection.Center << ZoomBits | 5;
            words[(int)Word.SkillCutsceneViewMode] = 1;
        }
    }

    public int Page { get; set => field = Math.Clamp(value, 0, PageCount - 1); }

    /// <summary>The pages one after the other.</summary>
    public uint[] Words { get; set => Fill(field, value); } = new uint[PageCount * WordCount];
    public uint[] Marks { get; set => Fill(field, value); } = new uint[MarkCount];

    public ReadOnlySpan<uint> Read() => PageAt(Page);

    public bool ShowsGrid => Read()[(int)Word.GridViewMode] != 0;
    public bool ShowsReach => Read()[(int)Word.AttackHarabeamViewFlag] != 0;
    /// <summary>Steps beyond the usual speed.</summary>
    public int Speed => (int)Read()[(int)Word.MoveSpeed];

    /// <summary>Automatic play is shown faster than the player's own steps.</summary>
    public bool HurriesAlone => Read()[(int)Word.AutopilotDashFlag] != 0;
    /// <summary>The first tap only points out where the party would go.</summary>
    public bool TakesTwoTaps => Read()[(int)Word.InputMode] != 0;

    /// <summary>Whether something new is good enough to be a favourite at once, which nothing uses up by mistake.</summary>
    /// <param name="word">Tells from which value on; 0 for never.</param>
    public bool Keeps(Word word, int value) => Read()[(int)word] is > 0 and var least && value >= least;

    /// <summary>Whether somebody who uses a skill is shown in a picture: never, only the leader, or always.</summary>
    public bool ShowsSkillOf(bool isLeader) => Read()[(int)Word.SkillCutsceneViewMode] is var mode && (mode == 2 || mode == 1 && isLeader);

    /// <summary>From where the close camera looks, one of <see cref="Const.NearCameraDirection"/>.</summary>
    public int CameraSide => Math.Min((int)(Read()[(int)Word.CameraZoomSave] >> ZoomBits), (int)Const.NearCameraDirection.Right);

    /// <summary>0 for a party that is seen from nearby, 100 for one that is far away.</summary>
    public int Zoom
    {
        get => (int)(Read()[(int)Word.CameraZoomSave] & (1 << ZoomBits) - 1) * ZoomStep;
        set => Write(Word.CameraZoomSave, Read()[(int)Word.CameraZoomSave] >> ZoomBits << ZoomBits | (uint)((Math.Clamp(value, 0, 100) + ZoomStep / 2) / ZoomStep));
    }

    public void Write(Word word, uint value)
    {
        // Only the party's options can differ from page to page.
        for (int page = 0; page < PageCount; page++)
            if (page == Page || !partyWords.Contains(word)) PageAt(page)[(int)word] = value;
        // Whoever decides about the stairs anew means it at once.
        if (word == Word.AutoWalkStairFlag) Write(Word.AutoWalkStairResetFlag, 0);
    }

    Span<uint> PageAt(int page) => Words.AsSpan(page * WordCount, WordCount);

    /// <summary>Data of an older game may have less.</summary>
    static void Fill(uint[] own, uint[] kept) => kept.AsSpan(0, Math.Min(kept.Length, own.Length)).CopyTo(own);
}
