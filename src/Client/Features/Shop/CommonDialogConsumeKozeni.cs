using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Shop;

/// <summary>Shows a price, and what the player has before and after. The caller must check that the player can afford it.</summary>
public sealed class CommonDialogConsumeKozeni : DialogContent<CommonDialogConsumeKozeni.Param>
{
    public const string Layout = "system/CommonDialogConsumeKozeni", ChoosingLayout = "system/CommonDialogConsumeKozeniEx";

    bool reactsToSlider;
    Param param_ = null!;

    /// <summary>What the player pays with: money, jewels, or points of any kind.</summary>
    public enum Kind { Kozeni, Vestrel, SupportPoint }

    public sealed class Param
    {
        public Kind Kind { get; init; }
        public int Amount { get; init; }
        public int Before { get; init; }
        public int After { get; init; }

        // All members from here on are only needed if the player chooses the quantity.
        public uint itemIndex { get; init; }
        /// <summary>The product whose picture is shown if there is no item.</summary>
        public UiaCachePaymentProduct.CProduct? Product { get; init; }
        /// <summary>The price of one piece, if the player can buy several.</summary>
        public int MultiPrice { get; init; }
        public int MultiMaxValue { get; init; }
        public int MultiMinValue { get; init; } = 1;
        /// <summary>The quantity that the player has chosen.</summary>
        public int ResultValue { get; set; }
    }

    public Label AmountText { get; set; } = null!;
    public Label BeforeText { get; set; } = null!;
    public Label AfterText { get; set; } = null!;
    public Label KindText { get; set; } = null!;
    public Image IconImage { get; set; } = null!;
    public SceneObject LawButton { get; set; } = null!;

    public bool SliderMode { get; set; }
    public Label? NowValueText { get; set; }
    public Label? MinValueText { get; set; }
    public Label? MaxValueText { get; set; }
    public Image? ShopItemImage { get; set; }
    public ItemThumbnail? itemThumb_ { get; set; }
    public Slider? ItemQuantityBar { get; set; }

    static GameData Data => GameData.Instance;

    protected override void Fill(Param param)
    {
        param_ = param;
        reactsToSlider = true;
        AmountText.Text = $"{param_.Amount:N0}";
        BeforeText.Text = $"{param_.Before:N0}";
        AfterText.Text = $"{param_.After:N0}";
        ShowKind();
        if (SliderMode) ShowQuantityChoice();
    }

    void ShowQuantityChoice()
    {
        MinValueText!.Text = Data.GetNumberText(param_.MultiMinValue, GameData.COLOR_TYPE.NORMAL);
        MaxValueText!.Text = Data.GetNumberText(param_.MultiMaxValue, GameData.COLOR_TYPE.NORMAL);
        bool isItem = param_.itemIndex != 0;
        itemThumb_!.Object.Active = isItem;
        if (isItem)
        {
            // Show an item with the values that all new items of this type have.
            var newItem = new Item();
            newItem.ReadAwakeBaseParameterByIndex((int)param_.itemIndex);
            itemThumb_.Item = newItem;
        }
        SetQuantity(1);
    }

    public void OnChangeValue(float position)
    {
        if (reactsToSlider) SetQuantity((int)MathF.Round(position * param_.MultiMaxValue));
    }

    public void OnAddValue() => SetQuantity(param_.ResultValue + 1);
    public void OnSubValue() => SetQuantity(param_.ResultValue - 1);

    /// <summary>Closes the dialog with "yes". If the player has chosen a quantity, first asks him to confirm the total price.</summary>
    public void OnOkButtonClick()
    {
        if (!SliderMode)
        {
            CloseWithYes();
            return;
        }
        AskAboutTotalPrice().Done(button =>
        {
            bool agrees = button == 0;
            if (agrees && IsAlive) CloseWithYes();
        });
    }

    void CloseWithYes() => Get<CommonDialog>()!.Close(buttonId: 0);

    Promise<int> AskAboutTotalPrice()
    {
        // "Vestrel" are jewels.
        bool paysWithJewels = param_.Kind == Kind.Vestrel;
        var question = paysWithJewels ? SHOP_FANCTION__DIALOG_CONFIRMATION : SHOP_POINT__DIALOG_CONFIRMATION_2;
        int quantity = param_.ResultValue;
        int totalPrice = param_.MultiPrice * quantity;
        string text = Words.Of(question, ("price", totalPrice), ("num", quantity), ("product", param_.Product?.Name ?? ""));
        return CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, text);
    }

    public void OnLawButtonClick() => LegalNotice.Open();

    void ShowKind()
    {
        // "Kozeni" is money, and "Vestrel" are jewels.
        var (icon, name) = param_.Kind switch
        {
            Kind.Kozeni => ("Ui_Result_Kozeni_Icon", SHOP_LIST__TEXT_CONSUMPTION_KOZENI),
            Kind.Vestrel => ("Ui_VestrelIcon", SHOP_LIST__TEXT_CONSUMPTION_VESTREL),
            _ => ("Ui_SupportPointIcon", SHOP_LIST__TEXT_CONSUMPTION_POINT),
        };
        IconImage.Sprite = IconManager.GetIcon("ui", icon);
        KindText.Text = Words.Of(name);
        // This button opens the legal notice about sales. Only sales for jewels need it.
        LawButton.Active = param_.Kind == Kind.Vestrel;
    }

    void SetQuantity(int quantity)
    {
        if (quantity == param_.ResultValue) return;
        param_.ResultValue = Math.Min(Math.Max(quantity, param_.MultiMinValue), param_.MultiMaxValue);
        Redraw();
    }

    void Redraw()
    {
        int quantity = param_.ResultValue;
        ShowTotalPrice(param_.MultiPrice * quantity);
        NowValueText!.Text = Data.GetNumberText(quantity, GameData.COLOR_TYPE.NORMAL);
        if (itemThumb_!.Item is { } item)
        {
            item.Count = quantity;
            itemThumb_.Redraw();
        }
        ShowPicture();
        ItemQuantityBar!.Value = param_.MultiMaxValue > 0 ? (float)quantity / param_.MultiMaxValue : 0;
    }

    void ShowTotalPrice(int totalPrice)
    {
        int moneyLeft = param_.Before - totalPrice;
        AmountText.Text = Data.GetNumberText(totalPrice, GameData.COLOR_TYPE.NOT_CHANGE);
        AfterText.Text = Data.GetNumberText(moneyLeft, GameData.COLOR_TYPE.NORMAL);
    }

    /// <summary>Shows the picture of a product that is not an item, such as more room for characters. Items have a thumbnail instead.</summary>
    void ShowPicture()
    {
        bool isItem = param_.itemIndex != 0;
        bool showsPicture = !isItem && param_.Product != null;
        ShopItemImage!.Object.Active = showsPicture;
        if (showsPicture) ShopItemImage.Sprite = IconManager.GetItemIcon(param_.Product!.shopPayCtrl?.Thumbnail ?? "");
    }
}
