using Quorlane.Client.Features.Missions;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using Person = Quorlane.Records.xd.WantedPerson.DataInfo;

namespace Quorlane.Client.Features.Shop;

/// <summary>The row of a wanted person in the shop. It shows when the offer ends, and the price, which is paid in posters.</summary>
public sealed class GroundShopWantedListItem : Component
{
    /// <summary>The number of levels for each star of the character. A character with 4 stars is shown at level 40.</summary>
    const int LevelsOfStar = 10;
    /// <summary>The end of an offer is only shown if it is less than this many days away.</summary>
    const int FarDays = 365;

    Action? onExchange;

    public CharacterThumbnail CharacterThumbnail { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label ClosedAtText { get; set; } = null!;
    public ItemThumbnail ItemThumbnail { get; set; } = null!;
    public Label ItemCountText { get; set; } = null!;
    public Label CostText { get; set; } = null!;
    public AppButton ExecuteButton { get; set; } = null!;

    public void OnExecuteButtonClick() => onExchange?.Invoke();

    public void Redraw(Person wanted, int cost, Action exchange)
    {
        onExchange = exchange;
        ShowCharacter((dg.creature.Index)wanted.creatureIndex);
        ItemThumbnail.Item = Item.FromIndex((int)wanted.itemIndex);
        ShowEndOfOffer(wanted);
        ShowPosters(GameData.Instance.GetHomeItemNum((dg.item.Index)wanted.itemIndex), cost);
    }

    void ShowCharacter(dg.creature.Index index)
    {
        var character = new PartyStatus();
        character.ReadBaseParameter(index, LevelsOfStar * GameData.Instance.ReadCreatureDataInfo(index).Rarity);
        CharacterThumbnail.PartyStatus = character;
        NameText.Text = character.Name;
    }

    void ShowEndOfOffer(Person wanted)
    {
        bool isSeasonal = wanted.CycledStartDate != 0;
        var end = isSeasonal ? ABS_UTIL.QelDateTimeToSystem(wanted.CycledEndDate) : default;
        bool showsEnd = isSeasonal && end < GameData.GetNow().AddDays(FarDays);
        ClosedAtText.Object.Active = showsEnd;
        if (showsEnd) ClosedAtText.Text = new XString.ID(SHOP_WANTED__LABEL_CLOSED_AT).Get().WithFutureTime(end);
    }

    /// <summary>Shows how many posters of the wanted person the player has, and how many he has to pay.</summary>
    void ShowPosters(int posters, int cost)
    {
        bool isEnough = posters >= cost;
        ItemCountText.Text = $"{posters}";
        CostText.Text = $"{cost}";
        ExecuteButton.Interactable = isEnough;
        ItemCountText.Color = Theme.Color(isEnough ? "good" : "muted");
    }
}
