using System.Numerics;
using Quorlane.Client.Script.Api;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

// How windows come and go, and what stands above them.
public sealed partial class DramaLogManager
{
    internal bool motionAppear { get; set; }
    internal bool wipeBusy { get; set; }
    internal bool talkBaseFadeoutBusy { get; set; }
    internal Shake? windowShake { get; set; }
    internal string titleName { get; set; } = "";
    internal string subtitleName { get; set; } = "";
    internal string subTimeName { get; set; } = "";
    /// <summary>Windows and pictures of the scene, and those that the player has passed.</summary>
    internal int sectionCount { get; set; } = 1;
    internal int progress { get; set; }

    public bool IsTalkBaseFadeBusy => talkBaseFadeoutBusy;

    [Pending] public void AppearWindow(Vector2 target, float fSec, WindowAppearType windowAppearType) { }
    [Pending] public void AppearText() { }
    [Pending] public void StartWindowShake(float fSize, float fSec) { }
    [Pending] public void StopWindowShake() { }
    [Pending] public Routine WipeMessage(float param) => ToCome.Nothing();
    [Pending] public void SetDramaTitle(string str) { }
    [Pending] public void SetDramaSubTitle(string str) { }
    [Pending] public void SetDramaSubTime(string str) { }
    [Pending] public void SetSectionCount(int count) { }
}
