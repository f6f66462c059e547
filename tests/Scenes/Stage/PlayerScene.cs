using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>A test scene with a new player, whose data the client has already loaded.</summary>
abstract class PlayerScene : ClientScene
{
    private protected static GameCore.Player NewPlayer => EntryPoints.Core.Player;

    protected override void Open() => PlayingGame.Start(Equip);

    /// <summary>Shows a page with a grid for icons, five in a row. Returns the grid.</summary>
    protected SceneObject ShowGrid(string title)
    {
        Show($"""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="{title}"/></image>
              <image style="panel" anchor="fill" margin="16 112 16 24">
                <scroll name="List" anchor="fill" margin="12" content="Grid" hasviewport="yes" hasverticalscrollbar="yes">
                  <grid name="Grid" anchor="top wide" fit="height" padding="10 18 0 44" cell="122 122" spacing="9 48"/>
                </scroll>
              </image>
            </layout>
            """);
        return Canvas.Find("Grid")!;
    }

    /// <summary>Gives the player things that a new player does not have. Scenes override this method if they need such things.</summary>
    private protected virtual void Equip() { }
}
