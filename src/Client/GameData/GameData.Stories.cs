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
        uint text = (uint)Send(MsgV8.ConvertIndexZbByLabel32, callSite: 2323, label);
        return new XString.ID((byte)TableOf(scene), text).GetString();
    }

    /// <summary>Returns the number of the text table that contains the titles of a scene. Events, episodes and the main story have separate tables.</summary>
    static int TableOf(string scene)
    {
        if (scene.StartsWith("event", StringComparison.Ordinal)) return MessageChannel.DramaScriptEvent;
        bool isEpisode = scene is ['c', >= '0' and <= '9', ..];
        return isEpisode ? MessageChannel.DramaScriptEpisode : MessageChannel.DramaScript;
    }
}
