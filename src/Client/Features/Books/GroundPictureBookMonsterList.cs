using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Client.Features.Books.GroundPictureBookMonsterDetail;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The picture book of monsters. Bosses have a tab of their own.</summary>
public sealed class GroundPictureBookMonsterList : GroundPictureBook
{
    const int Zako = 0, Boss = 1;

    int category_;

    public CommonTab Tab { get; set; } = null!;

    private protected override IReadOnlyList<Order> Orders { get; } =
    [
        new(CATALOG_MONSTER_LIST__TEXT_TYPE, entry => entry.Creature.Type[0] << 8 | entry.Creature.Type[1]),
        new(CATALOG_MONSTER_LIST__TEXT_DEFEAT_COUNT, entry => -entry.DefeatCount),
        new(CATALOG_MONSTER_LIST__TEXT_NAME, entry => entry.Creature.SortIdForName),
    ];

    private protected override MESSAGE_MD_COMMON Caption => CATALOG_MONSTER_LIST__CAPTION;

    public override void OnStartFrame(FrameOption opt)
    {
        category_ = Zako;
        Tab.SetTabNumber(Zako);
        base.OnStartFrame(opt);
    }

    public void OnClickTab(int category)
    {
        if (category == category_) return;
        category_ = category;
        Redraw();
        ScrollList.ResetScrollBar(true);
    }

    public override SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(ScrollList.ScrollView.Content, active: true);
        var entry = (PictureBookEntry)item.Data!;
        row.Get<GroundPictureBookMonsterListContent>()!.Show(entry, () => Open(entry));
        return row;
    }

    private protected override List<PictureBookEntry> ReadEntries() => PictureBookLib.ReadMonsters();
    private protected override void ClearNew(dg.creature.Index creature) => GameData.Instance.ClearCreatureBookNewIconFlag(creature);

    private protected override bool IsListed(PictureBookEntry entry)
    {
        bool isBoss = ((dg.creature.Flags)entry.Creature.Flags).HasFlag(dg.creature.Flags.FLAGS_BOSS);
        return isBoss == (category_ == Boss);
    }

    void Open(PictureBookEntry entry)
    {
        MarkAsSeen(entry);
        GroundPictureBookMonsterDetail.Open(new(entry.State, entry.Creature, GroundPictureBookMonsterListContent.TextOf(entry.DefeatCount))
        {
            OnClickLeftButton = (detail, _) => Turn(detail, entry, -1), OnClickRightButton = (detail, _) => Turn(detail, entry, 1),
        });
    }

    /// <summary>Shows the next or the previous monster that the player has met. After the last one comes the first.</summary>
    void Turn(GroundPictureBookMonsterDetail detail, PictureBookEntry current, int step)
    {
        detail.Close();
        int index = Shown.IndexOf(current);
        do index = (index + step + Shown.Count) % Shown.Count;
        while (Shown[index].State == Mode.Unkwnon);
        Open(Shown[index]);
        ScrollTo(index);
    }

    void ScrollTo(int index)
    {
        float distanceFromTop = index / MathF.Max(1, Shown.Count - 1);
        // A scroll view is at 1 when it shows the top of the list, and at 0 when it shows the end.
        ScrollList.ScrollView.NormalizedPosition = new(0, 1 - distanceFromTop);
    }
}

/// <summary>A row of the picture book, with as much about a monster as the player knows.</summary>
public sealed class GroundPictureBookMonsterListContent : Component
{
    /// <summary>The list shows the number of victories with this many digits, such as "0012".</summary>
    const int CountLength = 4;

    [NotAuthored] public Action? OnChoose { get; set; }

    public Image BgLine { get; set; } = null!;
    public SceneObject Sheet { get; set; } = null!;
    public SceneObject ThumbnailBlank { get; set; } = null!;
    public SceneObject NewBalloonImage { get; set; } = null!;
    public EnemyThumbnail Thumbnail { get; set; } = null!;
    public Label NumberText { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label DefeatCountText { get; set; } = null!;
    public SceneObject[] Types { get; set; } = [];

    /// <summary>Returns the number of victories with four digits. The leading zeros are dimmed.</summary>
    public static string TextOf(int defeatCount)
    {
        string digits = defeatCount == 0 ? "" : $"{Math.Min(defeatCount, PictureBookEntry.DEFEAT_LIMIT)}";
        string zeros = new('0', CountLength - digits.Length);
        return $"<color=#718ca0ff>{zeros}</color>" + (digits == "" ? "" : $"<color=#00aaf8ff>{digits}</color>");
    }

    public void Choose() => OnChoose?.Invoke();

    public void Show(PictureBookEntry entry, Action choose)
    {
        bool isMet = entry.State != Mode.Unkwnon;
        OnChoose = choose;
        Get<AppButton>()!.Interactable = isMet;
        Thumbnail.Object.Active = isMet;
        ThumbnailBlank.Active = !isMet;
        NewBalloonImage.Active = entry.IsNew;
        ShowProgress(entry);
        ShowTexts(entry, isMet);
        // "Encount" means that the player has met the monster. The states after it mean that he has beaten it.
        ShowTypes(entry.Creature, isBeaten: entry.State > Mode.Encount);
    }

    /// <summary>Shows by colours whether the player has beaten the monster, and whether often enough to complete its entry.</summary>
    void ShowProgress(PictureBookEntry entry)
    {
        Sheet.Active = entry.State == Mode.Complete;
        Thumbnail.Thumbnail = GameData.Instance.ConvertKorvoString(entry.Creature.ThumbnailId);
        BgLine.Color = Theme.Color(entry.State switch { Mode.Complete => "gold", Mode.Defeat => "teal", _ => "shadow" });
    }

    void ShowTexts(PictureBookEntry entry, bool isMet)
    {
        uint numberInBook = entry.Creature.SortId[0];
        NumberText.Text = $"No.{numberInBook}";
        DefeatCountText.Text = TextOf(entry.DefeatCount);
        string name = entry.Creature.Message;
        NameText.Text = isMet ? name : Words.Of(CATALOG_MONSTER_DETAIL__TEXT_UNKNOWN_NAME);
    }

    /// <summary>Shows the monster's types, which the player only learns by beating it.</summary>
    void ShowTypes(dg.creature.DataInfo creature, bool isBeaten)
    {
        foreach (var (i, badge) in Types.Index()) ShowType(badge, isBeaten ? (dg.creature.Type)creature.Type[i] : dg.creature.Type.TYPE_NONE);
    }
}
