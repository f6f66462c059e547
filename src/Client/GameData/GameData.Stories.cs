using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The titles of story scenes.
public sealed partial class GameData
{
    /// <summary>The placeholder for a text that a story scene does not have.</summary>
    public const string NoStoryText = "???";

    /// <summary>Returns a text about a story scene.</summary>
    /// <param name="part">Which text to return: "TITLE", "SUBTITLE", or "TIME" for the time at which the scene plays.</param>
    public string GetStoryText(string scene, string part)
    {
        var label = new KorvoConvertIndexParameter();
        KorvoV8.SetStringToKorvoCharArray($"{scene}_{part}", label.name);
        int table = scene.StartsWith("event", StringComparison.Ordinal) ? MessageChannel.DramaScriptEvent
            : scene is ['c', >= '0' and <= '9', ..] ? MessageChannel.DramaScriptEpisode : MessageChannel.DramaScript;
        return new XString.ID((byte)table, (uint)Send(MsgV8.ConvertIndexZbByLabel32, 2323, label)).GetString();
    }
}
