/*
 * Changes a character's equipment with the details opened in three ways: over the home screen,
 * over the party screen, and as a frame of their own. In each case the item list is opened for one
 * place, an item is taken off or put on, and the steps wait for the details to return before they
 * check what is worn. TakeOff holds the shared part of the two removals, and Worn reads the
 * result.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Changes a character's equipment from its details, both over other screens and as a screen of the hub.</summary>
sealed class GearFromDetailScene : GrowingScene
{
    static PartyStatus First => GameData.Instance.GetPartyWarehouse()[0];
    static GroundCharacterDetailBase Detail => Scenes.FindComponent<GroundCharacterDetailBase>()!;

    /// <summary>
    /// Reads the status anew by unique id at each call, so the answer does not come from an object
    /// filled before the change. The checks use place 0 for the weapon and 1 for the armour, and 0
    /// as the result for an empty place.
    /// </summary>
    static int Worn(int place)
    {
        var now = new PartyStatus();
        now.readStatusByUniqueIdOfBase(First.GetUniqueId());
        return now.GetItemXidArray()[place];
    }

    public GearFromDetailScene() : base(("gantetsu", 30))
    {
        Do("have things to wear", () => Riches.GiveItems(60));
        Do("look at somebody over the screen", () => GroundCharacterDetailBase.Open(First, new() { UniqueIds = GameData.Instance.GetPartyWarehouse().ConvertUniqueIdList() }));
        Until("it is open", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        TakeOff("over a screen", 1);
        // The list was a frame of its own, so the home frame has to be current again as well as
        // the details open.
        Until("the detail is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "SchoolTop" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Look("over a screen");
        Check("the armour is gone", () => Worn(1) == 0);
        Do("close it", () => Detail.OnButtonBack());
        Until("it has gone", () => !GroundCharacterDetailBase.IsOpen);
        Do("form parties", () => GroundMain.SetFrame("menu/CharcterPartyEdit"));
        Arrive("CharcterPartyEdit");
        Do("look at a member", () => GroundCharacterDetailBase.Open(First));
        Until("it is open there", () => GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Do("choose its armour", () => Detail.OpenItemSelectWindow(1, First.GetUniqueId()));
        Arrive("GroundItemList");
        // Hands the chosen item back as the list's result. It is the first one owned that this
        // member can wear in place 1; First throws if there is none, which is why items are given
        // out at the start.
        Do("put something on", () =>
            GroundMain.Back(GameData.Instance.GetItemWarehouse().First(item => GameData.Instance.GetItemEquipEnableList(First.GetUniqueId(), 1).Contains(item.XId))));
        Until("the member is there again", () => GroundMain.Instance?.CurrentFrame?.Name == "CharcterPartyEdit" && GroundCharacterDetailBase.IsOpen);
        Wait(0.7f);
        Look("over parties");
        Check("it wears armour again", () => Worn(1) > 0);
        Do("close the detail", () => Detail.OnButtonBack());
        Until("parties are there", () => !GroundCharacterDetailBase.IsOpen);
        // Here the details are a frame, so Arrive is used to wait for them where the earlier cases
        // ask IsOpen.
        Do("look at somebody", () => GroundMain.Instance!.OnOpenCharcterDetaiBase(First.GetUniqueId()));
        Arrive("CharcterDetailBase");
        Look("as a screen");
        TakeOff("from the screen", 0);
        Arrive("CharcterDetailBase");
        Look("without a weapon");
        Check("the weapon is gone", () => Worn(0) == 0);
    }

    /// <summary>
    /// Ends right after the removal without waiting for the details. Where they return differs by
    /// how they were opened, so the caller waits for that itself.
    /// </summary>
    void TakeOff(string where, int place)
    {
        Do($"choose a place {where}", () => Detail.OpenItemSelectWindow(place, First.GetUniqueId()));
        Arrive("GroundItemList");
        Look($"the list {where}");
        Do("take it off", () => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!.RemoveRquipBtn());
    }
}
