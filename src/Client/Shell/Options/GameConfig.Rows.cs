/*
 * Binds each option of the settings screen to a row of the layout. The static table rows holds,
 * for each kind it contains, the name of the button, the texts for the values and two delegates
 * that read and write the option. The click handlers call readConfig to work out the next value,
 * writeConfig to store it and updateConfig to show it. Storing and showing are separate steps, so
 * a row keeps its old text until updateConfig runs. The displayed text comes from a fresh read of
 * the option, not from the value that was written.
 */
using Quorlane.Client.PlayerData;
using Text = Quorlane.Records.MESSAGE_MD_COMMON;
using Option = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.Client.Shell;

public sealed partial class GameConfig
{
    /// <summary>
    /// The members have no explicit numbers, so their order sets their values. AskVolume passes the
    /// number of a sound kind to the volume dialog as an int; a new member inserted before the
    /// others would shift those numbers.
    /// </summary>
    public enum Kind
    {
        SOUND_BGM, SOUND_SE, SOUND_VOICE, GENERAL_QUALITY, GENERAL_FAVORITE, DUNGEON_MOVESPEED, DUNGEON_MOVETYPE, DUNGEON_CAMERA, DUNGEON_GRID,
        AUTO_BATTLE, AUTO_ITEM, AUTO_STAIR, AUTO_CANCEL, AUTO_FLOOR,
        PARTY_USE_ITEM_HP, PARTY_USE_ITEM_SP, PARTY_USE_ITEM_STATUS, PARTY_USE_ITEM_RESUSCITATION, PARTY_USE_ITEM_FOOD,
        PARTY_USE_SKILL_ATTACK, PARTY_USE_SKILL_HEAL, PARTY_USE_SKILL_SUPPORT, PUSH_NOTIFICATION, DRAMA_VOICE, DUNGEON_CAMERA_DIR, DUNGEON_ATTACK_VIEW,
        PARTY_USE_ITEM_OTHER, PARTY_USE_SKILL_GUEST_ATTACK, PARTY_USE_SKILL_GUEST_HEAL, PARTY_USE_SKILL_GUEST_SUPPORT, AUTO_SOZAI, DUNGEON_SKILL_DEMO,
        GENERAL_FAVORITE_ITEM,

        FAVORITE_CRYSTAL_COUNT, AUTO_DASH,
    }

    /// <summary>An option, with the name of its row in the layout. Without texts for its values, the row shows a number.</summary>
    sealed record Row(string Name, Text[]? Labels, Func<uint> Read, Action<uint> Write)
    {
        /// <summary>
        /// Covers the options that are stored under an index in GameOption. The lambdas look up
        /// Options when they are called, so building the table does not need a GameOption instance.
        /// </summary>
        public Row(string name, Text[] labels, Option word) : this(name, labels, () => Options[word], value => Options[word] = value) { }

        /// <summary>Converts a value to the index of its text in Labels. By default, the value is the index.</summary>
        public Func<uint, uint> LabelIndex { get; init; } = value => value;

        /// <summary>Returns the text for a value. Values higher than the last index use the last text.</summary>
        public string Label(uint value)
        {
            // The three volumes have no texts, so a volume of 7 appears as "7".
            if (Labels == null) return $"{value}";
            // The index is unsigned, so only the upper end needs a limit. A crystal count of 30
            // gives 30 / 10 = 3, the fourth text; 60 would give 6, which is cut to 5, the last
            // one. Min of a uint and an int yields a long.
            long index = Math.Min(LabelIndex(value), Labels.Length - 1);
            return Words.Of(Labels[index]);
        }
    }

