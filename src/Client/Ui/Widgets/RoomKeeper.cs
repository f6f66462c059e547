namespace Quorlane.Client.Ui.Widgets;

/// <summary>A character who welcomes the player to a room, such as the shop, with a laughing or a normal face.</summary>
public sealed class RoomKeeper : Component
{
    /// <summary>The name of the character, as in the names of the pictures: "st_" followed by this name.</summary>
    public string Person { get; set; } = "";
    /// <summary>The picture of the room keeper with a laughing face.</summary>
    public Image npcImageBase_ { get; set; } = null!;
    /// <summary>The picture of the room keeper with a normal face. It covers the picture with the laughing face.</summary>
    public Image npcImage_1 { get; set; } = null!;

    protected override void OnCreate()
    {
        npcImageBase_.Show(IconManager.GetLargeImage($"st_{Person}_fine", Object));
        npcImage_1.Show(IconManager.GetLargeImage($"st_{Person}", Object));
    }
}
