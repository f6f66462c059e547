using Quorlane.Client.Characters;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using Person = Quorlane.Records.xd.WantedPerson.DataInfo;

namespace Quorlane.Client.Features.Shop;

/// <summary>The shop counter where wanted persons join the player. He pays with their posters, and the price can change after each purchase.</summary>
sealed class WantedCounter(GroundShopList shop) : ShopCounter(shop, GroundShopList.Mode.Wanted, new(SkConst.EShopBannerLabel.SHOP_WANTED,
    SHOP_WANTED__TEXT_COMMENT_BANNER_WANTED, SHOP_WANTED__TEXT_COMMENT_WANTED, SHOP__TEXT_WARNING_WANTED_LIST))
{
    const string Joined = "VO_101_SHOP_05";

    /// <param name="State">Contains how often the player has taken this offer.</param>
    sealed record Offer(Person Person, KorvoWantedPersonStateParameter State)
    {
        public int Cost => GetWantedCost(Person, State);
    }

    static GameData Data => GameData.Instance;

    /// <summary>Returns how many posters the next exchange takes.</summary>
    public static int GetWantedCost(Person wanted, KorvoWantedPersonStateParameter stat) => Data.GetWantedCosts(wanted)[Math.Min(stat.count, Person.CostCount - 1)];

    public override IReadOnlyCollection<object> GetItems()
    {
        var now = GameData.GetNow();
        Data.UpdateWantedPersonState(now);
        var states = Data.ReadWantedPersonState(now);
        return
        [
            .. from person in Data.ReadWantedPersons()
               join state in states on person.index equals state.index
               orderby person.Key
               select new Offer(person, state),
        ];
    }

    public override SceneObject CreateRow(object item)
    {
        var row = Shop.WantedListItemPool.Create(Shop.ScrollList.ScrollView.Content, active: true);
        var offer = (Offer)item;
        row.Get<GroundShopWantedListItem>()!.Redraw(offer.Person, offer.Cost, () => Shop.Serve(() => Exchange(offer)));
        return row;
    }

    async Routine Exchange(Offer offer)
    {
        var person = offer.Person;
        int cost = offer.Cost;
        string name = Data.ReadCreatureDataInfo((dg.creature.Index)person.creatureIndex).Message;
        if (PurchaseChecks.HasNoRoomForCharacters(1))
        {
            await Server.DialogLimitOverCharacter(SHOP_WANTED__DIALOG_WARNING_MEMBER);
            return;
        }
        if (!await ConfirmExchange(person, cost, name)) return;
        if (!await ExchangeAndSave(person)) return;
        Say(Joined);
        Shop.ReloadItems();
        Server.SendLogShop(EShopCategory.SHOP_WANTED, person.itemIndex, cost, PRESENT_TYPE.CREATURE, person.creatureIndex, 1);
        Server.SendLogCharacterGet(person.creatureIndex);
        await Welcome(offer, name);
    }

    static async Routine<bool> ConfirmExchange(Person person, int cost, string name)
    {
        string poster = Data.GetItemNameFromItemIndex((dg.item.Index)person.itemIndex);
        string question = Words.Of(SHOP_WANTED__DIALOG_CONFIRM_EXCHANGE, ("num", cost), ("i0", poster), ("c0", name));
        return await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question) == 0;
    }

    /// <returns>Whether the player has got the character.</returns>
    static async Routine<bool> ExchangeAndSave(Person person)
    {
        var result = Const.ResultCode.NoError;
        var exchange = Server.ChangeAndSave(() => result = Data.ExecuteWantedPersonState((xd.WantedPerson.Index)person.index, GameData.GetNow()));
        await exchange.Settled();
        if (result == Const.ResultCode.WantedPersonError_OutOfDate) await Server.DialogNotice(SHOP_WANTED_DIALOG_OUT_OF_DATE);
        return result == Const.ResultCode.NoError && exchange.IsResolved;
    }

    /// <summary>Welcomes the new character with a dialog. Further copies of the same character only get a short message.</summary>
    async Routine Welcome(Offer offer, string name)
    {
        var person = offer.Person;
        // The "party warehouse" holds all characters of the player. Read it again to find the new character.
        Data.UpdatePartyWarehouse(true);
        var copies = Data.GetPartyWarehouse().Where(member => member.GetCreatureIndex() == (dg.creature.Index)person.creatureIndex);
        // The newest character has the highest ID.
        var newMember = copies.MaxBy(member => member.GetUniqueId());
        bool isFirstCopy = offer.State.count == 0;
        if (isFirstCopy && newMember != null) await DialogWelcome.Open(newMember, Words.Of(SHOP_WANTED__DIALOG_OK, ("c0", name)));
        else await Server.DialogNotice(SHOP_WANTED__DIALOG_OK, ("c0", name));
    }
}
