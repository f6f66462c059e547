using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>All banners of the hub.</summary>
sealed class BannersScene : ClientScene
{
    protected override void Open()
    {
        base.Open();
        var grid = Show("""
            <layout anchor="fill"><grid name="Grid" anchor="fill" margin="12 16" cell="344 150" spacing="8 8" columns="2"/></layout>
            """).Find("Grid")!;
        foreach (var (name, kind) in Bundles.Load("banner").Contents.Where(c => c.Kind == typeof(Sprite) && !c.Name.StartsWith("Area_")))
            new SceneObject(name, grid).Add<Image>().Sprite = Bundles.Find<Sprite>("banner/" + name);
    }

    public BannersScene() => Wait(0.1f);
}
