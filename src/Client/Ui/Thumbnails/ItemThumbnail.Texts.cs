namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class writes the small texts over the item.</summary>
public sealed partial class ItemThumbnail
{
    void WriteTexts()
    {
        WriteCounts();
        Write("Price", ShowPrice && item_?.Price > 0 ? $"{item_.Price:#,0}" : null);
        WriteLevel();
        Write("Name", ShowName ? item_?.Name : null);
        // EmojiText is the name of a dungeon. It can contain emoji.
        Write("Dungeon", EmojiText != "" ? EmojiText : null);
        Write("Reason", Reason);
        // TextName is the name of the item for icons. The label "OnName" shows it on the picture.
        string? shortName = item_?.TextName;
        if (Disable) shortName = $"<color=#7c8499>{shortName}</color>";
        Write("OnName", ShowOnName ? shortName : null);
    }

    void WriteCounts()
    {
        // The Count of a crystal is its level, so do not show it as a number of items.
        bool showsCount = ShowNumber && item_ != null && !item_.IsCrystal && item_.Count >= 0;
        // Hide the number of selected items if ShowOnName is set, because the short name is then written at the same place.
        bool showsSelectedCount = showsCount && Selected && !ShowOnName;
        WriteCount(showsCount ? $"{PrefixOfCount}{item_!.Count}" : null);
        Write("Select", showsSelectedCount ? $"{item_!.Select}" : null);
    }

    void WriteLevel()
    {
        bool showsLevel = ShowLevel && item_ != null && HasLevel(item_);
        bool isGear = item_ != null && (item_.IsWeapon || item_.IsArmor);
        Write("GearLevel", showsLevel && isGear ? $"Lv{item_!.Level,2}/{item_.MaxLevel,2}" : null);
        Write("Level", showsLevel && !isGear ? $"Lv{item_!.Level}" : null);
    }

    /// <summary>The text before the number of items in a stack: "x" in "x5". If the player has selected 2 of 5 items, "2/" in "2/5".</summary>
    string PrefixOfCount
    {
        get
        {
            if (!Selected) return "x";
            // Usually, a larger text shows the "2" of "2/5", and this text only shows "/5". With ShowOnName, this text shows all of it.
            bool hasLargerText = !ShowOnName;
            return hasLargerText ? "/" : $"{item_?.Select}/";
        }
    }

    static bool HasLevel(Item item)
    {
        if (item.Id == 0 || item.Level < 1 || !item.IsShowLevel()) return false;
        if (item.IsBoxed || item.IsHomeItem) return false;
        return !item.IsConsumableKind && !item.IsCrystal && !item.IsGimmick;
    }
}
