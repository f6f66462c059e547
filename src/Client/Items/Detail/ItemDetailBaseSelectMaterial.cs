using static Quorlane.Client.GameData.COLOR_TYPE;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>What something costs: materials, money and junk points. Whatever the player lacks is red.</summary>
public sealed class ItemDetailBaseSelectMaterial : Component
{
    readonly List<MaterialSlot> slots = [];

    /// <summary>Is copied for each further material.</summary>
    public MaterialSlot FirstSlot { get; set; } = null!;
    public Label kozeni_ { get; set; } = null!;
    public Label garakuta_ { get; set; } = null!;

    /// <param name="counts">0 for an empty place.</param>
    /// <returns>What the player hears who lacks some of it.</returns>
    public string? Setup(IEnumerable<uint> materials, IEnumerable<uint> counts, int money, int junk = 0)
    {
        var needed = materials.Zip(counts).Where(material => material.Second > 0).ToList();
        if (slots.Count == 0) slots.Add(FirstSlot);
        while (slots.Count < needed.Count) slots.Add(FirstSlot.Object.Copy(FirstSlot.Object.Parent!).Get<MaterialSlot>()!);
        bool suffices = true;
        foreach (var (i, slot) in slots.Index())
        {
            slot.Object.Active = i < needed.Count;
            if (i < needed.Count) suffices &= slot.Show(needed[i].First, (int)needed[i].Second);
        }
        bool hasMoney = Write(kozeni_, money, GameData.Instance.GetMoney()), hasJunk = Write(garakuta_, junk, GameData.Instance.GetGarakutaPoint());
        return !suffices ? Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MATERIAL) : !hasMoney ? Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_MONEY)
            : !hasJunk ? Words.Of(CRAFT_CREAT__TEXT_CAUTION_WARNING_SHORT_GARAKUTA) : null;
    }

    static bool Write(Label label, int price, int owned)
    {
        label.Text = GameData.Instance.GetNumberText(price, owned < price ? DOWN : NORMAL);
        return owned >= price;
    }
}
