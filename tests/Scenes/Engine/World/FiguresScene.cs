/*
 * Puts four animated figures into the FigurePicture cards of a layout and checks that each card
 * keeps its figure apart from the others. Put creates a figure, starts its clip and hands it to
 * the card; a second call for the same card replaces the figure. Switching the canvas off must
 * also remove the stages.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows figures on cards. Each card has its own stage and camera.</summary>
sealed class FiguresScene : TestScene
{
    protected override void Open()
    {
        Layouts.Create("ground/Figures", Canvas);
        Put("Large", "akari", "bd_victory");
        Put("Small1", "nagi", "bd_wait00");
        Put("Small2", "margo", "bd_walk");
        Put("Small3", "igni", "bd_attack");
    }

    public FiguresScene()
    {
        Wait(0.8f);
        Look("live pictures");
        // Stages lie at different X positions, so four distinct values mean that no two cards
        // share one.
        Check("each picture has its figure on a stage of its own", () => Pictures.Select(p => p.Figure!.Root.Position.X).Distinct().Count() == 4);
        Do("another one", () =>
        {
            Put("Large", "gantetsu", "bd_victory");
            Canvas.Find("Name")!.Get<Label>()!.Text = "ガンテツ";
        });
        Wait(0.8f);
        Do("switch all off", () => Canvas.Active = false);
        Check("the stages are gone", () => Scenes.FindObject("Stage") == null);
    }

    IEnumerable<FigurePicture> Pictures => Canvas.GetBelow<FigurePicture>();

    void Put(string picture, string person, string clip)
    {
        // Figure loads only the clips named here and bd_wait00, and starts the latter, so the
        // wanted clip must be passed in before Play.
        var player = Stage.Figure(person, Vector3.Zero, 0, [clip]);
        player.Play(clip);
        player.Find(clip)!.Wrap = ClipWrap.Loop;
        Canvas.Find(picture)!.Get<FigurePicture>()!.Figure = player.Object;
    }
}
