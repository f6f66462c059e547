using Quorlane.Client.Sound;

namespace Quorlane.Client.Characters;

/// <summary>Plays the voices of characters.</summary>
public static class CharacterVoice
{
    /// <summary>Plays one of the character's sounds. Does nothing if the character has no voice.</summary>
    /// <param name="choose">Returns the number of the sound to play, from all sounds of the character.</param>
    public static void Say(dg.creature.Index who, Func<dg.voice.set.DataInfo, uint> choose)
    {
        var data = GameData.Instance;
        if (data.GetVoiceSetDataInfo((dg.voice.set.Index)data.ReadCreatureDataInfo(who).VoiceSet) is not { } voices) return;
        if (data.GetSoundDataInfo((dg.sound.Index)choose(voices)) is not { SymbolId: not 0 } sound) return;
        SoundSystem.Instance.GroundPlayVoice(Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId)));
    }
}
