using Quorlane.Client.Items;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>The small texts over an item.</summary>
public sealed partial class ItemThumbnail
{
    void WriteTexts()
    {
        bool counts = ShowNumber && item_ is { IsCrystal: false, Count: >= 0 };
        string count = counts ? (Selected ? "/" : "x") + item_!.Count : "";
        bool levels = ShowLevel && item_ != null && HasLevel(item_);
        bool isGear = item_ is { IsWeapon: true } or { IsArmor: true };
        WriteCount(counts, count);
        Write("Select", counts && Selected, $"{item_?.Select}");
        Write("Price", ShowPrice && item_?.Price > 0, $"{item_?.Price}");
        Write("GearLevel", levels && isGear, $"Lv{item_?.Level,2}/{item_?.MaxLevel,2}");
        Write("Level", levels && !isGear, $"Lv{item_?.Level}");
        Write("Name", ShowName, item_?.Name);
        Write("Dungeon", EmojiText != "", EmojiText);
        Write("OnName", ShowOnName && item_ != null, item_?.TextName);
    }

    static bool HasLevel(Item item) => item.Id != 0 && item.IsShowLevel() && !item.IsBoxed && !item.IsHomeItem && item.Level >= 1
        && !(item.IsConsumableKind || item.IsCrystal || item.IsGimmick);
}
