namespace Quorlane.Client.Backend;

// The table of the lotteries, with their appearance and their conditions.
public sealed partial class SkMasterData
{
    public List<CMstGachaCtrl> GetGachaCtrl() => Read<CMstGachaCtrl>("gacha_ctrl");
    public CMstGachaCtrl? GetGachaCtrl(int id) => GetGachaCtrl().Find(gacha => gacha.Id == id);

    /// <summary>Returns the id of the lottery in which players pay with the points of this area; 0 if there is none.</summary>
    public int GetTargetGachaId(world.area.Index areaIndex) => GetGachaCtrl().Find(gacha => gacha.EventArea == (int)areaIndex)?.Id ?? 0;
    public bool HasBoxGacha(int vcType) => GetGachaCtrl().Exists(gacha => gacha.VcType == vcType);

    public sealed class CMstGachaCtrl : MasterRow
    {
        /// <summary>The id of the lottery. The server's products for this lottery contain the same id as their group key.</summary>
        public int Id { get; private set; }
        public string? EventBanner { get; private set; }
        public int SortId { get; private set; }
        /// <summary>The bundle that contains the introductory page of the lottery; null if there is no such page.</summary>
        public string? Introduction { get; private set; }

        // Up to five advertised characters: "chara_banner" is the id of the character, and "chara_name" the picture behind the text about his skill.
        [Key("chara_banner_1")] public string? CharaBanner1 { get; private set; }
        [Key("chara_text_1")] public string? CharaText1 { get; private set; }
        [Key("chara_name_1")] public string? CharaName1 { get; private set; }
        [Key("chara_banner_2")] public string? CharaBanner2 { get; private set; }
        [Key("chara_text_2")] public string? CharaText2 { get; private set; }
        [Key("chara_name_2")] public string? CharaName2 { get; private set; }
        [Key("chara_banner_3")] public string? CharaBanner3 { get; private set; }
        [Key("chara_text_3")] public string? CharaText3 { get; private set; }
        [Key("chara_name_3")] public string? CharaName3 { get; private set; }
        [Key("chara_banner_4")] public string? CharaBanner4 { get; private set; }
        [Key("chara_text_4")] public string? CharaText4 { get; private set; }
        [Key("chara_name_4")] public string? CharaName4 { get; private set; }
        [Key("chara_banner_5")] public string? CharaBanner5 { get; private set; }
        [Key("chara_text_5")] public string? CharaText5 { get; private set; }
        [Key("chara_name_5")] public string? CharaName5 { get; private set; }

        public string? OtherIntroduction { get; private set; }
        /// <summary>The name of a picture in the bundle "uigacha".</summary>
        public string? BannerImg { get; private set; }
        public string? BannerText { get; private set; }

        /// <summary>The number of draws in a set of ten that are certain to have the rarity <see cref="FixedRarity"/>.</summary>
        public int FixedCount { get; private set; }
        public int FixedRarity { get; private set; }
        public bool Redrawable { get; private set; }
        public List<int> PickupCreatures { get; private set; } = [];

        /// <summary>The id of the dungeon that the player must clear before using the lottery; 0 for none.</summary>
        public int DungeonClearRestriction { get; private set; }
        public bool IsShut => DungeonClearRestriction != 0 && !GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)DungeonClearRestriction).IsCleared();

        /// <summary>The id of the area whose points pay for the draws; 0 for none.</summary>
        public int EventArea { get; private set; }
        [Key("price")] public int SinglePrice { get; private set; }

        /// <summary>
        /// The id of the currency that limits the number of draws. Each player receives <see cref="VcDefaultAmount"/> units once, and each draw costs one unit.
        /// </summary>
        public int VcType { get; private set; }
        public string? VcAchievementKey { get; private set; }
        public int VcDefaultAmount { get; private set; }
    }
}
