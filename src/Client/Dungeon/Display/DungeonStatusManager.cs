using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The party at a glance: whoever leads in full, and a small plate for each member.</summary>
public sealed class DungeonStatusManager : Component
{
    const float FullSp = 100, animeDurationTime = 2;

    /// <summary>What the mascot says of the party's doings, and of surprises, by the game core's numbers.</summary>
    static readonly Dictionary<int, MESSAGE_MD_DUNGEON> comments = new()
    {
        [0] = DIVU_MSG_NORMAL, [1] = DIVU_MSG_LOST_WAY, [2] = DIVU_MSG_FIND_ITEM, [3] = DIVU_MSG_FIND_MONSTER, [4] = DIVU_MSG_RUNABOUT,
        [5] = DIVU_MSG_FIND_STAIR, [6] = DIVU_MSG_SEARCH_STAIR, [7] = DIVU_MSG_GOTO_UNKICK_ROOM, [8] = DIVU_MSG_SEARCH_UNKICK_ROOM,
        [9] = DIVU_MSG_ANOTHER_ROOM, [10] = DIVU_MSG_PANIC, [11] = DIVU_MSG_ANOTHER_ROOM, [12] = DIVU_MSG_FIND_RESCUE, [13] = DIVU_MSG_SEARCH_RESCUE,
        [15] = DIVU_MSG_PARTY_DEAD, [16] = DIVU_MSG_MONSTER_HOUSE, [17] = DIVU_MSG_FULL_ITEM, [18] = DIVU_MSG_ANOTHER_ROOM,
        [19] = DIVU_MSG_FIND_ESCAPE, [20] = DIVU_MSG_TRAP, [21] = DIVU_MSG_SEARCH_STAIR,
    };

    static readonly string[] dimmedZeros = ["000", "00", "0"];

    double animeStartTime = double.NegativeInfinity;

    public DungeonMemberPlate[] plates_ { get; set; } = [];
    public Image leaderIcon_ { get; set; } = null!;
    public Image leaderHPBar_ { get; set; } = null!;
    public Image leaderSPBar_ { get; set; } = null!;
    public Image leaderBellyBar_ { get; set; } = null!;
    public Label leaderName_ { get; set; } = null!;
    public Label leaderLevel_ { get; set; } = null!;
    public Label leaderHP_ { get; set; } = null!;
    public Label leaderMaxHP_ { get; set; } = null!;
    public Label leaderSP_ { get; set; } = null!;
    public Label itemBagCountNumber_ { get; set; } = null!;

    /// <summary>How many skill points have just been won.</summary>
    public Label textPlusSP_ { get; set; } = null!;
    /// <summary>The mascot's comment.</summary>
    public Label bazookaStatus_ { get; set; } = null!;

    /// <summary>The member that is shown in full.</summary>
    [NotAuthored] public int leaderNo { get; private set; }

    public void UpdateStatus()
    {
        var view = GameData.Instance.viewData_;
        itemBagCountNumber_.Text = $"{view.itemBagCount}/{view.itemBagUsefulSize}";
        foreach (var (no, plate) in plates_.Index()) plate.Show(view, no);
        SetLeaderParameter(view.currentFaceIndex);
        updateDivuAnime();
    }

    /// <summary>A surprise is not talked over.</summary>
    public void updateDivuAnime()
    {
        if (Clock.Now >= animeStartTime + animeDurationTime) Comment(GameData.Instance.viewData_.bazookaMode);
    }

    public void InterruptBazookaAnime()
    {
        animeStartTime = Clock.Now;
        Comment(GameData.Instance.viewData_.interruptBazookaMode);
    }

    public void SetLeaderParameter(int no)
    {
        var view = GameData.Instance.viewData_;
        leaderNo = no;
        if (view.XID[no] == 0) return;
        leaderIcon_.Sprite = FaceOf(view.index[no]);
        Fill(leaderHPBar_, view.hp[no], view.maxhp[no]);
        Fill(leaderSPBar_, view.sp[no], FullSp);
        Fill(leaderBellyBar_, view.belly[no], view.maxbelly[no]);
        leaderName_.Text = KorvoV8.GetStringByKorvoCharArray(view.name0, no);
        leaderLevel_.Text = $"Lv.{view.level[no]}";
        leaderHP_.Text = get_hitpoint_text(view.hp[no]);
        leaderMaxHP_.Text = $"/{view.maxhp[no]}";
        leaderSP_.Text = $"{view.sp[no]}";
    }

    public void SetStatusLongtap(bool enable) { }

    public void makePlusSPEffect(int points)
    {
        if (points < 1) return;
        textPlusSP_.Text = $"+{points}";
        textPlusSP_.Object.ScaleTo(1, 0.3f).From(0);
        textPlusSP_.Object.ScaleTo(0, 0.3f).After(1.5f);
    }

    /// <summary>Four digits, of which zeros in front do not catch the eye.</summary>
    static string get_hitpoint_text(int hp)
    {
        int digits = hp.ToString().Length;
        return digits > dimmedZeros.Length ? $"{hp}" : $"<color=#718ca0>{dimmedZeros[digits - 1]}</color>{hp}";
    }

    internal static void Fill(Image bar, float value, float most) => bar.Fill = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;

    internal static Sprite? FaceOf(uint creature)
    {
        uint thumbnail = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)creature).ThumbnailId;
        return IconManager.GetCharaIcon("UI_Face_" + GameData.Instance.ConvertKorvoString(thumbnail));
    }

    void Comment(int mode)
    {
        if (comments.TryGetValue(mode, out var text)) bazookaStatus_.Text = Words.Of(text);
    }
}
