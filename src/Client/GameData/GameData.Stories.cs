using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What stories are called.
public sealed partial class GameData
{
    /// <summary>Stands for a text that a story does not have.</summary>
    public const string NoStoryText = "???";

    /// <param name="part">The "TITLE" of a scene, its "SUBTITLE", or the "TIME" when it plays.</param>
    public string GetStoryText(string scene, string part)
    {
        var label = new KorvoConvertIndexParameter();
        KorvoV8.SetStringToKorvoCharArray($"{scene}_{part}", label.name);
        int table = scene.StartsWith("event", StringComparison.Ordinal) ? MessageChannel.DramaScriptEvent
            : scene is ['c', >= '0' and <= '9', ..] ? MessageChannel.DramaScriptEpisode : MessageChannel.DramaScript;
        return new XString.ID((byte)table, (uint)Send(MsgV8.ConvertIndexZbByLabel32, 2323, label)).GetString();
    }
}
