using Quorlane.Client.Sound;

namespace Quorlane.Client.Characters;

/// <summary>What characters say in their own words.</summary>
public static class CharacterVoice
{
    /// <param name="choose">Which of its sounds; whoever has no voice is silent.</param>
    public static void Say(dg.creature.Index who, Func<dg.voice.set.DataInfo, uint> choose)
    {
        var data = GameData.Instance;
        if (data.GetVoiceSetDataInfo((dg.voice.set.Index)data.ReadCreatureDataInfo(who).VoiceSet) is not { } voices) return;
        if (data.GetSoundDataInfo((dg.sound.Index)choose(voices)) is not { SymbolId: not 0 } sound) return;
        SoundSystem.Instance.GroundPlayVoice(Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId)));
    }
}
