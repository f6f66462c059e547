using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.DungeonTrial;

/// <summary>
/// What a player does at home before a run. Careful players sell items that are not needed, and use the proceeds to strengthen the party. Others only follow
/// the school's advice.
/// </summary>
sealed class Household(Player player, Ledger ledger, Company company)
{
    /// <summary>The player only pays for luxuries, such as seals on equipment, while the account has more money than this.</summary>
    const int LuxuryMoney = 10_000;
    /// <summary>How many pieces of advice the school gives at home after falls.</summary>
    public const int MaxAdvice = 4;
    /// <summary>How many items of each use the player keeps at home.</summary>
    const int KeptPerUse = 6;

    static MasterTables Tables => MasterTables.Shared;

    public Market? Market { get; set; }
    bool HasMoneyForLuxury => player.Purse.Money[(int)MoneySlot.Money] > LuxuryMoney;

    public void Sell(Adventurer[] members)
    {
        var inUse = player.ItemsInUse;
        var surplus = player.Items.Where(item => !inUse.Contains(item.Id)).GroupBy(UseOf)
            .SelectMany(alike => alike.Key == "" ? alike : alike.OrderByDescending(item => PriceOf(item) * item.Count).Skip(KeptPerUse)).ToArray();
        foreach (var item in surplus)
            if (!members.Any(member => IsBetter(member, item))) ledger.Execute(new Breaking(player, item.Id));
    }

    /// <summary>
    /// Follows the advice that the school gives after falls. Each fall after the first brings one more piece of advice. Instead of the last one, which is about
    /// the shop, the player strengthens equipment. See "HOME_IN_HOSPITAL" in the table "hints".
    /// </summary>
    public void FollowAdvice(Adventurer[] members, int advice)
    {
        // If the money for this step is missing, save it and do nothing else, as players do.
        if (!Array.TrueForAll(members, member => BreakLimit(member.Character))) return;
        if (advice > 1) Learn(members);
        if (advice > 2) Craft(members);
        if (advice >= MaxAdvice) Forge(members);
    }

    public void StrengthenParty(Adventurer[] members, Dungeon dungeon, int date)
    {
        // Raise the rarity of members first. If the money for this is missing, save it and do nothing else.
        if (!members.All(member => BreakLimit(member.Character))) return;
        foreach (var member in members) TryChange(new Awakening(player, member.Character.Id, date));
        Teach(members);
        Learn(members);
        Craft(members);
        Forge(members);
        foreach (int worn in members.SelectMany(member => member.Character.Gear))
            if (HasMoneyForLuxury) TryChange(new ItemAwakening(player, worn, Tables.Key<dg.terrain.Index>(dungeon.Terrain!.Code)));
        foreach (var member in members)
        {
            var awakening = new Awakening(player, member.Character.Id, date);
            if (awakening.Check() == Const.ResultCode.PartyAwakeError_LessMaterial) BuyMissing(awakening);
        }
    }

    /// <summary>Carries out a change if the player can pay for it. If materials are missing, they are made from others or bought.</summary>
    bool TryChange(Change change)
    {
        var lacking = change.Price.Materials.Select(material => (material.Code, Count: material.Count - player.CountOf(material.Code)))
            .Where(material => material.Count > 0).ToArray();
        bool isPossible = change.Check() == Const.ResultCode.NoError;
        if (!isPossible && !OnlyNeedsMaterials()) return false;
        foreach (var (code, count) in lacking) Obtain(code, count);
        return ledger.Execute(change);

        bool OnlyNeedsMaterials() => lacking.Length > 0 && Array.TrueForAll(lacking, material => CanObtain(material.Code, material.Count));
    }

    static (string? Code, int Ratio) LowerGradeOf(string material) =>
        Tables.Of<dg.item.DataInfo>().CodeOf(Conversion.Neighbour(Tables.Key<dg.item.Index>(material), isUpward: false)) is { } code
            ? (code, Tuning.IntOf(dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT)) : (null, 1);

    /// <summary>Buys the materials that are still missing for a change, if the shop has them and the player has money for luxuries.</summary>
    void BuyMissing(Change change)
    {
        foreach (var (code, count) in change.Price.Materials)
        {
            bool isMissing = player.CountOf(code) < count;
            bool isForSale = Market?.CountOf(code) > 0;
            if (isMissing && isForSale && HasMoneyForLuxury) Buy(code);
        }
    }

    bool CanObtain(string material, int count)
    {
        bool isForSale = (Market?.CountOf(material) ?? 0) >= count;
        if (isForSale) return true;
        return LowerGradeOf(material) is ({ } lower, var ratio) && player.CountOf(lower) >= count * ratio;
    }

    void Obtain(string material, int count)
    {
        if (Market?.CountOf(material) >= count) Buy(material);
        else if (LowerGradeOf(material) is ({ } lower, var ratio))
            ledger.Execute(new Conversion(player, Tables.Key<dg.item.Index>(lower), count * ratio, isUpward: true));
    }

