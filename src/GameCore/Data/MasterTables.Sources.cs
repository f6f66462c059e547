using Quorlane.Rules;
using static Quorlane.Records.KorvoConst.MessageChannel;

namespace Quorlane.GameCore.Data;

// Lists the files of each table, and the values that its rows get from this code instead of a file.
sealed partial class MasterTables
{
    static readonly MESSAGE_MD_DATABASE_ASCII_SOUND[] sounds = Enum.GetValues<MESSAGE_MD_DATABASE_ASCII_SOUND>();
    static readonly Period always = new(ABS_UTIL.GetQelDateTime(new(2020, 1, 1)), ABS_UTIL.GetQelDateTime(new(2099, 12, 31, 23, 59, 59)));

    /// <summary>The kinds of foes against which a weapon can be stronger, in the order of the array TypeRate.</summary>
    static readonly Kin[] victims = [Kin.Animal, Kin.Machine, Kin.Psi];

    static readonly TableSource[] sources =
    [
        // Characters, monsters, and their skills.
        new TableSource<dg.creature.DataInfo>("characters monsters profiles")
        {
            TextTable = DatabaseCreatureName, ExplanationTable = DatabaseCreatureBookExplanation, ExplanationsUseKeys = true,
            Defaults = (row, entry) =>
            {
                row.GfxSymbol = entry.Look;
                row.ThumbnailId = entry.Picture;
                row.SortId[0] = entry.Place;
                row.Flags = (uint)dg.creature.Flags.FLAGS_BOOK;
                row.CompositType = (byte)dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;
                row.MaxBelly = 100;
                row.DecreaseBelly = 1;
            },
            // RetrogressIndex is the first form of a creature that has awakened. All other creatures refer to themselves.
            Derived = row => row.RetrogressIndex = row.RetrogressIndex == 0 ? row.Index : row.RetrogressIndex,
        },
        new TableSource<xd.CharAwake.DataInfo>("awakenings") { Keys = Keys.Place },
        new TableSource<xd.PartyExplanation.DataInfo>("profiles") { TextTable = DatabasePartyExplanationString, SharesKeysWith = typeof(dg.creature.Index) },
        new TableSource<xd.AdministerGuest.DataInfo>("guests")
        {
            TextTable = DatabaseAdministerGuestString, Keys = Keys.Place, Defaults = (row, _) => row.SetCountDay(3),
        },
        new TableSource<dg.voice.set.DataInfo>("voices"),
        new TableSource<dg.xclass.DataInfo>("classes class-looks")
        {
            TextTable = DatabaseClassName,
            Defaults = (row, entry) =>
            {
                row.ThumbnailId = entry.Picture;
                row.SortIndex = (short)entry.Place;
                row.Flags = (uint)dg.xclass.Flags.FLAGS_CLASS_VIEW_ENABLE;
            },
        },
        new TableSource<dg.xclass.ability.category.DataInfo>("abilities") { TextTable = DatabaseClassAbilityCategoryName, Keys = Keys.Place },
        new TableSource<dg.skill.DataInfo>("skills skill-looks")
        {
            TextTable = DatabaseSkillName, ExplanationTable = DatabaseSkillExplanation,
            Defaults = (row, entry) =>
            {
                row.InvokeType = (uint)dg.skill.InvokeType.INVOKE_TYPE_ACTIVE;
                row.SortId[0] = entry.Place;
                row.FactorCategory = (uint)dg.skill.FactorCategory.FACTOR_CATEGORY_SKILL;
                row.FactorType = ColoursOf(GameTables.Shared.Skills[entry.Code]);
            },
            Derived = row => row.Category = (byte)CategoryOf(row),
        },
        new TableSource<dg.skill.icon.main.DataInfo>("skill-icons") { Keys = Keys.Place },
        new TableSource<dg.skill.icon.sub.DataInfo>("skill-icons") { Keys = Keys.Place },
        new TableSource<dg.status.DataInfo>("statuses status-looks")
        {
            TextTable = DatabaseStatusName, ExplanationTable = DatabaseStatusExplanation, ExplanationsUseKeys = true, Keys = Keys.Byte,
            Defaults = (row, entry) => row.ThumbnailId = entry.Picture,
        },

        // Items, recipes and rewards.
        new TableSource<dg.item.DataInfo>("items equipment fixtures item-looks home-items")
        {
            TextTable = DatabaseItemName, ExplanationTable = DatabaseItemExplanation,
            Defaults = (row, entry) =>
            {
                row.GfxSymbol = entry.Look;
                row.GfxIconSymbol = entry.Look;
                Array.Fill(row.SortId, entry.Place);
                foreach (var (kin, percent) in GameTables.Shared.Items[entry.Code].Against) row.TypeRate[Array.IndexOf(victims, kin)] = percent / 100f;
            },
            Derived = row =>
            {
                row.IconNameId = row.MessageId;
                row.Price[1] = row.Price[0] / 2;
                row.EmjIcon = row.Kind;
                row.GarbageCount = (uint)Rates.Of(row.Rarity).Junk;
                row.EnhanceLvCost = (uint)Rates.Of(row.Rarity).ItemCosts;
                row.Skills.CopyTo(row.Lapis, 0);
                if ((dg.item.kind.Index)row.Kind is >= dg.item.kind.Index.POTION and <= dg.item.kind.Index.OTHER)
                    row.Flags |= (uint)dg.item.Flags.FLAGS_CONSUMABLE;
            },
        },
        new TableSource<dg.item.kind.DataInfo>("kinds") { TextTable = DatabaseItemKindName },
        new TableSource<xd.SynthItemRecipe.DataInfo>("recipes")
        {
            // Each item has at most one recipe, and the recipe has the same key as the item.
            TextTable = DatabaseSynthItemRecipeString, SharesKeysWith = typeof(dg.item.Index),
            Derived = row =>
            {
                row.dstIndex = row.index;
                row.itemIndex = row.index;
            },
        },
        new TableSource<xd.ItemEnhanceLvCost.DataInfo>("enhance-costs") { Keys = Keys.Place, Derived = SpreadCosts },
        new TableSource<xd.ItemEnhanceMaterialTable.DataInfo>("enhance-materials") { Keys = Keys.Place },
        new TableSource<xd.ItemEnhanceAwakeSeal.DataInfo>("seals") { Keys = Keys.Place },
        new TableSource<xd.CrystalClassification.DataInfo>("crystals") { SharesKeysWith = typeof(dg.item.Index) },
        new TableSource<xd.HomeItem.DataInfo>("home-items")
        {
            SharesKeysWith = typeof(dg.item.Index), Defaults = (row, entry) => row.SetViewIndex(entry.Place),
        },
        new TableSource<dg.reward.DataInfo>("rewards")
        {
            Defaults = (row, _) => row.RewardCategory = (byte)dg.reward.RewardCategory.REWARD_CATEGORY_ITEM,
        },

        // Terrains, areas and dungeons.
        new TableSource<dg.terrain.DataInfo>("terrains terrain-looks") { TextTable = DatabaseTerrainName, Keys = Keys.Byte },
        new TableSource<world.DataInfo>("worlds") { TextTable = DatabaseWorldName },
        new TableSource<world.area.DataInfo>("areas")
        {
            TextTable = DatabaseWorldAreaName,
            Defaults = (row, entry) =>
            {
                row.HashSymbol = entry.Picture;
                row.AreaImage = entry.Picture;
                row.StartDate = (uint)always.Start;
                row.EndDate = (uint)always.End;
                row.PointEndDate = ABS_UTIL.EmptyQelDate;
            },
        },
        new TableSource<dg.dungeon.bonus.DataInfo>("bonuses") { TextTable = KorvoConst.MessageChannel.Dungeon },
        new TableSource<dg.dungeon.DataInfo>("dungeons journeys dungeon-places")
        {
            TextTable = DatabaseDungeonName,
            Defaults = (row, entry) =>
            {
                row.LabelSymbol.Text = entry.Code;
                row.Stamina = 5;
                row.Flags = (uint)(dg.dungeon.Flags.FLAGS_BELLY | dg.dungeon.Flags.FLAGS_EXPERIENCE | dg.dungeon.Flags.FLAGS_MONEY);
            },
            // The difficulty of a dungeon is its recommended level.
            Derived = row => row.ClearDifficulty = row.RightLevel,
        },
        new TableSource<xd.DungeonJCost.DataInfo>("dungeon-entries")
        {
            TextTable = DatabaseDungeonJCostString, SharesKeysWith = typeof(dg.dungeon.Index), Defaults = (row, _) => row.SetEnable(true),
        },
        new TableSource<xd.WorldAreaEx.DataInfo>("area-signs") { SharesKeysWith = typeof(world.area.Index), TextTable = DatabaseWorldAreaName },

        // Levels, missions, titles, events, and all other tables.
        new TableSource<dg.user.level.DataInfo>("levels") { Keys = Keys.Place },
        new TableSource<xd.ClassLevel.DataInfo>("class-levels")
        {
            TextTable = DatabaseClassLevelString, Keys = Keys.Place, Derived = row => row.supportLevel = (uint)row.GetYp(),
        },
        new TableSource<xd.MissionGroup.DataInfo>("mission-groups")
        {
            TextTable = DatabaseMissionGroupString, Keys = Keys.Place,
            Dates = (row, date) => (row.startDate, row.endDate) = new Period(row.startDate, row.endDate).At(date),
        },
        new TableSource<xd.MissionItem.DataInfo>("missions")
        {
            TextTable = DatabaseMissionItemString, Keys = Keys.Place, Defaults = (row, entry) => row.SetSortKey(entry.Place),
        },
        new TableSource<xd.XTitle.DataInfo>("titles")
        {
            TextTable = DatabaseXTitleName, WordTable = DatabaseXTitleName, Keys = Keys.Place,
            Defaults = (row, entry) =>
            {
                row.thumbnailId = entry.Word("Item_Title");
                row.gfxIconSymbol = entry.Look;
                row.SetSortId(entry.Place);
            },
            Derived = row => row.thumbnailNameId = row.messageId,
        },
        new TableSource<xd.LoginBonus.DataInfo>("login-bonuses") { Keys = Keys.Place, Defaults = (row, _) => row.view = 1 },
        new TableSource<xd.NoticeEvent.DataInfo>("notices")
        {
            TextTable = DatabaseNoticeEventName, Keys = Keys.Place,
            Defaults = (row, entry) =>
            {
                row.SetPriority(entry.Place);
                row.SetDataType((int)xd.NoticeEvent.Type.List);
            },
        },
        new TableSource<xd.WantedPerson.DataInfo>("wanted")
        {
            Keys = Keys.Place, Defaults = (row, entry) =>
            {
                row.startDate = always.Start;
                row.endDate = always.End;
                row.Key = entry.Place;
            },
        },
        new TableSource<xd.Boost.DataInfo>("boosts")
        {
            TextTable = DatabaseBoostString, Keys = Keys.Place,
            Dates = (row, date) => (row.startDate, row.endDate) = new Period(row.startDate, row.endDate).At(date),
        },
        new TableSource<KorvoOpenDailyEventResult>("daily-events") { Keys = Keys.Place },
        new TableSource<xd.Help.DataInfo>("help")
        {
            TextTable = DatabaseHelpName, ExplanationTable = DramaScript, Keys = Keys.Place,
            Defaults = (row, entry) =>
            {
                row.SetEnableFlag(true);
                row.SetNumber(entry.Place);
            },
        },
        new TableSource<dg.sound.DataInfo>("")
        {
            CodesWithoutFile = Array.ConvertAll(sounds, SoundName.Of), Keys = Keys.Place, Derived = row => row.SymbolId = (uint)sounds[row.Index - 1],
        },
        new TableSource<xd.GuildEvent.DataInfo>("guild-events")
        {
            TextTable = DatabaseGuildEventString, Keys = Keys.Place,
            Dates = (row, date) => (row.startDate, row.endDate) = new Period(row.startDate, row.endDate).At(date),
        },
        new TableSource<xd.Guild.DataInfo>("guild-levels") { Keys = Keys.Place },
        new TableSource<home.arrange.DataInfo>("home-scenes")
        {
            TextTable = DatabaseHomeArrangeName, Keys = Keys.Place, Defaults = (row, _) => row.Flags = (uint)home.arrange.Flags.FLAGS_ENABLE,
            Dates = (row, date) => (row.StartDate, row.EndDate) = new Period(row.StartDate, row.EndDate).At(date),
        },
        new TableSource<home.banner.DataInfo>("school-banners")
        {
            TextTable = DatabaseHomeBannerName, Keys = Keys.Place, Defaults = (row, entry) => row.Priority = entry.Place,
            Dates = (row, date) => (row.StartDate, row.EndDate) = new Period(row.StartDate, row.EndDate).At(date),
        },
    ];

