using static Quorlane.Records.KorvoConst.MessageChannel;

namespace Quorlane.GameCore.Data;

// Where each table stands. Those that the rules read as well name their columns in their own way.
sealed partial class MasterTables
{
    static readonly MESSAGE_MD_DATABASE_ASCII_SOUND[] sounds = Enum.GetValues<MESSAGE_MD_DATABASE_ASCII_SOUND>();

    static readonly TableSource[] sources =
    [
        // Who there is, and what they can do.
        new TableSource<dg.creature.DataInfo>("characters monsters profiles")
        {
            Names = DatabaseCreatureName, Explanations = DatabaseCreatureBookExplanation,
            Renamed = "class:Xclass, home:Terrain, ways:Flags, boss:Flags, strike:NormalAttackSkill, " +
                "skills:SpecialSkill+OrdinarySkill+LastingSkill, resonance:ResonanceSkill, drop rate:NormalDropRate, drops:NormalDropItem+NormalItemRate",
            // Whoever is nobody's other self is its own first self.
            Rest = row => row.RetrogressIndex = row.RetrogressIndex == 0 ? row.Index : row.RetrogressIndex,
            Always = "GfxSymbol:@*, ThumbnailId:@*, SortId:#, Flags:book, CompositType:normal, MaxBelly:100, DecreaseBelly:1",
        },
        new TableSource<xd.CharAwake.DataInfo>("awakenings") { Keys = Keys.Place, Renamed = "materials:MaterialID+MaterialCount, money:Vellin" },
        new TableSource<xd.PartyExplanation.DataInfo>("profiles") { Names = DatabasePartyExplanationString, KeysOf = typeof(dg.creature.Index) },
        new TableSource<xd.AdministerGuest.DataInfo>("guests")
        {
            Names = DatabaseAdministerGuestString, Keys = Keys.Place, Always = "CountDay:3",
            Renamed = "dungeons:DungeonIndex, uses:CountDay, character:CreatureIndex, breaks:Limitter, rank:SynthRank, gear:EquipIndex, " +
                "gear levels:EquipLevel",
        },
        new TableSource<dg.voice.set.DataInfo>("voices"),
        new TableSource<dg.sound.DataInfo>("sounds") { Keys = Keys.Place, Always = "SymbolId:@_ASCII_SND_SYMBOL_*" },
        new TableSource<dg.xclass.DataInfo>("classes class-looks")
        {
            Names = DatabaseClassName, Renamed = "role:AiType", Always = "ThumbnailId:@*, SortIndex:#, Flags:class-view-enable",
        },
        new TableSource<dg.xclass.ability.category.DataInfo>("abilities") { Names = DatabaseClassAbilityCategoryName, Keys = Keys.Place },
        new TableSource<dg.skill.DataInfo>("skills skill-looks")
        {
            Names = DatabaseSkillName, Explanations = DatabaseSkillExplanation,
            Renamed = "cost:UseTp, when:InvokeType, rate:UseRate, next level:NextLevelSkill",
            Always = "InvokeType:active, SortId:#, FactorCategory:skill",
            Rest = row => row.Category = (byte)(
                (dg.skill.Group)row.Group == dg.skill.Group.GROUP_CHARA_RESONANCE ? dg.skill.Category.CATEGORY_RESONANCE
                : (dg.skill.InvokeType)row.InvokeType == dg.skill.InvokeType.INVOKE_TYPE_ACTIVE ? dg.skill.Category.CATEGORY_ACTIVE
                : dg.skill.Category.CATEGORY_PASSIVE),
        },
        new TableSource<dg.skill.icon.main.DataInfo>("skill-icons") { Keys = Keys.Place },
        new TableSource<dg.skill.icon.sub.DataInfo>("skill-icons") { Keys = Keys.Place },
        new TableSource<dg.status.DataInfo>("statuses status-looks")
        {
            Names = DatabaseStatusName, Renamed = "sort:Category, strength:GroupPriority, boss turns:BossTurn, bans:Flags, begins:BeginMessage, ends:EndMessage, hinders:ErrorMessage",
            Always = "ThumbnailId:@*",
        },

        // What there is to find.
        new TableSource<dg.item.DataInfo>("items equipment fixtures item-looks home-items")
        {
            Names = DatabaseItemName, Explanations = DatabaseItemExplanation, Renamed = "breaks:DestroyRate, seal:EnhanceAwakeSkillTable",
            Always = "GfxSymbol:@*, GfxIconSymbol:@*, SortId:# # # #",
            Rest = row =>
            {
                (row.IconNameId, row.Price[1], row.EmjIcon) = (row.MessageId, row.Price[0] / 2, row.Kind);
                (row.GarbageCount, row.EnhanceLvCost) = ((uint)Rates.Of(row.Rarity).Junk, (uint)Rates.Of(row.Rarity).ItemCosts);
                row.Skills.CopyTo(row.Lapis, 0);
                if ((dg.item.kind.Index)row.Kind is >= dg.item.kind.Index.POTION and <= dg.item.kind.Index.OTHER)
                    row.Flags |= (uint)dg.item.Flags.FLAGS_CONSUMABLE;
            },
        },
        new TableSource<dg.item.kind.DataInfo>("kinds") { Names = DatabaseItemKindName },
        new TableSource<xd.SynthItemRecipe.DataInfo>("recipes")
        {
            // Each item has one recipe at most, and both have the same key.
            Names = DatabaseSynthItemRecipeString, KeysOf = typeof(dg.item.Index),
            Renamed = "materials:MaterialIndex+MaterialCount, junk:GarbageCount, money:VellinCount",
            Rest = row => row.itemIndex = row.dstIndex = row.index,
        },
        new TableSource<xd.ItemEnhanceLvCost.DataInfo>("enhance-costs")
        {
            Keys = Keys.Place, Renamed = "materials:MaterialMax_count, money:VellinMax", Rest = SpreadCosts,
        },
        new TableSource<xd.ItemEnhanceMaterialTable.DataInfo>("enhance-materials") { Keys = Keys.Place, Renamed = "materials:ItemIndex" },
        new TableSource<xd.ItemEnhanceAwakeSeal.DataInfo>("seals") { Keys = Keys.Place, Renamed = "skills:SkillIndex+Weight+Rank+Sort" },
        new TableSource<xd.CrystalClassification.DataInfo>("crystals") { KeysOf = typeof(dg.item.Index), Renamed = "terrain:TzIndex" },
        new TableSource<xd.HomeItem.DataInfo>("home-items")
        {
            KeysOf = typeof(dg.item.Index), Renamed = "line:ViewKey, grade:IngotStatus, use:EffectIndex, listed:ListViewFlag", Always = "ViewIndex:#",
        },
        new TableSource<dg.reward.DataInfo>("rewards") { Renamed = "gives:RewardType+Data+Count+Level", Always = "RewardCategory:item" },

        // Where they go.
        new TableSource<dg.terrain.DataInfo>("terrains terrain-looks") { Names = DatabaseTerrainName },
        new TableSource<world.DataInfo>("worlds") { Names = DatabaseWorldName },
        new TableSource<world.area.DataInfo>("areas")
        {
            Names = DatabaseWorldAreaName,
            Always = $"HashSymbol:@*, AreaImage:@*, StartDate:2020-01-01, EndDate:2099-12-31, PointEndDate:{ABS_UTIL.EmptyQelDate}",
        },
        new TableSource<dg.dungeon.bonus.DataInfo>("bonuses") { Names = KorvoConst.MessageChannel.Dungeon },
        new TableSource<dg.dungeon.DataInfo>("dungeons journeys dungeon-places")
        {
            Names = DatabaseDungeonName,
            Renamed = "floors:LastFloor, level:RightLevel, rescues:RescueCount, bag loss:DeathPenaltyItemBagLostRate, " +
                "gear loss:DeathPenaltyEquipLostRate, learning:DeathPenaltyCharaMethod, stars:MinScore, bonuses:Bonus+BonusRate, first:RewardFirstType+RewardFirstData+RewardFirstCount, " +
                "every:RewardEveryType+RewardEveryData+RewardEveryCount, three stars:RewardTripleStarType+RewardTripleStarData+RewardTripleStarCount, " +
                "boss drop:RewardBossDropType+RewardBossDropData+RewardBossDropCount, event points:MinEventPoint+MaxEventPoint",
            Always = "LabelSymbol:*, Stamina:5, Flags:belly experience money",
            // Whoever has cleared something as hard can help there.
            Rest = row => row.ClearDifficulty = (ushort)row.RightLevel,
        },
        new TableSource<xd.DungeonJCost.DataInfo>("dungeon-entries")
        {
            Names = DatabaseDungeonJCostString, KeysOf = typeof(dg.dungeon.Index), Always = "Enable:yes",
        },
        new TableSource<xd.WorldAreaEx.DataInfo>("area-signs") { KeysOf = typeof(world.area.Index) },

        // What the player works for.
        new TableSource<dg.user.level.DataInfo>("levels") { Keys = Keys.Place },
        new TableSource<xd.ClassLevel.DataInfo>("class-levels")
        {
            Names = DatabaseClassLevelString, Keys = Keys.Place, Renamed = "class:ClassIndex, parent:ParentIndex, children:ChildIndex, skill:SkillIndex, " +
                "recipe:RecipeIndex, materials:ItemIndex, counts:ItemCount01, money:VellinAndHideFlag, bit:BitIndex, row:Yp",
        },
        new TableSource<xd.MissionGroup.DataInfo>("mission-groups")
        {
            Names = DatabaseMissionGroupString, Keys = Keys.Place, Renamed = "page:PageIndex, season:SeasonIndex",
        },
        new TableSource<xd.MissionItem.DataInfo>("missions")
        {
            Names = DatabaseMissionItemString, Keys = Keys.Place, Always = "SortKey:#",
            Renamed = "group:GroupIndex, tab:TabTitle, parent:ParentIndex, does:Type, dungeon:Parameter0, number:ParameterCount, " +
                "gives:RewardType+RewardIndex+RewardCount, goes:ChURL, row:BingoRow",
        },
        new TableSource<xd.XTitle.DataInfo>("titles")
        {
            Names = DatabaseXTitleName, Keys = Keys.Place, Renamed = "group:GroupId", Always = "ThumbnailId:@Item_Title, GfxIconSymbol:@*, SortId:#",
            Rest = row => row.thumbnailNameId = row.messageId,
        },
        new TableSource<xd.LoginBonus.DataInfo>("login-bonuses") { Keys = Keys.Place, Renamed = "gives:ItemIndex+Count", Always = "View:yes" },
        new TableSource<xd.NoticeEvent.DataInfo>("notices")
        {
            Names = DatabaseNoticeEventName, Keys = Keys.Place, Renamed = "times:Count, together:DialogIndex", Always = "Priority:#, Type:list",
        },
        new TableSource<xd.WantedPerson.DataInfo>("wanted")
        {
            Keys = Keys.Place, KeysOf = null, Renamed = "creature:CreatureIndex, item:ItemIndex, costs:Cost",
            Always = "StartDate:2020-01-01, EndDate:2099-12-31, Key:#",
        },
        new TableSource<xd.Boost.DataInfo>("boosts") { Names = DatabaseBoostString, Keys = Keys.Place, Renamed = "days:DayTableIndex, gives:EffectIndex, more:Parameter" },
        new TableSource<KorvoOpenDailyEventResult>("daily-events") { Keys = Keys.Place },
        new TableSource<xd.Help.DataInfo>("help") { Names = DatabaseHelpName, Explanations = DramaScript, Keys = Keys.Place, Always = "EnableFlag:yes, Number:#" },
        new TableSource<dg.sound.DataInfo>("")
        {
            Codes = Array.ConvertAll(sounds, SoundName.Of), Keys = Keys.Place, Rest = row => row.SymbolId = (uint)sounds[row.Index - 1],
        },
        new TableSource<xd.GuildEvent.DataInfo>("guild-events")
        {
            Names = DatabaseGuildEventString, Keys = Keys.Place, Renamed = "missions:MissionGroupIndex",
        },
        new TableSource<xd.Guild.DataInfo>("guild-levels") { Keys = Keys.Place, Renamed = "points:NeedPoint, members:MemberCount, skill:SkillIndex" },
        new TableSource<home.arrange.DataInfo>("home-scenes") { Names = DatabaseHomeArrangeName, Keys = Keys.Place, Always = "Flags:enable" },
        new TableSource<home.banner.DataInfo>("home-banners") { Names = DatabaseHomeBannerName, Keys = Keys.Place, Always = "Priority:#" },
    ];

    /// <summary>The way to the highest level costs little at first.</summary>
    static void SpreadCosts(xd.ItemEnhanceLvCost.DataInfo row)
    {
        for (int step = 0; step < row.vellin.Length; step++)
        {
            row.vellin[step] = Share(row.vellinMax);
            for (int material = 0; material < row.materialMax_count.Length; material++)
                row.materialLv_count[step, material] = Share(row.materialMax_count[material]);

            uint Share(uint most) => (uint)(most * (step + 1) / row.vellin.Length);
        }
    }
}
