using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>The player's points for a special event, with buttons that open the event's page and the lottery for the points.</summary>
public sealed class EventPointPanel : Component
{
    world.area.DataInfo area_ = new();

    public Label PointText { get; set; } = null!;
    public Image PointIcon { get; set; } = null!;

    public void Redraw(world.area.DataInfo area)
    {
        area_ = area;
        Object.Active = area.IsSpecialEvent;
        if (!area.IsSpecialEvent) return;
        PointIcon.Sprite = IconManager.GetIcon("icon", GameData.Instance.GetEventIconName((world.area.Index)area.Index));
        PointText.Text = $"{UiaData.Instance.GetEventPoint((world.area.Index)area.Index):#,0}";
    }

    public void OnPointsClick() => GroundMain.SetFrame($"menu/MapSpecialArea?Area={area_.Index}");

    public void OnGachaButtonClick()
    {
        if (SkMasterData.Instance.GetTargetGachaId((world.area.Index)area_.Index) is > 0 and var lottery) GroundMain.SetFrame($"Gacha/GachaLottery2?gachaId={lottery}");
    }
}