    static dg.skill.Category CategoryOf(dg.skill.DataInfo skill)
    {
        if ((dg.skill.Group)skill.Group == dg.skill.Group.GROUP_CHARA_RESONANCE) return dg.skill.Category.CATEGORY_RESONANCE;
        bool isUsedByChoice = (dg.skill.InvokeType)skill.InvokeType == dg.skill.InvokeType.INVOKE_TYPE_ACTIVE;
        return isUsedByChoice ? dg.skill.Category.CATEGORY_ACTIVE : dg.skill.Category.CATEGORY_PASSIVE;
    }

    /// <summary>Returns the colours of a skill as bit flags.</summary>
    static uint ColoursOf(Skill skill)
    {
        // Red stands for damage, green for help, and blue for everything else, such as bad statuses.
        const dg.skill.FactorType Red = dg.skill.FactorType.FACTOR_TYPE_R, Green = dg.skill.FactorType.FACTOR_TYPE_G, Blue = dg.skill.FactorType.FACTOR_TYPE_B;
        var colours = skill.Effects.Select(ColourOf).ToHashSet();
        bool strengthensUser = skill.Boosts.Length > 0 || skill.Traits != Traits.None;
        if (strengthensUser) colours.Add(Green);
        uint bitFlags = 0;
        foreach (var colour in colours) bitFlags |= 1u << (int)colour;
        return bitFlags;

        static dg.skill.FactorType ColourOf(Effect effect)
        {
            if (effect.Purpose == Purpose.Other) return Blue;
            if (effect.Purpose != Purpose.Harm) return Green;
            bool isDamage = effect is not Inflict;
            return isDamage ? Red : Blue;
        }
    }

    /// <summary>Calculates the cost of each level from that of the highest level. The cost grows evenly from level to level.</summary>
    static void SpreadCosts(xd.ItemEnhanceLvCost.DataInfo row)
    {
        for (int step = 0; step < row.vellin.Length; step++)
        {
            // The table only has the price of the last step ("vellin" is money). The price rises evenly up to it.
            row.vellin[step] = CostOfStep(row.vellinMax);
            for (int material = 0; material < row.materialMax_count.Length; material++)
                row.materialLv_count[step, material] = CostOfStep(row.materialMax_count[material]);

            uint CostOfStep(uint highestCost) => (uint)(highestCost * (step + 1) / row.vellin.Length);
        }
    }
}
