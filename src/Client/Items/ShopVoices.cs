namespace Quorlane.Client.Items;

/// <summary>The names of the voices that the shopkeeper speaks in the workshop.</summary>
static class ShopVoices
{
    /// <summary>Spoken when the player opens a list of recipes.</summary>
    public const string RecipesOpened = "VO_102_SHOP_02";
    public const string TooFewMaterials = "VO_102_SHOP_03";
    public const string TooLittleMoney = "VO_102_SHOP_04";
    /// <summary>Spoken when the player has paid, and the work on an item begins.</summary>
    public const string WorkBegins = "VO_102_SHOP_05";
    /// <summary>Spoken when the finished item is visible.</summary>
    public const string ItemFinished = "VO_102_SHOP_06";
    /// <summary>Spoken when an item has become better. One of the two is chosen at random.</summary>
    public const string Praise = "VO_102_SHOP_13", OtherPraise = "VO_102_SHOP_14";
}