    /// <summary>
    /// The position of a text is the value it stands for. Initialisers run from top to bottom, so
    /// onOff and yesNo must come before the arrays that reuse them, and all of these before rows.
    /// In favourite, the values 0 to 3 all show the "off" text, because StepFavourite goes from 0
    /// straight to 4, then to 5 and back to 0.
    /// </summary>
    static readonly Text[]
        onOff = [Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_OFF, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_ON, Text.OTHER_TOP_GAME_SETTING__TEXT_ONLY_BOSS],
        yesNo = [Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_NEGATIVE, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_POSITIVE],
        permission = [.. yesNo, Text.OTHER_TOP_GAME_SETTING__TEXT_TEMPORARILY_OFF],
        quality = [Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_LOW, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_MIDDLE, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_HIGH],
        favourite = [onOff[0], onOff[0], onOff[0], onOff[0], Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_RARITY4, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_RARITY5],
        speed = [Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_NORMAL, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_RAPID],
        taps = [Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_ONETAP, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_TWOTAP],
        side = [Text.OTHER_TOP_GAME_SETTING__TEXT_CAMERA_LEFT, Text.OTHER_TOP_GAME_SETTING__TEXT_CAMERA_CENTER, Text.OTHER_TOP_GAME_SETTING__TEXT_CAMERA_RIGHT],
        material = [Text.OTHER_TOP_GAME_SETTING__TEXT_MATERIAL, Text.OTHER_TOP_GAME_SETTING__TEXT_EXPENDABLES, Text.OTHER_TOP_GAME_SETTING__TEXT_VALUE],
        skillDemo = [Text.OTHER_TOP_GAME_SETTING__TEXT_ALL_CUT, Text.OTHER_TOP_GAME_SETTING__TEXT_ONLY_LEADER, Text.OTHER_TOP_GAME_SETTING__TEXT_NO_CUT],
        growth =
        [
            onOff[0], Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_GROWTH_10, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_GROWTH_20,
            Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_GROWTH_30, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_GROWTH_40, Text.OTHER_TOP_GAME_SETTING__TEXT_ITEM_GROWTH_50,
        ];

    /// <summary>
    /// Two entries differ from the simple pattern. The write delegate of PUSH_NOTIFICATION is empty
    /// because writeConfig handles that kind before it reaches the table. AUTO_STAIR shows the
    /// third text while AutoStairReset is not 0, but its stored value stays as it is, so
    /// OnClickOnOff still flips the real setting.
    /// </summary>
    static readonly Dictionary<Kind, Row> rows = new()
    {
        [Kind.SOUND_BGM] = new("BGM", null, () => (uint)Options.SoundVolumeBGM, value => Options.SoundVolumeBGM = (int)value),
        [Kind.SOUND_SE] = new("SE", null, () => (uint)Options.SoundVolumeSE, value => Options.SoundVolumeSE = (int)value),
        [Kind.SOUND_VOICE] = new("VOICE", null, () => (uint)Options.SoundVolumeVOICE, value => Options.SoundVolumeVOICE = (int)value),
        [Kind.GENERAL_QUALITY] = new("Quality", quality, () => (uint)Options.GeneralQuality, value => Options.GeneralQuality = (int)value),
        [Kind.GENERAL_FAVORITE] = new("Favorite", favourite, Option.FavoriteCharacter),
        [Kind.GENERAL_FAVORITE_ITEM] = new("FavoriteItem", favourite, Option.FavoriteItem),
        [Kind.FAVORITE_CRYSTAL_COUNT] = new("FavoriteCrystalCount", growth, Option.FavoriteCrystalCount) { LabelIndex = value => value / CrystalStep },
        [Kind.DUNGEON_MOVESPEED] = new("MoveSpeed", speed, Option.MoveSpeed),
        [Kind.DUNGEON_MOVETYPE] = new("MoveType", taps, Option.InputMode),
        [Kind.DUNGEON_GRID] = new("Grid", onOff, Option.GridViewMode),
        [Kind.DUNGEON_CAMERA_DIR] = new("Camera", side, () => Options.DungeonCameraDir, value => Options.DungeonCameraDir = value),
        [Kind.DUNGEON_ATTACK_VIEW] = new("AttackView", onOff, Option.AttackHarabeamViewFlag),
        [Kind.DUNGEON_SKILL_DEMO] = new("SkillDemo", skillDemo, Option.SkillCutsceneViewMode),
        [Kind.PUSH_NOTIFICATION] = new("Push", onOff, () => UiaData.IsPushAccepted ? 1u : 0, _ => { }),
        [Kind.DRAMA_VOICE] = new("DramaVoice", onOff, () => Options.DramaVoice ? 1u : 0, value => Options.DramaVoice = value != 0),

        [Kind.AUTO_BATTLE] = new("Auto-Battle", permission, Option.AutoWalkMonsterFlag),
        [Kind.AUTO_ITEM] = new("Auto-Item", permission, Option.AutoWalkItemFlag),
        [Kind.AUTO_STAIR] = new("Auto-Stair", permission, Option.AutoWalkStairFlag) { LabelIndex = value => Options.AutoStairReset != 0 ? 2 : value },
        [Kind.AUTO_CANCEL] = new("Auto-Cancel", onOff, Option.AutoWalkCancelFlag),
        [Kind.AUTO_FLOOR] = new("Auto-Floor", onOff, Option.AutoWalkStairYesnoFlag),
        [Kind.AUTO_SOZAI] = new("Auto-Sozai", material, Option.AutoWalkNeedMaterialGroup),
        [Kind.AUTO_DASH] = new("Auto-Dash", yesNo, Option.AutopilotDashFlag),
        [Kind.PARTY_USE_ITEM_HP] = new("UseItem-HP", onOff, Option.PartyAI_UseHealHPItem),
        [Kind.PARTY_USE_ITEM_SP] = new("UseItem-SP", onOff, Option.PartyAI_UseHealSPItem),
        [Kind.PARTY_USE_ITEM_STATUS] = new("UseItem-Status", onOff, Option.PartyAI_UseStatusItem),
        [Kind.PARTY_USE_ITEM_RESUSCITATION] = new("UseItem-Resuscitation", onOff, Option.PartyAI_UseReviveItem),
        [Kind.PARTY_USE_ITEM_FOOD] = new("UseItem-Food", onOff, Option.PartyAI_UseFoodItem),
        [Kind.PARTY_USE_ITEM_OTHER] = new("UseItem-Other", onOff, Option.PartyAI_UseEtcItem),
        [Kind.PARTY_USE_SKILL_ATTACK] = new("UseSkill-Attack", onOff, Option.PartyAI_UseAttackSkill),
        [Kind.PARTY_USE_SKILL_HEAL] = new("UseSkill-Heal", onOff, Option.PartyAI_UseHealSkill),
        [Kind.PARTY_USE_SKILL_SUPPORT] = new("UseSkill-Support", onOff, Option.PartyAI_UseEtcSkill),
        [Kind.PARTY_USE_SKILL_GUEST_ATTACK] = new("UseSkill-Guest-Attack", onOff, Option.SukettoAI_UseAttackSkill),
        [Kind.PARTY_USE_SKILL_GUEST_HEAL] = new("UseSkill-Guest-Heal", onOff, Option.SukettoAI_UseHealSkill),
        [Kind.PARTY_USE_SKILL_GUEST_SUPPORT] = new("UseSkill-Guest-Support", onOff, Option.SukettoAI_UseEtcSkill),
    };

