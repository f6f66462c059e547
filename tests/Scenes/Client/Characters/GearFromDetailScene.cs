using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Somebody gets other things to wear, from the detail as a screen and over one.</summary>
sealed class GearFromDetailScene : GrowingScene
{
    static PartyStatus First => GameData.Instance.GetPartyWarehouse()[0];
    static GroundCharacterDetailBase Detail => Scenes.FindComponent<GroundCharacterDetailBase>()!;

    public GearFromDetailScene() : base(("gantetsu", 30))
    {
        Do("have things to wear", () => Riches.Receive(60));
        Do("look at somebody over the screen", () => GroundCharacterDetailBase.Open(First, new() { UniqueIds = GameData.Instance.GetPartyWarehouse().ConvertUniqueIdList() }));
        Until("it is open", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        TakeOff("over a screen", 1);
        Until("the detail is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Look("over a screen");
        Check("the armour is gone", () => First.GetItemXidArray()[1] == 0);
        Do("close it", () => Detail.OnButtonBack());
        Until("it has gone", () => !GroundCharacterDetailBase.IsOpen);
        Do("look at somebody", () => GroundMain.Instance!.OnOpenCharcterDetaiBase(First.GetUniqueId()));
        Arrive("CharcterDetailBase");
        Look("as a screen");
        TakeOff("from the screen", 0);
        Arrive("CharcterDetailBase");
        Look("without a weapon");
        Check("the weapon is gone", () => First.GetItemXidArray()[0] == 0);
    }

    void TakeOff(string where, int place)
    {
        Do($"choose a place {where}", () => Detail.OpenItemSelectWindow(place, First.GetUniqueId()));
        Arrive("GroundItemList");
        Look($"the list {where}");
        Do("take it off", () => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!.RemoveRquipBtn());
    }
}
