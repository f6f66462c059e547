namespace Quorlane.GameCore.Texts;

/// <summary>Returns the texts that the core itself shows to players. They come from content/texts.</summary>
static class Words
{
    static readonly TextFormatter formatter = new();

    public static string Of(MESSAGE_MD_DUNGEON id, params ReadOnlySpan<KorvoXStringTag> tags) =>
        formatter.Format(TextTables.Shared.Text(KorvoConst.MessageChannel.Dungeon, (uint)id), tags);
}