    /// <summary>
    /// Fetches the instance on each use, so the delegates in the static table do not hold on to an
    /// old one.
    /// </summary>
    static GameOption Options => GameOption.Instance;

    /// <summary>
    /// A kind without an entry in rows, such as DUNGEON_CAMERA, reads as 0.
    /// </summary>
    public uint readConfig(Kind kind) => rows.TryGetValue(kind, out var row) ? row.Read() : 0;

    /// <summary>
    /// Stores the value without refreshing the row, which is left to the caller. For
    /// PUSH_NOTIFICATION the value is ignored, as the call only toggles the state. A kind without
    /// an entry is skipped.
    /// </summary>
    public void writeConfig(Kind kind, uint value)
    {
        // The server stores this option, so only update the row after the server has answered.
        if (kind == Kind.PUSH_NOTIFICATION) UiaData.Instance.TogglePushNotification().Done(() => updateConfig(kind));
        else if (rows.TryGetValue(kind, out var row)) row.Write(value);
    }

    /// <summary>Shows the current value of an option in its row, if the layout has such a row.</summary>
    public void updateConfig(Kind kind)
    {
        // The answer of the server or of the volume dialog can arrive after this screen has gone,
        // so check that first.
        if (!IsAlive || !rows.TryGetValue(kind, out var row)) return;
        // If the button, its "Text" child or the label is missing, the chain gives null and
        // nothing is shown.
        if (FindButton(row.Name)?.FindPath("Text")?.Get<Label>() is { } label) label.Text = row.Label(row.Read());
    }

    /// <summary>
    /// Needed after a change of preset, which can alter many options at once.
    /// </summary>
    void UpdateRows()
    {
        foreach (var kind in rows.Keys) updateConfig(kind);
    }
}
