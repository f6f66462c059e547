/*
 * Feeds one header with each header type, then with chosen items, a long caption and less stamina.
 * Open creates the header over a backdrop, and the steps change that same object, so each starts
 * from what the one before left. The player's data is saved first, and the header is asked for
 * nothing until that data is ready.
 */
using Quorlane.Client;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using static Quorlane.Client.Hub.GroundMainHeader;

namespace Quorlane.TestScenes;

/// <summary>Shows the header of the hub with the contents for each kind of screen.</summary>
sealed class HubHeaderScene : ClientScene
{
    GroundMainHeader header = null!;

    public HubHeaderScene()
    {
        Do("save", () => UiaData.Instance.SaveGameDataJSONtoServer());
        Until("the server knows the player", () => UiaData.Instance.IsGameDataReady);
        foreach (var type in Enum.GetValues<HeaderType>())
        {
            Do($"{type}", () => Ask(new() { HeaderType = type, InfoButtonEntry = type == HeaderType.Full ? "LIST_DUNGEON" : null }));
            Look($"{type}");
        }
        Do("own values", () => Ask(new() { HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey, HeaderItem.FriendPoint], OtherButton = false }));
        Do("a long caption", () => header.SetCaption("とても長い名前のついた画面です", "なにをする画面なのかを、ここで少しだけ言います"));
        // Changes the player's data without calling the header, so the new value has to reach it
        // by itself during the wait.
        Do("tired", () => GameData.Instance.ReduceStamina(7));
        Wait(0.2f);
    }

    void Ask(FrameOption option)
    {
        header.SetType(option);
        header.SetCaption(option.HeaderType == HeaderType.Full ? "学園" : "装備の強化", option.HeaderType == HeaderType.Money ? "強くする装備を選びましょう" : "");
    }

    protected override void Open()
    {
        base.Open();
        Layouts.Create("ground/Backdrop", Canvas);
        header = Layouts.Create("hub/Header", Canvas)!.Get<GroundMainHeader>()!;
    }
}
