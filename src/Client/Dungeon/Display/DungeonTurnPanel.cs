using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Dungeon;

/// <summary>The face of a character or monster in the order of turns. A tap on the face shows where in the dungeon this being is.</summary>
public sealed class DungeonTurnPanel : Component
{
    const uint CreatureBits = 0xFFFFFF;

    public EnemyThumbnail Face { get; set; } = null!;
    /// <summary>The background of the face. It has different colours for characters and monsters.</summary>
    public Image Ground { get; set; } = null!;
    public SceneObject Guest { get; set; } = null!;
    public SceneObject NextMark { get; set; } = null!;

    [NotAuthored] public uint Xid { get; private set; }
    /// <summary>The species that the panel shows, as the game core has sent it.</summary>
    [NotAuthored] public uint SpeciesData { get; private set; }
    [NotAuthored] public bool IsNext { get => NextMark.Active; set => NextMark.Active = value; }

    /// <param name="speciesData">The species in the lower 24 bits. The panel ignores the other bits.</param>
    public void Show(uint speciesData, uint xid)
    {
        Xid = xid;
        SpeciesData = speciesData;
        // Only the lower bits contain the species.
        var creature = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)(speciesData & CreatureBits));
        Face.Thumbnail = GameData.Instance.ConvertKorvoString(creature.ThumbnailId);
        // Only characters have a class. Monsters have none.
        bool isCharacter = creature.Xclass != 0;
        Ground.Color = Theme.Color(isCharacter ? "teal" : "coral");
        Guest.Active = GameData.Instance.IsSuketto((int)xid);
    }

    public void OnClickPanelIcon()
    {
        if (GameData.Instance.dungeon is { IsInputEnable: true }) GameData.Highlight(Xid);
    }
}
