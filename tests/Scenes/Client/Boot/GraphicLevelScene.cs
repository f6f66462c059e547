/*
 * Opens the quality dialog by itself and taps two levels in a row, to see that the second cannot
 * replace the first. Open clears the stored values beforehand, so the level found at the end comes
 * from this run.
 */
using Quorlane.Client.Boot;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Asks the player for the picture quality. Only the first answer counts.</summary>
sealed class GraphicLevelScene : TestScene
{
    Promise chosen = new();

    public GraphicLevelScene()
    {
        Do("ask", () => chosen = Canvas.Find("Dialog")!.Get<BootstrapGraphicLevelSelectDialog>()!.Open());
        Wait(1);
        Look("asked");
        // Level2 is stored as 3, so the last check would notice if the tap on Level0 had counted.
        Tap("Level2");
        Tap("Level0");
        Check("it still closes", () => !chosen.IsResolved);
        Wait(0.5f);
        Check("the first answer counts", () => chosen.IsResolved && KeyValueStore.Shared.GetInt("InitialGraphicLevel") == 3 && !BootstrapGraphicLevelSelectDialog.IsDue);
    }

    protected override void Open()
    {
        KeyValueStore.Shared.Clear();
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/><use layout="main/BootstrapGraphicLevel" name="Dialog"/></layout>""");
    }
}
