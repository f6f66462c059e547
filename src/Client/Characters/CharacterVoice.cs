using Quorlane.Client.Sound;

namespace Quorlane.Client.Characters;

/// <summary>Plays the voices of characters.</summary>
public static class CharacterVoice
{
    /// <summary>Plays one of the character's sounds. Does nothing if the character has no voice.</summary>
    /// <param name="chooseSound">Returns the id of the sound to play.</param>
    public static void Say(dg.creature.Index creature, Func<dg.voice.set.DataInfo, uint> chooseSound)
    {
        var data = GameData.Instance;
        if (data.GetVoiceSetDataInfo((dg.voice.set.Index)data.ReadCreatureDataInfo(creature).VoiceSet) is not { } voices) return;
        var sound = data.GetSoundDataInfo((dg.sound.Index)chooseSound(voices));
        if (sound == null || sound.SymbolId == 0) return;
        SoundSystem.Instance.GroundPlayVoice(Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId)));
    }
}
