/*
 * Holds the player's options as an array of raw words, which mirrors the options in the game core.
 * The named properties pass through the indexer, so a read touches only the local array, while a
 * write changes the array and the core together. Startup makes the first copy, and GameConfig
 * calls Refresh again before it shows its rows. The choice about voices is kept by UiaData instead
 * and takes no part in this copying.
 */
using Quorlane.Client.PlayerData;
using Word = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.Client.Shell;

public sealed partial class GameOption
{
    /// <summary>
    /// Starts with zeros, so an option read before the first successful Refresh is 0. Refresh
    /// replaces the whole array, so don't keep a reference to it.
    /// </summary>
    uint[] data_ = new uint[Const.GameData.GameOptionIndexMax];

    /// <summary>The value of an option. Reading returns the copy that <see cref="Refresh"/> made. Writing also sends the value to the game core.</summary>
    public uint this[Word idx]
    {
        get => data_[(int)idx];
        set
        {
            // Updating the copy here lets the next read see the new value without another Refresh.
            data_[(int)idx] = value;
            GameData.Instance.WriteGameOption((int)idx, value);
        }
    }

    /// <summary>
    /// Setting one of these properties sends a single word to the game core, but does not save it.
    /// GameConfig does that when it closes.
    /// </summary>
    public uint GeneralFavorite { get => this[Word.FavoriteCharacter]; set => this[Word.FavoriteCharacter] = value; }
    public uint GeneralFavoriteItem { get => this[Word.FavoriteItem]; set => this[Word.FavoriteItem] = value; }
    public uint FavoriteCrystalCount { get => this[Word.FavoriteCrystalCount]; set => this[Word.FavoriteCrystalCount] = value; }
    public uint PartyUseItemOther { get => this[Word.PartyAI_UseEtcItem]; set => this[Word.PartyAI_UseEtcItem] = value; }
    public uint PartyUseItemHP { get => this[Word.PartyAI_UseHealHPItem]; set => this[Word.PartyAI_UseHealHPItem] = value; }
    public uint PartyUseItemSP { get => this[Word.PartyAI_UseHealSPItem]; set => this[Word.PartyAI_UseHealSPItem] = value; }
    public uint PartyUseItemResuscitation { get => this[Word.PartyAI_UseReviveItem]; set => this[Word.PartyAI_UseReviveItem] = value; }
    public uint PartyUseItemFood { get => this[Word.PartyAI_UseFoodItem]; set => this[Word.PartyAI_UseFoodItem] = value; }
    public uint PartyUseItemStatus { get => this[Word.PartyAI_UseStatusItem]; set => this[Word.PartyAI_UseStatusItem] = value; }
    /// <summary>
    /// Take care with the similar names: this is the word AutoWalkStairYesnoFlag, whereas AutoStair
    /// is AutoWalkStairFlag.
    /// </summary>
    public uint AutoFloor { get => this[Word.AutoWalkStairYesnoFlag]; set => this[Word.AutoWalkStairYesnoFlag] = value; }
    public uint DungeonMoveType { get => this[Word.InputMode]; set => this[Word.InputMode] = value; }
    public uint DungeonGrid { get => this[Word.GridViewMode]; set => this[Word.GridViewMode] = value; }
    public uint DungeonMoveSpeed { get => this[Word.MoveSpeed]; set => this[Word.MoveSpeed] = value; }
    public uint AutoBattle { get => this[Word.AutoWalkMonsterFlag]; set => this[Word.AutoWalkMonsterFlag] = value; }
    public uint AutoItem { get => this[Word.AutoWalkItemFlag]; set => this[Word.AutoWalkItemFlag] = value; }
    public uint AutoStair { get => this[Word.AutoWalkStairFlag]; set => this[Word.AutoWalkStairFlag] = value; }
    public uint PartyUseSkillAttack { get => this[Word.PartyAI_UseAttackSkill]; set => this[Word.PartyAI_UseAttackSkill] = value; }
    public uint PartyUseSkillHeal { get => this[Word.PartyAI_UseHealSkill]; set => this[Word.PartyAI_UseHealSkill] = value; }
    public uint PartyUseSkillSupport { get => this[Word.PartyAI_UseEtcSkill]; set => this[Word.PartyAI_UseEtcSkill] = value; }
    public uint AutoCancel { get => this[Word.AutoWalkCancelFlag]; set => this[Word.AutoWalkCancelFlag] = value; }
    public uint AutoStairReset { get => this[Word.AutoWalkStairResetFlag]; set => this[Word.AutoWalkStairResetFlag] = value; }
    public uint AutoSozai { get => this[Word.AutoWalkNeedMaterialGroup]; set => this[Word.AutoWalkNeedMaterialGroup] = value; }
    /// <summary>
    /// The guest options have words of their own, so changing them leaves the party's skill options
    /// as they are.
    /// </summary>
    public uint PartyUseSkillGuestAttack { get => this[Word.SukettoAI_UseAttackSkill]; set => this[Word.SukettoAI_UseAttackSkill] = value; }
    public uint PartyUseSkillGuestHeal { get => this[Word.SukettoAI_UseHealSkill]; set => this[Word.SukettoAI_UseHealSkill] = value; }
    public uint PartyUseSkillGuestSupport { get => this[Word.SukettoAI_UseEtcSkill]; set => this[Word.SukettoAI_UseEtcSkill] = value; }
    public uint DungeonSkillDemo { get => this[Word.SkillCutsceneViewMode]; set => this[Word.SkillCutsceneViewMode] = value; }
    public uint DungeonAttackView { get => this[Word.AttackHarabeamViewFlag]; set => this[Word.AttackHarabeamViewFlag] = value; }
    public uint AutopilotDashFlag { get => this[Word.AutopilotDashFlag]; set => this[Word.AutopilotDashFlag] = value; }

    /// <summary>The side from which the near camera looks at the party. It is stored in the same word as the zoom, from bit 4 on.</summary>
    public uint DungeonCameraDir
    {
        get => this[Word.CameraZoomSave] >> 4;
        // Keeps the low four bits, which hold the zoom, and replaces all the bits above them. For
        // example, if the word is 0x13 and the value is 2, the result is 0x3 | 0x20 = 0x23, which
        // reads back as direction 2.
        set => this[Word.CameraZoomSave] = this[Word.CameraZoomSave] & 0xF | value << 4;
    }

    /// <summary>Whether the player wants to download voices. Setting this to any value switches to the opposite choice.</summary>
    public bool DramaVoice
    {
        get => UiaData.IsVoiceDownload;
        set
        {
            UiaData.SetVoiceDownloadState(!UiaData.IsVoiceDownload);
            UiaData.SetNextForceCheckDownloadRescources();
            // The choice has already been switched when this notice opens, and nothing waits for
            // the notice to close.
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE,
                Words.Of(MESSAGE_MD_COMMON.OTHER_TOP_GAME_SETTING__DIALOG_USE_VOICE_TIPS));
        }
    }

    /// <summary>Reads all options from the game core. Keeps the old values if the game core cannot be asked yet.</summary>
    public void Refresh()
    {
        // The old array stays both when there is no GameData yet and when the read returns null.
        data_ = GameData.Current?.ReadGameOption() ?? data_;
    }

    /// <summary>
    /// If GameData does not exist at this point, the zeros remain until a later Refresh.
    /// </summary>
    protected override void Startup() => Refresh();
}
