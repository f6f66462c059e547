using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows the state of the party: the leader's panel, a plate for each member, and the comments of the mascot.</summary>
public sealed class DungeonStatusManager : Component, IUpdate
{
    public const float FullSp = 100;
    const int HungryBelly = 20, PeckishBelly = 70;
    /// <summary>For how many seconds the mascot's comment on a surprise, such as a trap, stays visible.</summary>
    const float SurpriseTime = 2;
    const int CommentBits = 0xFF, DyingFlag = 1;

    static readonly string[] dimmedZeros = ["000", "00", "0"];

    int shownComment = -1, lastSurprise, lastOrdersMode;
    bool isSurpriseCommentShown;
    double surpriseStart;
    dg.terrain.Index terrain;

    public DungeonMemberPlate[] plates_ { get; set; } = [];
    public DungeonLeaderPanel Leader { get; set; } = null!;
    public DungeonMascot Mascot { get; set; } = null!;
    public Label itemBagCountNumber_ { get; set; } = null!;

    /// <summary>The party index of the leader, whose values the large panel shows; -1 before the first update.</summary>
    [NotAuthored] public int leaderNo { get; private set; } = -1;

    /// <summary>Called when a floor begins.</summary>
    public void InitStatus(dg.dungeon.DataInfo dungeon) => terrain = dungeon.TerrainIndex;

    public void UpdateStatus()
    {
        var view = GameData.Instance.viewData_;
        itemBagCountNumber_.Text = $"{view.itemBagCount}/{view.itemBagUsefulSize}";
        foreach (var (memberIndex, plate) in plates_.Index()) plate.Show(view, memberIndex, terrain);
        int leaderIndex = view.currentFaceIndex;
        // Until the panel of the leader is updated below, leaderNo is still the previous leader.
        bool isNewLeader = leaderIndex != leaderNo;
        if (isNewLeader && GameData.Instance.dungeon is { IsFloorPlayable_: true } screen) screen.SetLeaderChangeCutin();
        SetLeaderParameter(leaderIndex, isNewLeader);
        // Let the mascot comment on what the party is doing now.
        updateDivuAnime();
    }

    public void Update()
    {
        if (!isSurpriseCommentShown || Clock.Now < surpriseStart + SurpriseTime) return;
        isSurpriseCommentShown = false;
        // The mascot now comments again on what the party is doing.
        updateDivuAnime();
    }

    /// <summary>Lets the mascot comment on what the party is doing. A comment on a surprise is not interrupted.</summary>
    public void updateDivuAnime()
    {
        int commentId = GameData.Instance.viewData_.bazookaMode;
        if (isSurpriseCommentShown || shownComment == commentId) return;
        shownComment = commentId;
        Mascot.Comment(commentId);
    }

    /// <summary>Lets the mascot comment on a surprise, such as a trap. Does nothing if the last surprise was the same.</summary>
    public void InterruptBazookaAnime()
    {
        // "Bazooka" stands for the mascot. This value says how it comments on a surprise, such as a trap; 0 if there is none.
        int surprise = GameData.Instance.viewData_.interruptBazookaMode;
        if (surprise == 0 || surprise == lastSurprise) return;
        lastSurprise = surprise;
        // Only the lowest bits are the id of the mascot's comment.
        int commentId = surprise & CommentBits;
        shownComment = commentId;
        Mascot.Comment(commentId);
        isSurpriseCommentShown = true;
        surpriseStart = Clock.Now;
    }

    public void SetLeaderParameter(int memberIndex, bool isNewLeader)
    {
        var view = GameData.Instance.viewData_;
        leaderNo = memberIndex;
        // This mode says whether the player gives orders to each member, or only to the leader.
        var ordersMode = view.leaderChangeEnableMode;
        if (lastOrdersMode != ordersMode)
        {
            lastOrdersMode = ordersMode;
            // Show or hide the panel with the order of turns, which is only visible while the player gives orders to each member.
            GameData.Instance.dungeon!.turnPanelWindow_.UpdateTurnPanel();
        }
        bool isMemberInParty = view.XID[memberIndex] != 0;
        if (isMemberInParty) Leader.Show(view, memberIndex, terrain, isNewLeader);
    }

    /// <summary>Sets whether a long press on a member's plate opens the details of this member.</summary>
    public void SetStatusLongtap(bool enable)
    {
        foreach (var (memberIndex, plate) in plates_.Index())
            if (plate.Plate.Get<LongTapable>() is { } longTap) longTap.Enabled = enable && GameData.Instance.viewData_.XID[memberIndex] != 0;
    }

    public void makePlusSPEffect(int points)
    {
        if (points > 0) Leader.ShowPlus(points);
    }

    /// <summary>Returns the life points with four digits. Leading zeros are darker than the other digits.</summary>
    internal static string get_hitpoint_text(int hp)
    {
        hp = Math.Max(0, hp);
        int digits = hp.ToString().Length;
        return digits > dimmedZeros.Length ? $"{hp}" : $"<color=#718ca0>{dimmedZeros[digits - 1]}</color>{hp}";
    }

    internal static void Fill(Image bar, float value, float max) => bar.Fill = max > 0 ? Math.Clamp(value / max, 0, 1) : 0;

    internal static bool IsDying(KorvoMainPanelViewData view, int memberIndex) => (view.pinchFlag[memberIndex] & DyingFlag) != 0;

    internal static Color LifeColor(KorvoMainPanelViewData view, int memberIndex) => Theme.Color(IsDying(view, memberIndex) ? "coral" : "hp");

    internal static bool IsHungry(int belly) => belly <= HungryBelly;

    internal static Color BellyColor(int belly)
    {
        if (IsHungry(belly)) return Theme.Color("coral");
        return Theme.Color(belly <= PeckishBelly ? "hunger" : "hp");
    }

    /// <summary>Returns the suffix of the sprite name that shows how full a member is.</summary>
    internal static string BellySuffix(int belly, int maxBelly) => belly switch
    {
        <= 0 => "0",
        <= HungryBelly => "20",
        <= PeckishBelly => "50",
        _ => belly < maxBelly ? "Max" : "FullMax",
    };

    /// <summary>Returns the colour for levels. The tower ("Babel") has a colour of its own.</summary>
    internal static Color LevelColor(KorvoMainPanelViewData view) => Theme.Color(view.babelScoreEnableFlag != 0 ? "experience" : "amber");

    internal static Sprite? FaceOf(uint creature)
    {
        uint thumbnail = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)creature).ThumbnailId;
        return IconManager.GetCharaIcon("UI_Face_" + GameData.Instance.ConvertKorvoString(thumbnail));
    }
}
