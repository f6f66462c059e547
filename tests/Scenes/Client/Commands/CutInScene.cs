using Quorlane.Client.Graphics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the picture of a character that slides in when the character uses a skill.</summary>
sealed class CutInScene : TestScene
{
    protected override void Open() => Show("minato", "ミナト", "みちびきの灯");

    static void Show(string who, string name, string skill) => CutIn.Create(Bundles.Find<Sprite>($"st_{who}/st_{who}")!, name, skill);

    public CutInScene()
    {
        Wait(0.5f);
        Look("a skill");
        Until("it is over", () => Scenes.FindObject("CutIn")!.Get<CutIn>()!.IsPlayEnd);
        Do("show a long name", () => Show("haruka", "ハルカ", "はてしなき回廊の守り歌"));
        Wait(0.5f);
        Look("a long name");
    }
}
