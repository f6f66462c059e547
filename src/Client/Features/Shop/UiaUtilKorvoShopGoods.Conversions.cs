using System.Globalization;
using Quorlane.Client.Backend;
using static Quorlane.Records.KorvoShopGoodsParameter;
using static Quorlane.Records.SkConst;

namespace Quorlane.Client.Features.Shop;

// Converts articles of the shop into records of the game core. The server names an article by its key and four checksums, such as "123__0__0__0__0".
public sealed partial class UiaUtilKorvoShopGoods
{
    const string Separator = "__";
    const int RareFrom = 4;
    /// <summary>The type of jewels, which the records call "magic".</summary>
    const short Type_Jewels = Type_Magic;

    /// <summary>Converts a present or a result of a purchase or a lottery, as the server sends it.</summary>
    public static KorvoShopGoodsParameter CreateKorvoShopGoodsParameter(SkJsonNode sjn, int price)
    {
        // An "item_type" other than 0 means jewels. The server adds them to the player's account itself.
        bool isJewels = sjn["item_type"].AsInt != 0;
        if (isJewels) return NothingToHandOut();
        // Despite its name, "item_value" contains the type of the article.
        var presentType = (PRESENT_TYPE)sjn["item_value"].AsInt;
        var article = CreateFromName(sjn["item_name"].AsString, _GetKorvoShopGoodsType(presentType));
        article.Amount = sjn["item_count"].AsInt;
        // With level 0, the game core chooses the level of the character.
        article.level = (short)(IsOnlyForFusion(article) ? 0 : 1);
        article.price = price;
        article.userParam = (uint)sjn["id"].AsLong;
        return article;
    }

    /// <summary>Returns whether the article is a character that is only used to strengthen other characters.</summary>
    static bool IsOnlyForFusion(KorvoShopGoodsParameter article) =>
        article.type == Type_Creature && CharacterDataOf(article).CompositType != (byte)dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;

    /// <summary>Converts the characters that a lottery has drawn. Moves the first rare character to the end, so that it is shown last.</summary>
    public static List<KorvoShopGoodsParameter> CreateKorvoShopGoodsParameterList(SkJsonNode? sjn, string keyName, int price) =>
        DrawnFrom(sjn, keyName, price, Type_Creature);

    /// <summary>Converts what was drawn from a box. The first rare character moves to the end, so that it is shown last.</summary>
    public static List<KorvoShopGoodsParameter> CreateKorvoShopGoodsParameterListForBox(SkJsonNode? sjn, string keyName, int price) =>
        DrawnFrom(sjn, keyName, price, Type_Creature, Type_Item);

    public static KorvoShopGoodsParameter CreateKorvoShopGoodsParameter(SkMasterData.CMstShopDaily shopDaily, int price, int type) => new()
    {
        type = (short)type, index = ParseKey(shopDaily.Label), Amount = shopDaily.Amount, level = (short)shopDaily.Level, price = price,
        // Despite its name, this field contains the index of the article's mark. The game core does not use it.
        TZorRarityOffset = (byte)GameData.Instance.ConvertIndexByLabel(shopDaily.MarkLabel),
        // magic0 to magic3 are checksums of the article. They are passed on unchanged.
        magic0 = shopDaily.Magic0, magic1 = shopDaily.Magic1, magic2 = shopDaily.Magic2, magic3 = shopDaily.Magic3,
    };

    public static KorvoShopGoodsParameter CreateKorvoShopGoodsParameter(SkMasterData.CMstShopSupport shopSupport, int price, int type) => new()
    {
        type = (short)type, index = ParseKey(shopSupport.Label), Amount = shopSupport.Amount, price = price,
        // magic0 to magic3 are checksums of the article. They are passed on unchanged.
        magic0 = shopSupport.Magic0, magic1 = shopSupport.Magic1, magic2 = shopSupport.Magic2, magic3 = shopSupport.Magic3,
    };

    public static KorvoShopGoodsParameter CreateKorvoShopGoodsParameter(SkMasterData.CMstShopEvent shopEvent) => new()
    {
        type = shopEvent.Type == SkMasterData.CMstShopEvent.Character ? Type_Creature : Type_Item, index = ParseKey(shopEvent.Label),
        Amount = shopEvent.Amount, level = (short)shopEvent.Level, price = shopEvent.Price,
        // magic0 to magic3 are checksums of the article. They are passed on unchanged.
        magic0 = shopEvent.Magic0, magic1 = shopEvent.Magic1, magic2 = shopEvent.Magic2, magic3 = shopEvent.Magic3,
    };