    void Buy(string material) => ledger.CountMoney(() =>
    {
        int offered = Market!.CountOf(material);
        player.Pay(Market.Buy(material));
        return player.Receive(new(RewardSort.Item, material, offered));
    });

    /// <summary>Raises the rarity of a character, if the character is ready for it. Returns false only if the money is missing.</summary>
    bool BreakLimit(OwnedCharacter character)
    {
        int rarity = player.AdventurerOf(character)!.Rarity;
        var helpers = player.Characters.Where(other => Tables.Row<dg.creature.DataInfo>(other.Code).CompositType == (byte)dg.creature.CompositType.COMPOSIT_TYPE_BREAKTHROUGH)
            .Concat(company.Copies).Where(other => player.AdventurerOf(other)!.Rarity == rarity);
        var change = new LimitBreak(player, character.Id, helpers.Take(rarity).Select(helper => (uint)helper.Id));
        return ledger.Execute(change) || change.Check() != Const.ResultCode.PartyLimitterError_ShortMoney;
    }

    /// <summary>
    /// Lets characters teach the members, which uses the teachers up. Spare copies of a member teach that member, and characters who can only teach others
    /// train the weakest member.
    /// </summary>
    void Teach(Adventurer[] members)
    {
        foreach (var copy in company.Copies.ToArray())
        {
            var samePerson = members.FirstOrDefault(member => member.FirstForm == player.AdventurerOf(copy)!.FirstForm);
            if (samePerson != null) ledger.Execute(new Fusion(player, samePerson.Character.Id, [(uint)copy.Id]));
        }
        foreach (var teacher in player.Characters.Where(other => player.AdventurerOf(other) is { Species.Class: null }).ToArray())
        {
            // Look up the levels again, because each teacher raises one.
            var weakest = members.MinBy(member => player.AdventurerOf(player.Characters.Find(member.Character.Id)!)!.Level)!;
            ledger.Execute(new Fusion(player, weakest.Character.Id, [(uint)teacher.Id]));
        }
    }

    void Learn(Adventurer[] members)
    {
        foreach (var node in Tables.Rows<xd.ClassLevel.DataInfo>().Where(node => members.Any(member => member.Species.Class!.Key() == node.classIndex)))
            TryChange(new ClassLesson(player, node));
    }

    void Craft(Adventurer[] members)
    {
        foreach (var recipe in Tables.Rows<xd.SynthItemRecipe.DataInfo>())
        {
            var made = new OwnedItem { Code = Tables.Of<dg.item.DataInfo>().CodeOf(recipe.dstIndex)! };
            int needed = members.Count(member => IsBetter(member, made));
            int owned = player.Items.Count(item => item.Code == made.Code);
            if (needed > owned) TryChange(new Crafting(player, recipe));
        }
    }

    void Forge(Adventurer[] members)
    {
        foreach (var item in player.Items.Where(item => members.Any(member => member.Character.Gear.Contains(item.Id) || IsBetter(member, item))).ToArray())
            Strengthen(item);
    }

    void Strengthen(OwnedItem item)
    {
        while (TryChange(new Enhancement(player, item.Id)) || RaiseLimit(item.Id) || EnhanceByJunk()) { }

        bool EnhanceByJunk() => ledger.Execute(new JunkEnhancement(player, item.Id, player.Items.Find(item.Id)!.Level + 1));
    }

    /// <summary>Raises the level limit of an item, with the smallest crystal that is sufficient.</summary>
    bool RaiseLimit(int id)
    {
        bool isAtLimit = player.Items.Find(id) is { } item && item.Level == item.Limit;
        if (!isAtLimit) return false;
        var smallest = new LimitRaise(player, id).Crystals.MinBy(crystal => crystal.Count);
        return smallest != null && ledger.Execute(new LimitRaise(player, id, smallest.Id));
    }

    /// <summary>Returns whether the item would be better for the member than the one worn in its place, if both had the same level.</summary>
    bool IsBetter(Adventurer member, OwnedItem item)
    {
        if (!member.CanWear(item)) return false;
        var worn = player.Items.Find(member.Character.Gear[Player.PlaceOf(item)!.Value]);
        return worn == null ? PriceOf(item) > 0 : PriceOf(item) > PriceOf(worn);
    }

    static int PriceOf(OwnedItem item) => GameTables.Shared.Items[item.Code].Price;

    /// <summary>
    /// Returns what the player keeps an item for; empty if the party does not take such items along. Each type of crystal counts as a use of its own, because
    /// it raises other limits.
    /// </summary>
    static string UseOf(OwnedItem item) => GameTables.Shared.Items[item.Code] switch
    {
        { Kind: ItemKind.Crystal } crystal => crystal.Code,
        { IsEquipment: false, Effects: [{ Purpose: var use and (Purpose.Food or Purpose.Heal or Purpose.Revive) }, ..] } => $"{use}",
        _ => "",
    };
}
