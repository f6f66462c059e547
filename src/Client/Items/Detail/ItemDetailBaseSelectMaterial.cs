using static Quorlane.Client.GameData.COLOR_TYPE;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>Shows a price in materials, money and junk points. Everything that the player lacks is red.</summary>
public sealed class ItemDetailBaseSelectMaterial : Component
{
    readonly List<MaterialSlot> slots = [];

    /// <summary>The slot for the first material, which is copied for the other materials.</summary>
    public MaterialSlot FirstSlot { get; set; } = null!;
    public Label kozeni_ { get; set; } = null!;
    public Label garakuta_ { get; set; } = null!;

    /// <param name="counts">How many pieces of each material are needed. Materials with 0 are not shown.</param>
    /// <returns>The text that says what the player lacks; null if he has enough of everything.</returns>
    public string? Setup(IEnumerable<uint> materials, IEnumerable<uint> counts, int money, int junk = 0)
    {
        var neededMaterials = materials.Zip(counts, (material, count) => (Material: material, Count: count)).Where(needed => needed.Count > 0);
        bool hasMaterials = ShowMaterials([.. neededMaterials]);
        bool hasMoney = ShowPrice(kozeni_, money, GameData.Instance.GetMoney());
        bool hasJunk = ShowPrice(garakuta_, junk, GameData.Instance.GetGarakutaPoint());
        // Return a text that tells the player what he lacks; null if he has enough of everything.
        if (!hasMaterials) return Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MATERIAL);
        if (!hasMoney) return Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MONEY);
        return hasJunk ? null : Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_GARAKUTA);
    }

    /// <returns>Whether the player has enough of all materials.</returns>
    bool ShowMaterials(List<(uint Material, uint Count)> needed)
    {
        if (slots.Count == 0) slots.Add(FirstSlot);
        while (slots.Count < needed.Count) slots.Add(FirstSlot.Object.Copy(FirstSlot.Object.Parent!).Get<MaterialSlot>()!);
        bool hasAll = true;
        foreach (var (i, slot) in slots.Index())
        {
            slot.Object.Active = i < needed.Count;
            if (i >= needed.Count) continue;
            bool hasEnough = slot.Show(needed[i].Material, (int)needed[i].Count);
            if (!hasEnough) hasAll = false;
        }
        return hasAll;
    }

    static bool ShowPrice(Label label, int price, int owned)
    {
        label.Text = GameData.Instance.GetNumberText(price, owned < price ? DOWN : NORMAL);
        return owned >= price;
    }
}
