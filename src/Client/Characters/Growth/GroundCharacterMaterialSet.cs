using Quorlane.Client.Items;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Characters;

/// <summary>Shows what a character needs to grow: other characters or materials, and money. Its button starts the growth.</summary>
public sealed class GroundCharacterMaterialSet : Component
{
    /// <summary>The slots for the characters that are used up to strengthen another one. Empty if the growth needs materials instead.</summary>
    public CharacterThumbnail[] Helpers { get; set; } = [];

    public MaterialSlot[] Materials { get; set; } = [];

    public Label MoneyText { get; set; } = null!;
    public AppButton ExcuteButton { get; set; } = null!;
    public UiEvent OnPlaceClick { get; set; } = new();
    public UiEvent OnExcuteClick { get; set; } = new();

    protected override void OnCreate()
    {
        foreach (var helper in Helpers) helper.OnClick.Add(() => OnPlaceClick.Invoke());
        ExcuteButton.Click.Add(() => OnExcuteClick.Invoke());
    }

    /// <param name="slotCount">The highest number of helpers. Only this number of slots is visible.</param>
    public void ValueSet(IReadOnlyList<int> helpers, int money, PartyStatus learner, int slotCount)
    {
        foreach (var (slot, helperIcon) in Helpers.Index())
        {
            helperIcon.Object.Parent!.Active = slot < slotCount;
            var helper = slot < helpers.Count ? GameData.Instance.GetPartyStatusFromUniqueId(helpers[slot]) : null;
            // Mark the helpers that can raise the rank of the learner. If the learner is locked, show no marks.
            bool showsRankMark = helper != null && !learner.Lock;
            helperIcon.OverlayState = showsRankMark ? CharacterThumbnail.RankSignOf(helper!, learner) : CharacterThumbnail.OverlayStateType.None;
            helperIcon.PartyStatus = helper;
        }
        SetMoney(money);
        ExcuteButton.Interactable = helpers.Count > 0;
    }

    /// <summary>Shows what an awakening needs. The button is disabled while materials are missing, but not while money is missing.</summary>
    public void ValueSet(KorvoPartyAwakeResult awakening)
    {
        ExcuteButton.Interactable = true;
        foreach (var (slot, material, count) in Materials.Zip(awakening.materialIndex, awakening.materialCount))
        {
            bool isUsed = material != 0 && count > 0;
            slot.Object.Parent!.Active = isUsed;
            if (!isUsed) continue;
            bool hasEnough = slot.Show(material, count);
            if (!hasEnough) ExcuteButton.Interactable = false;
        }
        SetMoney(awakening.needVellin);
    }

    /// <summary>Shows the price. It has colours of its own, because the usual colours for numbers are hard to read on the dark plate.</summary>
    public void SetMoney(int money)
    {
        MoneyText.Text = GameData.Instance.GetNumberText(money, GameData.COLOR_TYPE.NORMAL);
        MoneyText.Color = Theme.Color(GameData.Instance.GetMoney() < money ? "coral" : "paper");
    }
}
