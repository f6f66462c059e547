/*
 * Copies the party's state from GameData's viewData_ into the widgets of the status display.
 * UpdateStatus is the full refresh: it writes the bag count, hands each plate its slot number,
 * then fills the leader's widgets through SetLeaderParameter. Nothing here polls, so the display
 * changes only when one of these methods is called. Fill and FaceOf are internal and static, so
 * they need no instance.
 */
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>The party at a glance: whoever leads in full, and a small plate for each member.</summary>
public sealed class DungeonStatusManager : Component
{
    /// <summary>
    /// SP has no maximum read from the view data, unlike HP and belly, so 25 SP fills a quarter of
    /// the bar.
    /// </summary>
    const float FullSp = 100;

    /// <summary>
    /// Indexed by the digit count minus one, so the order matters: the longest padding belongs to
    /// one-digit numbers.
    /// </summary>
    static readonly string[] dimmedZeros = ["000", "00", "0"];

    public DungeonMemberPlate[] plates_ { get; set; } = [];
    public Image? leaderIcon_ { get; set; }
    public Image? leaderHPBar_ { get; set; }
    public Image? leaderSPBar_ { get; set; }
    public Image? leaderBellyBar_ { get; set; }
    public Label? leaderName_ { get; set; }
    public Label? leaderLevel_ { get; set; }
    public Label? leaderHP_ { get; set; }
    public Label? leaderMaxHP_ { get; set; }
    public Label? itemBagCountNumber_ { get; set; }

    /// <summary>The member that is shown in full.</summary>
    [NotAuthored] public int leaderNo { get; private set; }

    public void UpdateStatus()
    {
        var view = GameData.Instance.viewData_;
        Write(itemBagCountNumber_, $"{view.itemBagCount}/{view.itemBagUsefulSize}");
        foreach (var (no, plate) in plates_.Index()) plate.Show(view, no);
        // Selects the slot in currentFaceIndex again, replacing one set by a direct call to
        // SetLeaderParameter.
        SetLeaderParameter(view.currentFaceIndex);
    }

    public void SetLeaderParameter(int no)
    {
        var view = GameData.Instance.viewData_;
        leaderNo = no;
        // An XID of 0 leaves the previous member's values in the widgets, although leaderNo has
        // already changed.
        if (view.XID[no] == 0) return;
        if (leaderIcon_ != null) leaderIcon_.Sprite = FaceOf(view.index[no]);
        Fill(leaderHPBar_, view.hp[no], view.maxhp[no]);
        Fill(leaderSPBar_, view.sp[no], FullSp);
        Fill(leaderBellyBar_, view.belly[no], view.maxbelly[no]);
        Write(leaderName_, KorvoV8.GetStringByKorvoCharArray(view.name0, no));
        Write(leaderLevel_, $"Lv.{view.level[no]}");
        Write(leaderHP_, get_hitpoint_text(view.hp[no]));
        Write(leaderMaxHP_, $"/{view.maxhp[no]}");
    }

    public void SetStatusLongtap(bool enable) { }
    public void InterruptBazookaAnime() { }

    /// <summary>Four digits, of which zeros in front do not catch the eye.</summary>
    static string get_hitpoint_text(int hp)
    {
        int digits = hp.ToString().Length;
        // 57 has two digits, so a dimmed "00" precedes it; 1234 stays as it is.
        return digits > dimmedZeros.Length ? $"{hp}" : $"<color=#718ca0>{dimmedZeros[digits - 1]}</color>{hp}";
    }

    internal static void Fill(Image? bar, float value, float most)
    {
        // A maximum of zero gives an empty bar instead of a division by zero.
        if (bar != null) bar.Fill = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;
    }

    internal static Sprite? FaceOf(uint creature)
    {
        uint thumbnail = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)creature).ThumbnailId;
        return IconManager.GetCharaIcon("UI_Face_" + GameData.Instance.ConvertKorvoString(thumbnail));
    }

    static void Write(Label? label, string text)
    {
        if (label != null) label.Text = text;
    }
}
