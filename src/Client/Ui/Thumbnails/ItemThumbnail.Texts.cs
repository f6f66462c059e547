namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>This part of the class writes the small texts over the item.</summary>
public sealed partial class ItemThumbnail
{
    void WriteTexts()
    {
        bool counts = ShowNumber && item_ is { IsCrystal: false, Count: >= 0 };
        bool levels = ShowLevel && item_ != null && HasLevel(item_);
        bool isGear = item_ is { IsWeapon: true } or { IsArmor: true };
        // If a name covers the icon, there is no room for the large number of selected items. Write this number before the slash instead.
        string many = !Selected ? "x" : ShowOnName ? $"{item_?.Select}/" : "/";
        WriteCount(counts ? $"{many}{item_!.Count}" : null);
        Write("Select", counts && Selected && !ShowOnName ? $"{item_!.Select}" : null);
        Write("Price", ShowPrice && item_?.Price > 0 ? $"{item_.Price:#,0}" : null);
        Write("GearLevel", levels && isGear ? $"Lv{item_!.Level,2}/{item_.MaxLevel,2}" : null);
        Write("Level", levels && !isGear ? $"Lv{item_!.Level}" : null);
        Write("Name", ShowName ? item_?.Name : null);
        Write("Dungeon", EmojiText != "" ? EmojiText : null);
        Write("Reason", Reason);
        Write("OnName", !ShowOnName ? null : Disable ? $"<color=#7c8499>{item_?.TextName}</color>" : item_?.TextName);
    }

    static bool HasLevel(Item item) => item.Id != 0 && item.IsShowLevel() && !item.IsBoxed && !item.IsHomeItem && item.Level >= 1
        && !(item.IsConsumableKind || item.IsCrystal || item.IsGimmick);
}
