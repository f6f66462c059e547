using Quorlane.Engine;
using Quorlane.GameCore;

namespace Quorlane.TestScenes;

/// <summary>A scene with a new player, whose things the client has at hand.</summary>
abstract class PlayerScene : ClientScene
{
    private protected static GameCore.Player NewPlayer => EntryPoints.Core.Player;

    protected override void Open() => PlayingGame.Start(Equip);

    /// <summary>A page with room for icons, five in a row.</summary>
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

    /// <summary>Gives the player more than everybody begins with.</summary>
    private protected virtual void Equip() { }
}
