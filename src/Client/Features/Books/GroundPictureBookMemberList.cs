using Quorlane.Client.Characters;
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The picture book of characters. The details show a character at the highest level that is possible for its rarity.</summary>
public sealed class GroundPictureBookMemberList : GroundPictureBook
{
    private protected override IReadOnlyList<Order> Orders { get; } =
    [
        new(CATALOG_MEMBER_LIST__TEXT_TZ, entry => entry.Creature.Terrain[0] << 8 | entry.Creature.Terrain[1]),
        new(CATALOG_MEMBER_LIST__TEXT_CLASS, entry => entry.Creature.Xclass),
        new(CATALOG_MEMBER_LIST__TEXT_NAME, entry => entry.Creature.SortIdForName),
    ];

    private protected override MESSAGE_MD_COMMON Caption => CATALOG_MEMBER_LIST__CAPTION;

    public override SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(ScrollList.ScrollView.Content, active: true);
        var entry = (PictureBookEntry)item.Data!;
        row.Get<GroundPictureBookMemberListContent>()!.Show(entry, () => Open(entry));
        return row;
    }

    private protected override List<PictureBookEntry> ReadEntries() => PictureBookLib.ReadCharacters();
    private protected override void ClearNew(dg.creature.Index creature) => GameData.Instance.ClearPartyBookNewIconFlag(creature);

    void Open(PictureBookEntry entry)
    {
        MarkAsSeen(entry);
        int[] levels = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL).intValue;
        GroundCharacterDetailBase.Open(entry.ReadAt(levels[entry.Creature.Rarity]), new() { IsUnowned = true });
    }
}

/// <summary>A row of the picture book. It shows a character, or only a number if the player has never had that character.</summary>
public sealed class GroundPictureBookMemberListContent : Component
{
    [NotAuthored] public Action? OnChoose { get; set; }

    /// <summary>The parts that are hidden if the player has never had the character.</summary>
    public SceneObject Sheet { get; set; } = null!;
    public SceneObject ThumbnailBlank { get; set; } = null!;
    public SceneObject NewBalloonImage { get; set; } = null!;
    public CharacterThumbnail Thumbnail { get; set; } = null!;
    public Label NumberText { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label ClassText { get; set; } = null!;
    public Image TerrainIconImage { get; set; } = null!;
    public RarityUI RarityRoot { get; set; } = null!;

    public void Choose() => OnChoose?.Invoke();

    public void Show(PictureBookEntry entry, Action choose)
    {
        var creature = entry.Creature;
        // Characters have the same states as monsters. All states after "Encount" mean that the player has had the character.
        bool isOwned = entry.State > GroundPictureBookMonsterDetail.Mode.Encount;
        OnChoose = choose;
        Get<AppButton>()!.Interactable = isOwned;
        Sheet.Active = isOwned;
        ThumbnailBlank.Active = !isOwned;
        NewBalloonImage.Active = entry.IsNew;
        NumberText.Text = $"No.{creature.SortId[0]}";
        NameText.Text = Words.Of(CATALOG_MEMBER_LIST__TEXT_UNKNOWN_NAME);
        if (isOwned) ShowCharacter(entry.Character, creature);
    }

    void ShowCharacter(PartyStatus character, dg.creature.DataInfo creature)
    {
        Thumbnail.Mode = CharacterThumbnail.ViewMode.Easy;
        Thumbnail.PartyStatus = character;
        NameText.Text = character.Name;
        ClassText.Text = GameData.Instance.GetClassName((dg.xclass.Index)creature.Xclass);
        TerrainIconImage.Sprite = IconManager.GetTerrainIcon(character.Terrain);
        RarityRoot.SetRarity(creature.Rarity);
    }
}
