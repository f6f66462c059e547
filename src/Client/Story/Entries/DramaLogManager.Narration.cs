using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

// What is told, and what is shown large.
public sealed partial class DramaLogManager
{
    public enum NarrationFont { MAIN, DIVU, SABAKI, MAX }

    internal float narrationTime0 { get; private set; }
    internal float narrationTime1 { get; private set; }
    internal Color lineColor { get; private set; }
    internal BgSprite? bg2Sprite { get; set; }
    internal bool bg2Stay { get; set; }
    internal Shake? narrationBgShake { get; set; }
    internal string? illustBgSymbol { get; set; }
    internal string? illustBgSymbolFirst { get; set; }
    internal bool illustFadeBusy { get; set; }

    public void SetTalkNarrationTime(float timeSec0, float timeSec1) => (narrationTime0, narrationTime1) = (timeSec0, timeSec1);
    public void SetTalkNarrationLine(Color color) => lineColor = color;

    [Pending] public NarrationBase? CreateNarration() => default;
    [Pending] public void SetNarrationFont(int font) { }
    [Pending] public void SetTalkNarrationBg(string symbol, bool stay) { }
    [Pending] public void SetTalkNarrationBgClear() { }
    [Pending] public void StartNarrationTextShake(float fSize, float fSec) { }
    [Pending] public void StopNarrationTextShake() { }
    [Pending] public void StartNarrationBgShake(float fSize, float fSec) { }
    [Pending] public void StopNarrationBgShake() { }
    [Pending] public IllustBase? CreateIllust(int flag) => default;
    [Pending] public void CloseIllust(float fotime) { }
    [Pending] public Routine SetFixedIllust(string bgSymbol, int option) => ToCome.Nothing();
    [Pending] public Routine CloseFixedIllust(float fotime) => ToCome.Nothing();
    [Pending] public MovieBase? CreateMovie() => default;
    [Pending] public Routine PlayMovie(string filename, float foutTime, float finTime) => ToCome.Nothing();
}
