using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>The screen that shows what the player gets at the current level, and how much room there is for characters and items.</summary>
public sealed class SupportLevelInformation : FrameBase
{
    public Label Level { get; set; } = null!;
    /// <summary>The next level at which the bag grows; empty if the bag does not grow any more.</summary>
    public Label Next { get; set; } = null!;
    public Label Stamina { get; set; } = null!;
    public Label Bag { get; set; } = null!;
    public Label Friends { get; set; } = null!;
    public Label Members { get; set; } = null!;
    public Label Things { get; set; } = null!;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(SUPPORT_LEVEL__CAPTION).Get();
        var data = GameData.Instance;
        var userLevel = data.GetUserLevelParameter();
        Level.Text = $"{userLevel.level}";
        Stamina.Text = $"{data.GetStaminaMax()}";
        int bagCapacity = userLevel.itemBagUsefulSize;
        Bag.Text = $"{bagCapacity}";
        Friends.Text = $"{UiaData.Instance.Player.Friend.Limit}";
        // "itemBagNextLevel" is the next level at which the bag grows, or 0 if it does not grow any more.
        Next.Text = userLevel.itemBagNextLevel == 0 ? "" : Words.Of(SUPPORT_LEVEL__TEXT_NEXT, ("n0", userLevel.itemBagNextLevel));
        ShowCharacterAndItemCounts();
    }

    public void OnExtendRoster() => Run(Extend(SkConst.EPaymentLabel.CHARA_EXTENSION));
    public void OnExtendWarehouse() => Run(Extend(SkConst.EPaymentLabel.ITEM_EXTENSION));

    async Routine Extend(SkConst.EPaymentLabel room)
    {
        await UiaData.Instance.WaysOut.Extend(room);
        ShowCharacterAndItemCounts();
    }

    void ShowCharacterAndItemCounts()
    {
        Members.Text = UsageOf(GameData.Instance.GetPartyWarehouseUsefulSize());
        Things.Text = UsageOf(GameData.Instance.GetItemWarehouseUsefulSize());
    }

    static string UsageOf(KorvoUsefulSizeParameter room) => $"{room.incount[0]}/{room.nowsize}";
}
