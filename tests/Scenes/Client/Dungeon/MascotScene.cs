using Quorlane.Client.Dungeon;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the mascot in all its moods during a run, each with a comment.</summary>
sealed class MascotScene : ClientScene
{
    static readonly int[] comments = [0, 1, 2, 3, 4, 5, 6, 8, 12, 15, 16, 17, 19, 20];

    public MascotScene()
    {
        Do("let it speak", () =>
        {
            Show("""<layout anchor="fill"><image anchor="fill" color="terrain-city"/><column name="Moods" anchor="fill" padding="20 20 20 0" spacing="8"/></layout>""");
            foreach (int comment in comments) Layouts.Create("dungeon/Mascot", Canvas.Find("Moods")!).Get<DungeonMascot>()!.Comment(comment);
        });
        Wait(0.4f);
        Look("all moods");
        Do("silence one", () => Canvas.Find("Moods")!.Children[0].Get<DungeonMascot>()!.OnChangeDispBazookaText());
        Wait(0.4f);
        Check("it says nothing", () => Canvas.Find("Moods")!.Children[0].Find("Balloon")!.Get<AlphaGroup>()!.Alpha == 0);
    }
}
