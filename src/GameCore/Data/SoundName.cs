namespace Quorlane.GameCore.Data;

static class SoundName
{
    const string Prefix = "_ASCII_SND_SYMBOL_";

    /// <summary>Returns the name by which the client plays the sound.</summary>
    public static string Of(MESSAGE_MD_DATABASE_ASCII_SOUND sound) => $"{sound}"[Prefix.Length..];
}
