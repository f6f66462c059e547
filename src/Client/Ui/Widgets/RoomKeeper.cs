namespace Quorlane.Client.Ui.Widgets;

/// <summary>Somebody who welcomes the player to a room, and laughs or looks at them as the motions say.</summary>
public sealed class RoomKeeper : Component
{
    /// <summary>The code of the character.</summary>
    public string Person { get; set; } = "";
    public Image npcImageBase_ { get; set; } = null!;
    /// <summary>The same picture with open eyes, over the laughing one.</summary>
    public Image npcImage_1 { get; set; } = null!;

    protected override void OnCreate()
    {
        npcImageBase_.Show(IconManager.GetLargeImage($"st_{Person}_fine", Object));
        npcImage_1.Show(IconManager.GetLargeImage($"st_{Person}", Object));
    }
}
