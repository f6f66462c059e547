using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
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

    /// <summary>Gives the player more than everybody begins with.</summary>
    private protected virtual void Equip() { }
}
