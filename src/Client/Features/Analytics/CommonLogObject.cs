using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Analytics;

/// <summary>The player's progress and options in log entries. The format of the log fixes the names and their order.</summary>
public sealed class CommonLogObject
{
    /// <summary>Written to the log instead of texts that are not known before the player has entered the game, such as his options.</summary>
    const string Unknown = "0";
    const int DefaultVolume = 5;

    public string req_id = "", client_time = "", nickname = "";
    public int stamina, max_stamina, player_exp, player_rank, chara_count, kozeni, payd_vestrel, non_paid_vestrel, garakuta;
    public int opt_sound_level, opt_bgm_level, opt_voice_level, opt_push_notification;
    public string opt_graphic_configuration = "";
    public int opt_auto_registration;
    public string opt_move_speed = "";
    public int opt_move_type;
    public string opt_camera_position = "", opt_grid_display = "", opt_auto_battle = "", opt_auto_item_get = "", opt_auto_stairs = "", opt_auto_cancel = "",
        opt_party_use_item_hp = "", opt_party_use_item_sp = "", opt_party_use_item_status = "", opt_party_use_item_resuscitation = "",
        opt_party_use_item_food = "", opt_party_use_item_other = "", opt_party_use_skill_attack = "", opt_party_use_skill_heal = "",
        opt_party_use_skill_support = "", opt_guest_use_skill_attack = "", opt_guest_use_skill_heal = "", opt_guest_use_skill_support = "",
        opt_auto_next_point_priority = "", opt_auto_item_priority = "", opt_item_priority = "", opt_skill_effect = "", opt_attack_area = "",
        opt_character_lock = "", opt_character_voice = "", opt_item_lock = "";
    public int progress, friend_character_id;
    public string friend_character_name = "", class_level = "";
    public float fps;

    public void Fill(UiaPlayer player, GameOption option, bool isDungeon)
    {
        var data = GameData.Instance;
        var level = data.GetUserLevelParameter();
        stamina = level.stamina;
        max_stamina = player.Stamina.Max;
        player_exp = level.experience;
        player_rank = level.level;
        // Despite its name, this field contains how many characters the player has room for.
        chara_count = data.GetPartyWarehouseUsefulSize().nowsize;
        FillMoney(player);
        FillOptions(option);
        int nextStoryDungeon = Bind.Dungeon_GetCurrentProgressDungeon(mode: 0);
        progress = nextStoryDungeon;
        // "Suketto" is a helper: the character that the player lends to other players.
        int lentCharacter = data.ReadTransferSuketto();
        (friend_character_id, friend_character_name) = lentCharacter != 0 ? Describe(lentCharacter, isInRun: isDungeon) : (0, "");
        // The index NONE stands for the skill trees of all classes.
        var nodesOfAllClasses = data.GetClassLevelDataInfoList(dg.xclass.Index.NONE);
        class_level = string.Concat(nodesOfAllClasses.Select(node => $"{node.supportLevel},"));
    }

    void FillMoney(UiaPlayer player)
    {
        // "Kozeni" is money, and "vestrel" are jewels.
        kozeni = GameData.Instance.GetMoneyForLog();
        var vestrel = player.GetVestrel();
        payd_vestrel = vestrel?.Paid ?? 0;
        non_paid_vestrel = vestrel?.Free ?? 0;
    }

