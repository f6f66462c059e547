using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>The hub's list of items, as other screens open it.</summary>
public sealed class ItemListTests : GameTest
{
    /// <summary>A screen that asks for an item.</summary>
    sealed class Asker : FrameBase
    {
        public static object? Answer { get; private set; }
        public override void OnStartFrame(FrameOption opt) => Answer = opt.BackResult;
    }

    static GameData Data => GameData.Instance;
    static int Hero => Data.GetPartyWarehouse()[0].GetUniqueId();
    static GroundItemListManager Screen => GroundMain.Instance!.CurrentFrame!.Get<GroundItemListManager>()!;
    static IEnumerable<SceneObject> Icons => Screen.List.Items.Select(place => place.Obj).OfType<SceneObject>();
    static int WornBy(int character) => (int)Data.GetItemEquipArray(character)[0].xid;

    public ItemListTests()
    {
        EnterHub();
        News.Read();
        Riches.Receive(150);
        var template = new SceneObject("Asker") { Active = false };
        template.Add<Asker>();
        ResourceCache.Instance.PreloadAsset("menu", template);
        Go("menu/Asker");
    }

    [Theory]
    [InlineData("equip_party")]
    [InlineData("equip")]
    public void Who_asks_for_equipment_gets_it(string mode)
    {
        string address = $"menu/GroundItemList?mode={mode}&target=0?uniqueid={Hero}";
        int before = WornBy(Hero);
        Go(address);
        var other = Icons.First(icon => icon.Name != $"ItemThumbnail:{before}");
        Screen.OnItemButtonClick(other);
        Screen.OnEquipDecide();
        Settle();
        var chosen = Assert.IsType<Item>(Asker.Answer);
        Assert.Equal(other.Name, $"ItemThumbnail:{chosen.XId}");
        // A party's screen puts it on itself.
        Assert.Equal(mode == "equip" ? (int)chosen.XId : before, WornBy(Hero));

        Go(address);
        Screen.RemoveRquipBtn();
        Settle();
        Assert.Equal(0u, Assert.IsType<Item>(Asker.Answer).XId);
        Assert.Equal(0, WornBy(Hero));
    }

    [Theory]
    [InlineData("?mode=nonsense")]
    [InlineData("?mode=equip_party&target=0&uniqueid=999999")]
    [InlineData("?mode=equip&target=7&uniqueid=1")]
    public void An_address_without_sense_shows_the_warehouse(string query)
    {
        Go("menu/GroundItemList" + query);
        Assert.True(Screen.commonTab_.Object.Active);
        Assert.NotEmpty(Icons);
    }

    static void Go(string address)
    {
        GroundMain.SetFrame(address);
        Settle();
    }

    static void Settle()
    {
        Frames(10);
        FramesUntil(() => GroundMain.Instance!.GetTransitionInfo() == null && !ScreenLocker.IsLocked);
    }
}
