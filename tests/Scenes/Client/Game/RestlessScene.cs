using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>
/// Taps and swipes at random with one or two fingers, and presses the back key in between. Opens each screen in turn, but the taps may lead anywhere.
/// </summary>
sealed class RestlessScene : GameScene
{
    const int Seed = 1, Moves = 60, LongestMove = 12;
    const float BackShare = 0.2f, SecondFingerShare = 0.3f, TapShare = 0.5f;

    static readonly string[] screens =
    [
        "menu/SchoolTop", "menu/CharcterPartyEdit", "menu/CharcterPartyEdit?bg=false", "menu/School/SchoolLeftWindow", "menu/GroundItemList", "menu/GroundItemList?mode=bag",
        "menu/CharcterSelectBaseBorad", "menu/SozaiWindowList", "menu/ClassSkillTreeTop", "menu/MapMain", "menu/MapEventArea", "menu/MissionSelectSystem",
    ];

    readonly Random random = new(Seed);

    public RestlessScene()
    {
        Do("read all news", News.Read);
        foreach (string screen in screens)
        {
            Do(screen, () => GroundMain.SetFrame(screen, new() { ClearHistory = true }));
            Until("it is there", () => !ScreenLocker.IsLocked);
            AddRandomMoves();
        }
        Do("enter a dungeon", FirstDungeon.Enter);
        Until("the run begins", () => GameData.Current?.dungeon != null && !ScreenLocker.IsLocked);
        AddRandomMoves();
    }

    void AddRandomMoves()
    {
        Do("touch everything", async () =>
        {
            for (int i = 0; i < Moves; i++) await MoveFingersAtRandom();
        });
        Until("the game answers", () => Pointers.Enabled);
    }

    async Routine MoveFingersAtRandom()
    {
        int fingers = random.NextSingle() < SecondFingerShare ? 2 : 1, frames = random.Next(1, LongestMove);
        int back = random.NextSingle() < BackShare ? random.Next(frames) : -1;
        var from = RandomPlace();
        var way = random.NextSingle() < TapShare ? Vector2.Zero : RandomPlace() - from;
        for (int frame = 0; frame < frames; frame++)
        {
            for (int finger = 0; finger < fingers; finger++) Player.Press(from + way * frame / LongestMove + new Vector2(0, 80 * finger), finger);
            if (frame == back) await Player.PressBack();
            await Engine.Wait.NextFrame;
        }
        // Lift the fingers one after the other, in different frames.
        for (int finger = 0; finger < fingers; finger++)
        {
            Player.Lift(finger);
            await Engine.Wait.NextFrame;
        }
    }

    Vector2 RandomPlace() => new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * Screen.CanvasSize;
}