    /// <summary>Sets the values for log entries from before the player has entered the game, when no game data can be read.</summary>
    public void FillAtStart()
    {
        stamina = 0;
        max_stamina = 0;
        player_exp = 0;
        player_rank = 1;
        chara_count = 1;
        // "Kozeni" is money, and "vestrel" are jewels.
        kozeni = 1;
        payd_vestrel = 0;
        non_paid_vestrel = 0;
        progress = 0;
        friend_character_id = 0;
        opt_move_type = 0;
        opt_sound_level = DefaultVolume;
        opt_bgm_level = DefaultVolume;
        opt_voice_level = DefaultVolume;
        opt_move_speed = Unknown;
        opt_camera_position = Unknown;
        opt_grid_display = Unknown;
        opt_auto_battle = Unknown;
        opt_auto_item_get = Unknown;
        opt_auto_stairs = Unknown;
        opt_auto_cancel = Unknown;
        opt_party_use_item_hp = Unknown;
        opt_party_use_item_sp = Unknown;
        opt_party_use_item_status = Unknown;
        opt_party_use_item_resuscitation = Unknown;
        opt_party_use_item_food = Unknown;
        opt_party_use_item_other = Unknown;
        opt_party_use_skill_attack = Unknown;
        opt_party_use_skill_heal = Unknown;
        opt_party_use_skill_support = Unknown;
        opt_auto_next_point_priority = Unknown;
        opt_auto_item_priority = Unknown;
        opt_skill_effect = Unknown;
        opt_attack_area = Unknown;
        opt_character_lock = Unknown;
        opt_character_voice = Unknown;
        friend_character_name = Unknown;
        class_level = "1,";
    }

    void FillOptions(GameOption option)
    {
        opt_bgm_level = option.SoundVolumeBGM;
        opt_sound_level = option.SoundVolumeSE;
        opt_voice_level = option.SoundVolumeVOICE;
        opt_push_notification = UiaData.Instance.CheckOSPushStatus() ? 1 : 0;
        opt_graphic_configuration = $"{option.GeneralQuality}";
        opt_move_speed = $"{option.DungeonMoveSpeed}";
        opt_move_type = (int)option.DungeonMoveType;
        opt_camera_position = $"{option.DungeonCameraDir}";
        opt_grid_display = $"{option.DungeonGrid}";
        opt_skill_effect = $"{option.DungeonSkillDemo}";
        opt_attack_area = $"{option.DungeonAttackView}";
        opt_character_lock = $"{option.GeneralFavorite}";
        opt_item_lock = $"{option.GeneralFavoriteItem}";
        opt_character_voice = option.DramaVoice ? "1" : "0";
        opt_auto_battle = $"{option.AutoBattle}";
        opt_auto_item_get = "0";
        opt_auto_cancel = $"{option.AutoCancel}";
        // The next four fields hold other options than their names suggest. The format of the log fixes their names.
        opt_auto_item_priority = $"{option.AutoItem}";
        opt_item_priority = $"{option.AutoSozai}";
        opt_auto_next_point_priority = $"{option.AutoStair}";
        opt_auto_stairs = $"{option.AutoFloor}";
        opt_party_use_item_hp = $"{option.PartyUseItemHP}";
        opt_party_use_item_sp = $"{option.PartyUseItemSP}";
        opt_party_use_item_status = $"{option.PartyUseItemStatus}";
        opt_party_use_item_resuscitation = $"{option.PartyUseItemResuscitation}";
        opt_party_use_item_food = $"{option.PartyUseItemFood}";
        opt_party_use_item_other = $"{option.PartyUseItemOther}";
        opt_party_use_skill_attack = $"{option.PartyUseSkillAttack}";
        opt_party_use_skill_heal = $"{option.PartyUseSkillHeal}";
        opt_party_use_skill_support = $"{option.PartyUseSkillSupport}";
        opt_guest_use_skill_attack = $"{option.PartyUseSkillGuestAttack}";
        opt_guest_use_skill_heal = $"{option.PartyUseSkillGuestHeal}";
        opt_guest_use_skill_support = $"{option.PartyUseSkillGuestSupport}";
    }

    /// <summary>Returns the species and the name of one of the player's characters.</summary>
    static (int Species, string Name) Describe(int characterId, bool isInRun)
    {
        if (isInRun)
        {
            var member = GameData.Instance.GetCreatureAttrParameterInDungeon(characterId);
            return ((int)member.index, GameData.KorvoCharToString(member.name));
        }
        // Outside runs, read the character from the player's roster.
        var character = new PartyStatus();
        character.readStatusByUniqueIdOfBase(characterId);
        return ((int)character.GetCreatureIndex(), character.Name);
    }
}
