/*
 * Fills the dungeon scene with a crowd once, and then measures its frames with and without
 * drawing. Both measurements start by reading the same lazy value, so whichever runs first builds
 * the crowd and the other reuses it.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using Quorlane.Records;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures the screen of a dungeon run with forty figures in view.</summary>
static class RunMeasures
{
    const int Figures = 40, InRow = 8, FirstNumber = 60000;

    /// <summary>
    /// The value itself means nothing; reading it triggers the setup. If the setup throws, Lazy
    /// keeps the exception and both measurements fail with it.
    /// </summary>
    static readonly Lazy<bool> crowd = new(() =>
    {
        ScenePlayer.Play((TestScene)Activator.CreateInstance(ScenePlayer.Find("Run")!)!);
        var middle = Client.lunet.SceneObjectManager.Instance.GetCharacterModelList()[0].TransformObject.Position;
        for (int i = 0; i < Figures; i++)
        {
            var figure = CharacterModel.CreateFromNative(FirstNumber + i, 0, Crc32.Of("slime"), NormalModel.MarkerType.CIRCLE, CharacterModel.BuildMode.DUNGEON);
            // Integer division makes a grid of five rows around the first character: x runs from
            // -4 to +3 and z from -2 to +2. Figure 13 stands at +1, -1.
            float x = middle.X + i % InRow - InRow / 2;
            float z = middle.Z + i / InRow - 2;
            figure.SetPosition(x, 0, z);
            figure.SetSpotDependent(NormalModel.SpotDependentType.NONE);
        }
        // Half a second of game time passes before anything is measured.
        for (int i = 0; i < 30; i++) Window.ShowFrame(1 / 60f);
        return true;
    });

    public static (Action, Action) Drawn()
    {
        _ = crowd.Value;
        // PlainMeshes copies the scene as it is now, so the crowd must already stand there.
        return (() => Window.ShowFrame(1 / 60f), WorldMeasures.PlainMeshes(over: DrawInterface));
    }

    public static void DrawInterface()
    {
        // Cameras are skipped because the caller has drawn the world already, and so are canvases
        // that paint into a target of their own. The copy allows the list to change during
        // painting.
        foreach (var painted in Painter.All.ToArray())
            if (painted is Canvas { Target: null }) painted.Paint();
    }

    /// <summary>Lets a frame of the run pass without drawing it.</summary>
    public static (Action, Action) Undrawn()
    {
        _ = crowd.Value;
        return (() =>
        {
            GameLoop.Update(1 / 60f);
            GameLoop.RemoveDestroyedObjects();
        }, () => { });
    }
}
