using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows the state of the party: a panel with all values of the leader, a small plate for each member, and the comments of the mascot.</summary>
public sealed class DungeonStatusManager : Component, IUpdate
{
    public const float FullSp = 100;
    const int belly_warning_value = 20, belly_warning70_value = 70;
    const float animeDurationTime = 2;

    static readonly string[] dimmedZeros = ["000", "00", "0"];

    int bazooka_mode = -1, interruptBazookaModeL, lastMode;
    bool isInterruptBazookaAnime;
    double animeStartTime;
    dg.terrain.Index terrain;

    public DungeonMemberPlate[] plates_ { get; set; } = [];
    public DungeonLeaderPanel Leader { get; set; } = null!;
    public DungeonMascot Mascot { get; set; } = null!;
    public Label itemBagCountNumber_ { get; set; } = null!;

    /// <summary>The place in the party of the member whose values are all shown; -1 before the first update.</summary>
    [NotAuthored] public int leaderNo { get; private set; } = -1;

    /// <summary>Called when a floor begins.</summary>
    public void InitStatus(dg.dungeon.DataInfo dungeon) => terrain = dungeon.TerrainIndex;

    public void UpdateStatus()
    {
        var view = GameData.Instance.viewData_;
        itemBagCountNumber_.Text = $"{view.itemBagCount}/{view.itemBagUsefulSize}";
        foreach (var (no, plate) in plates_.Index()) plate.Show(view, no, terrain);
        bool isNew = view.currentFaceIndex != leaderNo;
        if (isNew && GameData.Instance.dungeon is { IsFloorPlayable_: true } screen) screen.SetLeaderChangeCutin();
        SetLeaderParameter(view.currentFaceIndex, is_no_anim: isNew);
        updateDivuAnime();
    }

    public void Update()
    {
        if (!isInterruptBazookaAnime || Clock.Now < animeStartTime + animeDurationTime) return;
        isInterruptBazookaAnime = false;
        updateDivuAnime();
    }

    /// <summary>Lets the mascot comment on what the party is doing. A comment on a surprise is not interrupted.</summary>
    public void updateDivuAnime()
    {
        int mode = GameData.Instance.viewData_.bazookaMode;
        if (isInterruptBazookaAnime || bazooka_mode == mode) return;
        Mascot.Comment(bazooka_mode = mode);
    }

    /// <summary>Lets the mascot comment on a surprise, such as a trap. The same comment is not repeated until there was a different one.</summary>
    public void InterruptBazookaAnime()
    {
        int surprise = GameData.Instance.viewData_.interruptBazookaMode;
        if (surprise == 0 || surprise == interruptBazookaModeL) return;
        interruptBazookaModeL = surprise;
        Mascot.Comment(bazooka_mode = surprise & 0xFF);
        isInterruptBazookaAnime = true;
        animeStartTime = Clock.Now;
    }

    public void SetLeaderParameter(int no, bool is_no_anim)
    {
        var view = GameData.Instance.viewData_;
        leaderNo = no;
        if (lastMode != view.leaderChangeEnableMode)
        {
            lastMode = view.leaderChangeEnableMode;
            GameData.Instance.dungeon!.turnPanelWindow_.UpdateTurnPanel();
        }
        if (view.XID[no] != 0) Leader.Show(view, no, terrain, is_no_anim);
    }

    /// <summary>Sets whether a long press on a member's plate opens the details of this member.</summary>
    public void SetStatusLongtap(bool enable)
    {
        foreach (var (no, plate) in plates_.Index())
            if (plate.Plate.Get<LongTapable>() is { } press) press.Enabled = enable && GameData.Instance.viewData_.XID[no] != 0;
    }

    public void makePlusSPEffect(int points)
    {
        if (points > 0) Leader.ShowPlus(points);
    }

    /// <summary>Returns the life as a number of four digits. Zeros in front are darker than the other digits.</summary>
    internal static string get_hitpoint_text(int hp)
    {
        hp = Math.Max(0, hp);
        int digits = hp.ToString().Length;
        return digits > dimmedZeros.Length ? $"{hp}" : $"<color=#718ca0>{dimmedZeros[digits - 1]}</color>{hp}";
    }

    internal static void Fill(Image bar, float value, float most) => bar.Fill = most > 0 ? Math.Clamp(value / most, 0, 1) : 0;

    internal static bool IsDying(KorvoMainPanelViewData view, int no) => (view.pinchFlag[no] & 1) != 0;

    internal static Color LifeColor(KorvoMainPanelViewData view, int no) => Theme.Color(IsDying(view, no) ? "coral" : "hp");

    internal static bool IsHungry(int belly) => belly <= belly_warning_value;

    internal static Color BellyColor(int belly) => Theme.Color(IsHungry(belly) ? "coral" : belly <= belly_warning70_value ? "hunger" : "hp");

    /// <summary>Returns how full a member is, in the form that is used in the names of pictures.</summary>
    internal static string BellyState(int belly, int most) =>
        belly <= 0 ? "0" : belly <= belly_warning_value ? "20" : belly <= belly_warning70_value ? "50" : belly < most ? "Max" : "FullMax";

    /// <summary>Returns the colour for levels. The tower has a different one, because characters have separate levels there.</summary>
    internal static Color LevelColor(KorvoMainPanelViewData view) => Theme.Color(view.babelScoreEnableFlag != 0 ? "experience" : "amber");

    internal static Sprite? FaceOf(uint creature)
    {
        uint thumbnail = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)creature).ThumbnailId;
        return IconManager.GetCharaIcon("UI_Face_" + GameData.Instance.ConvertKorvoString(thumbnail));
    }
}
