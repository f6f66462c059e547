using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.TestScenes;

/// <summary>A scene with a new player, whose things the client has at hand.</summary>
abstract class PlayerScene : ClientScene
{
    private protected static GameCore.Player NewPlayer => EntryPoints.Core.Player;

    protected override void Open()
    {
        EntryPoints.Core = new();
        base.Open();
        UiaData.CreateInstance(true);
        GraphicsSystem.DeleteInstance();
        GraphicsSystem.CreateInstance();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, new KorvoFootPrint(20), 1);
        Equip();
        GameData.Instance.Initialize();
        GameData.Instance.UpdatePartyWarehouse(true);
        GameData.Instance.RefreshWarehouse();
    }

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
