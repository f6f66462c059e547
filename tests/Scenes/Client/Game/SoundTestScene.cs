using Quorlane.Client.Sound;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Opens the page that plays all sounds one after another through the game's own sound system. Checks the first two.</summary>
sealed class SoundTestScene : ClientScene, SoundSystem.ILog
{
    readonly HashSet<string> played = [];

    public SoundTestScene()
    {
        Until("all banks are there", () => SoundAulo.Instance.Mode == SoundAulo.StartMode.Game);
        Do("listen", () =>
        {
            SoundSystem.Instance.SetLogInterface(this);
            Layouts.Create("ground/SoundTest", Canvas);
        });
        Until("the first one plays", () => played.Count > 0);
        Look("the first");
        Wait(5);
        Check("it has its time", () => played.Count == 1);
        Wait(5.1f);
        Check("the next one plays", () => played.Count == 2);
    }

    void SoundSystem.ILog.AddLog(string log) => played.Add(log);
}
