using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>Somebody in the order of turns. A tap shows where that is.</summary>
public sealed class DungeonTurnPanel : Component
{
    const uint CreatureBits = 0xFFFFFF;

    public EnemyThumbnail Face { get; set; } = null!;
    /// <summary>Lies under monsters.</summary>
    public Image Ground { get; set; } = null!;
    public SceneObject Guest { get; set; } = null!;
    public SceneObject NextMark { get; set; } = null!;

    [NotAuthored] public uint Xid { get; private set; }
    /// <summary>As whom it shows that one.</summary>
    [NotAuthored] public uint Data { get; private set; }
    [NotAuthored] public bool IsNext { get => NextMark.Active; set => NextMark.Active = value; }

    /// <param name="data">The species, below bits of which nothing is shown.</param>
    public void Show(uint data, uint xid)
    {
        Xid = xid;
        Data = data;
        var creature = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)(data & CreatureBits));
        Face.Thumbnail = GameData.Instance.ConvertKorvoString(creature.ThumbnailId);
        Ground.Color = Theme.Color(creature.Xclass != 0 ? "teal" : "coral");
        Guest.Active = GameData.Instance.IsSuketto((int)xid);
    }

    public void OnClickPanelIcon()
    {
        if (GameData.Instance.dungeon is { IsInputEnable: true }) GameData.PointOut(Xid);
    }
}
