using Quorlane.Client.Items;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>What the party has carried out of the dungeon, and what it has lost there.</summary>
public sealed partial class ResultBag : Component, ScrollListBehaviour.IScrollListOwner
{
    const float PopTime = 0.2f, PopBeat = 0.05f;
    const byte NoRoom = 2;

    /// <summary>As many as are in sight at first.</summary>
    const int Popping = 15;

    /// <param name="IsLost">It stayed behind, or there was no room for it at home.</param>
    sealed record Thing(Item Item, bool IsLost, bool IsSentHome);

    bool isOpening, showsNames;

    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;
    public Label Count { get; set; } = null!;

    /// <summary>The player has more money now.</summary>
    [NotAuthored] public Action? Sold { get; set; }

    /// <summary>There was no room at home for some things.</summary>
    public bool IsHomeFull { get; private set; }

    public void Prepare(KorvoDungeonResultViewParameter run)
    {
        GameData.Instance.RefreshWarehouse();
        var things = Enumerable.Range(0, KorvoDungeonResultViewParameter.CARRY).Where(place => run.carryItemIndex[place] > 0).Select(place => ThingAt(run, place)).ToArray();
        IsHomeFull = run.carryItemLostMode.Contains(NoRoom);
        Count.Text = $"{things.Count(thing => !thing.IsLost)}";
        isOpening = true;
        List.SetItems(things);
    }

    /// <summary>One thing after the other jumps out.</summary>
    public async Routine Unpack(ResultPace pace)
    {
        await pace.Beat(Math.Min(List.Items.Count, Popping) * PopBeat + PopTime);
        isOpening = false;
        foreach (var item in List.Items) item.Obj?.FinishTweens();
    }

    public void OnClickShowNameButton()
    {
        showsNames = !showsNames;
        List.RedrawAll();
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem place)
    {
        var (icon, thing) = (Pool.Create(null, false), (Thing)place.Data!);
        icon.Name = $"ItemThumbnail:{thing.Item.XId}";
        var thumbnail = icon.Get<ItemThumbnail>()!;
        (thumbnail.ShowLevel, thumbnail.ShowOnName, thumbnail.ShowNoCarry, thumbnail.ShowSouko) = (false, showsNames, thing.IsLost, thing.IsSentHome);
        thumbnail.Active = thumbnail.Selected = sellItems.Contains(thing.Item);
        (thumbnail.Disable, thumbnail.ShowDetailOnClick) = (IsSelling && !CanGo(thing), !IsSelling);
        thumbnail.OnClick = new();
        thumbnail.OnClick.Add(() => Toggle(thing.Item));
        thumbnail.Item = thing.Item;
        if (isOpening) icon.ScaleTo(1, PopTime, Ease.OutBack).From(0).After(place.Index * PopBeat).AtStart(() =>
        {
            if (isOpening) SoundSystem.Instance.PlaySe("SE_SYS_RESULT_ITEM_GET");
        });
        return icon;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem place)
    {
        place.Obj!.FinishTweens();
        Pool.Release(place.Obj!);
    }

    static Thing ThingAt(KorvoDungeonResultViewParameter run, int place)
    {
        bool isLost = run.carryItemLostMode[place] != 0;
        var item = (isLost ? null : GameData.Instance.GetItemWarehouse().GetItem((uint)run.carryItemXID[place])) ?? Item.FromIndex(run.carryItemIndex[place]);
        return new(item, isLost, run.carryItemCapsuleFlag[place] != 0);
    }
}
