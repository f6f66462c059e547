/*
 * Lets callers build a text identifier from an enum value alone, because the enum's type selects
 * the table at compile time. Each constructor passes its fixed channel and the value's number to
 * the primary constructor of ID, and Get or GetString later looks up the text with that pair. The
 * number alone doesn't identify a text: equality of the record struct compares the channel too. An
 * enum without a constructor here can only be used by giving channel and number by hand, where the
 * compiler can't notice a wrong pairing.
 */
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Shell;

public static partial class XString
{
    public readonly partial record struct ID
    {
        /// <summary>
        /// The cast is needed because C# doesn't convert enums to uint implicitly. A value of 0
        /// compiles, but TagedString takes idValue 0 as "no identifier", so its GetString returns
        /// the raw text or "" without a lookup.
        /// </summary>
        public ID(MESSAGE_MD_DUNGEON id) : this(MessageChannel.Dungeon, (uint)id) { }
        public ID(MESSAGE_MD_COMMON id) : this(MessageChannel.Common, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_ITEM_NAME id) : this(MessageChannel.DatabaseItemName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_ITEM_KIND_NAME id) : this(MessageChannel.DatabaseItemKindName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_SKILL_NAME id) : this(MessageChannel.DatabaseSkillName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_CREATURE_NAME id) : this(MessageChannel.DatabaseCreatureName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_CLASS_NAME id) : this(MessageChannel.DatabaseClassName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_DUNGEON_NAME id) : this(MessageChannel.DatabaseDungeonName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_DUNGEON_MAP_NAME id) : this(MessageChannel.DatabaseDungeonMapName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_WORLD_NAME id) : this(MessageChannel.DatabaseWorldName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_WORLD_AREA_NAME id) : this(MessageChannel.DatabaseWorldAreaName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_STATUS_NAME id) : this(MessageChannel.DatabaseStatusName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_CLASS_LEVEL_STRING id) : this(MessageChannel.DatabaseClassLevelString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_TERRAIN_NAME id) : this(MessageChannel.DatabaseTerrainName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_SYNTHITEM_RECIPE_STRING id) : this(MessageChannel.DatabaseSynthItemRecipeString, (uint)id) { }
        /// <summary>
        /// The enum and its channel are named differently here, as with the episode and event
        /// scripts below, so match them with care when adding a table.
        /// </summary>
        public ID(MESSAGE_MD_SCRIPT id) : this(MessageChannel.DramaScript, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_MISSION_GROUP_STRING id) : this(MessageChannel.DatabaseMissionGroupString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_GUILD_EVENT_STRING id) : this(MessageChannel.DatabaseGuildEventString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_MISSION_ITEM_STRING id) : this(MessageChannel.DatabaseMissionItemString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_BOOST_STRING id) : this(MessageChannel.DatabaseBoostString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_BOOST_DAILY_STRING id) : this(MessageChannel.DatabaseBoostDailyString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_HOME_ARRANGE_NAME id) : this(MessageChannel.DatabaseHomeArrangeName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_HOME_BANNER_NAME id) : this(MessageChannel.DatabaseHomeBannerName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_CLASS_ABILITY_CATEGORY_NAME id) : this(MessageChannel.DatabaseClassAbilityCategoryName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_PARTY_EXPLANATION_STRING id) : this(MessageChannel.DatabasePartyExplanationString, (uint)id) { }
        /// <summary>
        /// Names and explanations are separate tables. If an item's name and explanation both had
        /// the number 5, the pairs (DatabaseItemName, 5) and (DatabaseItemExplanation, 5) would
        /// still be unequal and lead to different lookups.
        /// </summary>
        public ID(MESSAGE_MD_DATABASE_ITEM_EXPLANATION id) : this(MessageChannel.DatabaseItemExplanation, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_SKILL_EXPLANATION id) : this(MessageChannel.DatabaseSkillExplanation, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_STATUS_EXPLANATION id) : this(MessageChannel.DatabaseStatusExplanation, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_CREATURE_BOOK_EXPLANATION id) : this(MessageChannel.DatabaseCreatureBookExplanation, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_HELP_NAME id) : this(MessageChannel.DatabaseHelpName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_ADMINISTER_GUEST_STRING id) : this(MessageChannel.DatabaseAdministerGuestString, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_HOUSE_MOD_NAME id) : this(MessageChannel.DatabaseHouseModName, (uint)id) { }
        /// <summary>
        /// XAscii.ID accepts this enum as well and uses the same channel, so the type being
        /// constructed decides which kind of identifier results; only this one declares Get and
        /// GetString.
        /// </summary>
        public ID(MESSAGE_MD_DATABASE_XTITLE_NAME id) : this(MessageChannel.DatabaseXTitleName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_NOTICE_EVENT_NAME id) : this(MessageChannel.DatabaseNoticeEventName, (uint)id) { }
        public ID(MESSAGE_MD_DATABASE_DUNGEON_JCOST_STRING id) : this(MessageChannel.DatabaseDungeonJCostString, (uint)id) { }
        public ID(MESSAGE_MD_SCRIPT_EPISODE id) : this(MessageChannel.DramaScriptEpisode, (uint)id) { }
        public ID(MESSAGE_MD_SCRIPT_EVENT id) : this(MessageChannel.DramaScriptEvent, (uint)id) { }
    }
}
