using Quorlane.Client.Items;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>Shows an amount of the premium currency as an icon that looks like the icon of an item.</summary>
public sealed class VestrelThumbnail : Component
{
    public Label numberText_ { get; set; } = null!;
    public Label nameText_ { get; set; } = null!;
    public bool ShowNumber { get; set; } = true;
    public bool ShowNumberYellow { get; set; }
    public bool ShowName { get; set; } = true;
    public bool ShowDetailOnClick { get; set; } = true;
    public bool ShowDetailOnLongTap { get; set; } = true;
    /// <summary>Whether the icon is dimmed, for example because the player already has the reward.</summary>
    public bool ShowDisable { get; set; }

    /// <param name="thumbnailName">The name of the sprite; null to keep the current one.</param>
    public void Set(int count, string? thumbnailName)
    {
        nameText_.Object.Active = ShowName;
        numberText_.Object.Active = ShowNumber;
        numberText_.Text = ShowNumberYellow ? $"<color=#fecc45>x{count}</color>" : $"x{count}";
        if (thumbnailName != null) Object.Part<Image>("VestrelImage").Sprite = IconManager.GetItemIcon(thumbnailName);
        if (ShowDetailOnClick) UIUtility.SetEventListener(Get<AppButton>()?.Click, OpenDetail);
        if (Get<LongTapable>() is { } longTap)
        {
            longTap.Enabled = ShowDetailOnLongTap;
            if (ShowDetailOnLongTap) UIUtility.SetEventListener(longTap.OnLongTap, OpenDetail);
        }
        Paint("Flame", Theme.Color(ShowDisable ? "thumb-frame-disabled" : "thumb-frame"));
        Paint("Base", Shaded(Theme.Color("plate-other")));
        Paint("VestrelImage", Shaded(Color.White));
    }

    Color Shaded(Color color) => ShowDisable ? (color * 0.5f).WithAlpha(1) : color;

    void Paint(string part, Color color)
    {
        if (Object.FindPath(part)?.Get<Image>() is { } image) image.Color = color;
    }

    static void OpenDetail()
    {
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        var item = new Item();
        item.ReadBaseParameterByIndex(Const.ItemIndex.RECONSTRUCTION_POINT);
        GroundItemDetailCraft.Open(new() { Param = new object?[] { item, null }, UriParam = { ["Type"] = "vestrel" } });
    }
}
