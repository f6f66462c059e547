namespace Quorlane.GameCore.Data;

static class SoundName
{
    /// <summary>What the sound is called where it is played.</summary>
    public static string Of(MESSAGE_MD_DATABASE_ASCII_SOUND sound) => $"{sound}"["_ASCII_SND_SYMBOL_".Length..];
}
