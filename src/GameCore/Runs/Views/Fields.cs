using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Converts values to the types that the client's records have: short numbers, flags and texts of fixed length.</summary>
static class Fields
{
    /// <summary>Returns the state of an item, as far as the player may know it, in bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public static uint Flags(this Item item, Run run)
    {
        int flags = 0;
        if (run.Guises.IsIdentified(item.Type)) flags |= KorvoConst.ItemFlag.NameIdentified;
        if (item.IsGoods) flags |= KorvoConst.ItemFlag.ShopGoods;
        if (item.IsTainted) flags |= KorvoConst.ItemFlag.Cursed;
        if (item.IsBlessed) flags |= KorvoConst.ItemFlag.Blessed;
        // Companions must not use a kept item on their own.
        if (item.IsKept) flags |= KorvoConst.ItemFlag.NoUseAutoFlag;
        return (uint)flags;
    }

    /// <summary>Returns the name under which the party knows a type of item. Until the party has identified the type, this is a made-up name.</summary>
    public static string KnownNameOf(this Run run, ItemType type) => run.Guises.NameOf(type);

    public static short Short(int value) => (short)Math.Clamp(value, short.MinValue, short.MaxValue);

    public static void Fill(this IEnumerable<Skill> skills, uint[] keys)
    {
        int place = 0;
        foreach (var skill in skills.Take(keys.Length)) keys[place++] = skill.Key();
    }

    public static void Write(this string text, char[] to) => KorvoV8.SetStringToKorvoCharArray(text, to);
    public static void Write(this string text, char[,] to, int row) => KorvoV8.SetStringToKorvoCharArray(text, to, row);
}
