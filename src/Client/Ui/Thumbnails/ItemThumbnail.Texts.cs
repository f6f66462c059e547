namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class writes the small texts over the item.</summary>
public sealed partial class ItemThumbnail
{
    void WriteTexts()
    {
        // The Count of a crystal is its level, so do not show it as a number of items.
        bool showsCount = ShowNumber && item_ != null && !item_.IsCrystal && item_.Count >= 0;
        bool showsLevel = ShowLevel && item_ != null && HasLevel(item_);
        bool isGear = item_ != null && (item_.IsWeapon || item_.IsArmor);
        // Despite its name, ShowOnName means that the short name is written over the icon.
        bool showsShortName = ShowOnName;
        WriteCount(showsCount ? $"{PrefixOfCount}{item_!.Count}" : null);
        Write("Select", showsCount && Selected && !showsShortName ? $"{item_!.Select}" : null);
        Write("Price", ShowPrice && item_?.Price > 0 ? $"{item_.Price:#,0}" : null);
        Write("GearLevel", showsLevel && isGear ? $"Lv{item_!.Level,2}/{item_.MaxLevel,2}" : null);
        Write("Level", showsLevel && !isGear ? $"Lv{item_!.Level}" : null);
        Write("Name", ShowName ? item_?.Name : null);
        // EmojiText is the name of a dungeon. It can contain emoji.
        Write("Dungeon", EmojiText != "" ? EmojiText : null);
        Write("Reason", Reason);
        string? shortName = item_?.TextName;
        if (Disable) shortName = $"<color=#7c8499>{shortName}</color>";
        Write("OnName", showsShortName ? shortName : null);
    }

    /// <summary>The text before the number of items in a stack, such as "x" in "x5". If the player has selected some of them, this is "2/" in "2/5".</summary>
    string PrefixOfCount
    {
        get
        {
            if (!Selected) return "x";
            // In "2/5", the 2 is the number of selected items. It is usually a larger text of its own, so this text is only the slash. An icon with a name has
            // no room for the larger text, so this text is "2/" there.
            return ShowOnName ? $"{item_?.Select}/" : "/";
        }
    }

    static bool HasLevel(Item item)
    {
        if (item.Id == 0 || item.Level < 1 || !item.IsShowLevel()) return false;
        if (item.IsBoxed || item.IsHomeItem) return false;
        return !item.IsConsumableKind && !item.IsCrystal && !item.IsGimmick;
    }
}