    /// <summary>Creates goods from the saved names of characters that the player has drawn in a lottery, so that he can receive them.</summary>
    public static List<KorvoShopGoodsParameter> CreateKorvoShopGoodsParameterForRedrawGacha(List<string> characterList) =>
        // If a name is missing, the player gets nothing for it.
        characterList.ConvertAll(name => name == null ? NothingToHandOut() : CreateCharacter(name, 1));

    /// <summary>Converts a possible prize of a lottery. The prize is a character.</summary>
    public static KorvoShopGoodsParameter CreateKorvoShopGoodsParameterForItemSet(SkJsonNode sjn) => CreateCharacter(sjn["name"].AsString, sjn["quantity"].AsInt);

    /// <summary>Returns the name under which a character from a lottery is saved: its key in the character table, and four checksums from the server.</summary>
    public static string ConvertMagicItemName(KorvoShopGoodsParameter param) =>
        string.Join(Separator, param.index, param.magic0, param.magic1, param.magic2, param.magic3);
    public static List<string> ConvertMagicItemNameList(List<KorvoShopGoodsParameter> param) => param.ConvertAll(ConvertMagicItemName);

    /// <summary>Returns an article for jewels. The game core hands out nothing for it, because the server keeps the jewels.</summary>
    static KorvoShopGoodsParameter NothingToHandOut() => new() { type = Type_Jewels };

    static KorvoShopGoodsParameter CreateCharacter(string? name, int count)
    {
        var article = CreateFromName(name, Type_Creature);
        article.Amount = count;
        article.level = 1;
        return article;
    }

    static List<KorvoShopGoodsParameter> DrawnFrom(SkJsonNode? sjn, string keyName, int price, params short[] types)
    {
        if (sjn == null) return [];
        var goods = sjn[keyName].Select(article => CreateKorvoShopGoodsParameter(article, price)).Where(article => types.Contains(article.type)).ToList();
        var firstRare = goods.Find(article => article.type == Type_Creature && CharacterDataOf(article).Rarity >= RareFrom);
        // Move the first rare character to the end, so that it is shown last.
        if (firstRare != null)
        {
            goods.Remove(firstRare);
            goods.Add(firstRare);
        }
        return goods;
    }

    static short _GetKorvoShopGoodsType(PRESENT_TYPE presentType) => presentType switch
    {
        PRESENT_TYPE.PRESENT_TYPE_ITEM => Type_Item,
        PRESENT_TYPE.PRESENT_TYPE_CREATURE => Type_Creature,
        PRESENT_TYPE.PRESENT_TYPE_RECIPE => Type_Recipe,
        PRESENT_TYPE.PRESENT_TYPE_MAGIC or PRESENT_TYPE.PRESENT_TYPE_VIRTUAL_MAGIC_STONE => Type_Jewels,
        _ => 0,
    };

    static KorvoShopGoodsParameter CreateFromName(string? name, short type)
    {
        var article = new KorvoShopGoodsParameter { type = type };
        // The name has five parts: the article's key in its table, and four checksums.
        if (name?.Split(Separator) is not [var row, var first, var second, var third, var fourth]) return article;
        article.index = _ConvertKorvoItemIndex(row, type);
        article.magic0 = ReadChecksum(first);
        article.magic1 = ReadChecksum(second);
        article.magic2 = ReadChecksum(third);
        article.magic3 = ReadChecksum(fourth);
        return article;

        static uint ReadChecksum(string part) => uint.TryParse(part, CultureInfo.InvariantCulture, out uint checksum) ? checksum : 0;
    }

    /// <summary>Returns the key of an article in its table.</summary>
    /// <param name="keyOrLabel">The key itself, or the label of the article in the table.</param>
    static uint _ConvertKorvoItemIndex(string keyOrLabel, short type)
    {
        if (int.TryParse(keyOrLabel, CultureInfo.InvariantCulture, out int index)) return (uint)index;
        // Look up the label in the table. Jewels and unknown goods are in no table, so return the number of their type instead.
        return type switch
        {
            Type_Jewels => (uint)Type_Jewels,
            0 => 0,
            _ => (uint)GameData.Instance.ConvertIndexByLabel(keyOrLabel),
        };
    }

    static uint ParseKey(string label) => uint.Parse(label, CultureInfo.InvariantCulture);
    static dg.creature.DataInfo CharacterDataOf(KorvoShopGoodsParameter character) => GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)character.index);
}
