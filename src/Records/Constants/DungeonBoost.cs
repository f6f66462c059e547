namespace Quorlane.Records;

/// <summary>Periods in which dungeons give more rewards than usual.</summary>
public static class DungeonBoost
{
    public enum EffectIndex : uint
    {
        NONE = 0, BOOST_QUEST_DROP = 0x0E9A4400, BOOST_QUEST_ITEM = 0x294C0200, BOOST_FRIEND = 1088018796, BOOST_MERGE_DAISEIKOU = 1984948021,
        BOOST_DROP = 330992666, BOOST_AREA_DROP = 1877651999, BOOST_KOZENI = 379534508, BOOST_AREA_KOZENI = 1990210241, BOOST_CHARA_EXP = 765318367,
        BOOST_EVENT_POINT = 931668657, BOOST_AREA_UNLOCK_KEY = 1015622949, BOOST_GAKUEN_EXP = 1632361872, BOOST_AREA_GAKUEN_EXP = 1628622485,
        BOOST_RESQUE_POINT = 1956613090,
    }

    public static class Category
    {
        public const int SCENARIO = 4481, CHARACTER = 4721, WEAPON = 3658, WEEKDAY = 4982, KEY = 7746, GUILD = 6852, OTHER = 2998, SPECIAL = 3674,
            BABEL = 1999, SUB_SCENARIO = 3588;
    }

    public static class Const { public const int EffectMax = 20, UseItemMax = 5; }
}
