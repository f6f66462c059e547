using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Brings values into the form that the fields of records have.</summary>
static class Fields
{
    /// <summary>What the party knows of a thing, in bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public static uint Flags(this Item item, Run run) => (uint)(
        (run.Guises.Knows(item.Type) ? KorvoConst.ItemFlag.NameIdentified : 0) | (item.IsGoods ? KorvoConst.ItemFlag.ShopGoods : 0)
        | (item.IsTainted ? KorvoConst.ItemFlag.Cursed : 0) | (item.IsBlessed ? KorvoConst.ItemFlag.Blessed : 0)
        | (item.IsKept ? KorvoConst.ItemFlag.NoUseAutoFlag : 0));

    public static short Short(int value) => (short)Math.Clamp(value, short.MinValue, short.MaxValue);

    public static void Fill(this IEnumerable<Skill> skills, uint[] keys)
    {
        int place = 0;
        foreach (var skill in skills.Take(keys.Length)) keys[place++] = skill.Key();
    }

    public static void Write(this string text, char[] to) => KorvoV8.SetStringToKorvoCharArray(text, to);
    public static void Write(this string text, char[,] to, int row) => KorvoV8.SetStringToKorvoCharArray(text, to, row);
}
