using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    public dg.skill.DataInfo GetSkillDataInfo(dg.skill.Index skillIndex) => Read<dg.skill.DataInfo>(MsgV8.ReadSkillDataInfo, callSite: 158, (int)skillIndex);
    public string GetSkillName(dg.skill.Index index) => new XString.ID((MESSAGE_MD_DATABASE_SKILL_NAME)GetSkillDataInfo(index).MessageId).GetString();
    public string GetSkillExplanationText(dg.skill.Index skillIndex) =>
        KorvoCharToString(Read<KorvoExplanationString>(MsgV8.ReadSkillExplanationString, callSite: 122831, (int)skillIndex).str);

    /// <summary>Returns the resonance skill of a kind of character. If there is none, returns the given index unchanged.</summary>
    public dg.skill.Index GetResonanceSkillIndexOne(dg.creature.Index creatureIndex)
    {
        // Pass the index of the character in an array. The game core overwrites it with the index of the skill.
        uint[] words = [(uint)creatureIndex];
        Send(MsgV8.ReadResonanceSkillIndexList, callSite: 18299018, words);
        return (dg.skill.Index)words[0];
    }

    public dg.skill.icon.main.DataInfo GetSkillIconMainDataInfo(dg.skill.icon.main.Index index) =>
        Read<dg.skill.icon.main.DataInfo>(MsgV8.ReadSkillIconMainDataInfo, callSite: 222821, (int)index);
    public dg.skill.icon.main.DataInfo ReadSkillIconMainDataInfo(dg.skill.icon.main.Index index) =>
        ReadOrFail<dg.skill.icon.main.DataInfo>(MsgV8.ReadSkillIconMainDataInfo, callSite: 3191, (int)index);

    /// <summary>Returns the small mark on a skill's icon. If there is no such mark, the row's index is 0.</summary>
    public dg.skill.icon.sub.DataInfo GetSkillIconSubDataInfo(dg.skill.icon.sub.Index index) =>
        Read<dg.skill.icon.sub.DataInfo>(MsgV8.ReadSkillIconSubDataInfo, callSite: 3190, (int)index);

    public dg.xclass.ability.category.DataInfo GetClassAbilityCategory(dg.xclass.ability.category.Index categoryIndex) =>
        Read<dg.xclass.ability.category.DataInfo>(MsgV8.ReadClassAbilityCategoryDataInfo, callSite: 1421921, (int)categoryIndex);
    public dg.xclass.ability.category.Index GetAbilityCategoryIndex(dg.skill.Index skillIndex) =>
        (dg.xclass.ability.category.Index)GetSkillDataInfo(skillIndex).ClassAbilityCategory;
    public string GetClassAbilityCategorThumbnailMainName(dg.xclass.ability.category.Index index) =>
        ReadSkillIconMainDataInfo((dg.skill.icon.main.Index)GetClassAbilityCategory(index).ThumbnailMain).LabelSymbol.Text;
    public string GetClassAbilityCategorThumbnailSubName(dg.xclass.ability.category.Index index) =>
        GetClassAbilityCategory(index).ThumbnailSub is > 0 and var sign ? GetSkillIconSubDataInfo((dg.skill.icon.sub.Index)sign).LabelSymbol.Text : "";

    public dg.status.DataInfo GetReadStatusDataInfo(dg.status.Index index) =>
        Read<dg.status.DataInfo>(MsgV8.ReadStatusDataInfo, callSite: 23423457, (int)index);
    public string GetStatusCategorThumbnailMainName(dg.status.Index index) => ConvertKorvoString(GetReadStatusDataInfo(index).ThumbnailId);

    /// <summary>Returns the sounds that a character makes on each occasion; null for NONE.</summary>
    public dg.voice.set.DataInfo? GetVoiceSetDataInfo(dg.voice.set.Index voiceIndex) =>
        voiceIndex == dg.voice.set.Index.NONE ? null : Read<dg.voice.set.DataInfo>(MsgV8.ReadVoiceSetDataInfo, callSite: 82911, (int)voiceIndex);
    public dg.sound.DataInfo? GetSoundDataInfo(dg.sound.Index soundIndex) =>
        soundIndex == dg.sound.Index.NONE ? null : Read<dg.sound.DataInfo>(MsgV8.ReadSoundDataInfo, callSite: 82911, (int)soundIndex);

    /// <summary>Returns the name of the picture of a character that is shown when the character awakens.</summary>
    public string GetCharacterCutInThumbnailName(dg.creature.Index creatureIndex) =>
        GetCharacterCutInThumbnailName(ReadCreatureDataInfo(creatureIndex).ThumbnailId);
    public string GetCharacterCutInThumbnailName(uint thumbnailId) => "Drama_Chara_KomaB_" + ConvertKorvoString(thumbnailId);
}
