using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

/// <summary>Plays story scenes as a log that scrolls: each window slides up when the player has read it. What it can do lies beside those who do it: in Log, Entries and Stage.</summary>
[Pending]
public sealed partial class DramaLogManager : SingletonComponent<DramaLogManager>
{
    public enum ScriptType { MAIN, EVENT, EPISODE }

    /// <summary>Its words are those of the scene that plays.</summary>
    internal ScriptType scriptType { get; set; }
    internal string entrySymbol_ { get; set; } = "";
    /// <summary>Somebody wants to see it again.</summary>
    internal bool episodeMode { get; set; }
    /// <summary>The player skips it, or has read the last window.</summary>
    internal bool dramaFinishing { get; set; }

    /// <summary>A story is on.</summary>
    [Pending] public bool IsDramaStarted { get; set; }
    /// <summary>The player drags the log.</summary>
    [Pending] public bool IsDragged => false;
    /// <summary>The player may go on.</summary>
    public bool IsReady => forwardSeq == UpdateForwardSeq.Idle;

    /// <summary>The window, narration, picture or film that the player looks at.</summary>
    public SceneObject? mainObject { get; set; }

    [Pending] public Routine StartDrama(string entrySymbol, bool episode) => ToCome.Nothing();
    [Pending] public Routine StopDrama(string entrySymbol) => ToCome.Nothing();

    /// <summary>Words of the scene, by the numbers that its script has for them.</summary>
    public string GetScriptText(int textid) => new XString.ID(TextTable, (uint)textid).GetString();
    [Pending] public string GetVoiceNameText(int voiceId) => "";
    /// <summary>Shows the buttons to go on by itself, to skip and for settings.</summary>
    [Pending] public void OpeButtonVisible(bool visible) { }

    byte TextTable => scriptType switch
    {
        ScriptType.EVENT => KorvoConst.MessageChannel.DramaScriptEvent,
        ScriptType.EPISODE => KorvoConst.MessageChannel.DramaScriptEpisode,
        _ => KorvoConst.MessageChannel.DramaScript,
    };
}
