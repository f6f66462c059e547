using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows all things that figures can hold.</summary>
sealed class WeaponsScene : TestScene
{
    const int InRow = 5;

    protected override void Open()
    {
        Stage.Light(new(0, 3.6f, -9f), down: 8, fieldOfView: 44);
        foreach (var (at, weapon) in Bundles.Load("equip").Contents.Index())
        {
            var shown = Bundles.Find<SceneObject>($"equip/{weapon.Name}")!.Copy();
            shown.Position = new((at % InRow - (InRow - 1) / 2f) * 0.75f, 4.6f - at / InRow * 0.9f, 0);
            shown.Angles = new(0, 215, 0);
        }
    }

    public WeaponsScene() => Look("all");
}
