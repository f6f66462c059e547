namespace Quorlane.Client.Dungeon;

/// <summary>The panel that shows all values of the party's leader.</summary>
public sealed class DungeonLeaderPanel : Component
{
    const string BackgroundName = "UI_Dungeon_Leader_Status_Base";
    const int UnwellFlag = 2;

    /// <summary>The lowest gain of skill points that makes the panel flash. A normal attack brings fewer.</summary>
    const int ManyPoints = 10;

    readonly uint[] loadedPictures = new uint[KorvoMainPanelViewData.MP];
    /// <summary>The character and the terrain of the dungeon for which the icons were last updated.</summary>
    (uint Character, dg.terrain.Index Dungeon) introduced;
    int last_sp;

    public Image leaderStatusBG_ { get; set; } = null!;
    /// <summary>The large pictures of all members, in the order of the party. Only the leader's picture is visible.</summary>
    public Image[] leaderIcon_ { get; set; } = [];
    public Image leaderClassIcon_ { get; set; } = null!;
    public Image leaderTZoneIcon_ { get; set; } = null!;
    /// <summary>A glow behind the icon of the leader's terrain. It is visible if the dungeon has the same terrain.</summary>
    public SceneObject terrainEffect { get; set; } = null!;
    public TrailGauge leaderHPBar_ { get; set; } = null!;
    public Image leaderSPBar_ { get; set; } = null!;
    public Image leaderBellyBar_ { get; set; } = null!;
    public Label leaderName_ { get; set; } = null!;
    public Label leaderKana_ { get; set; } = null!;
    public Label leaderLevel_ { get; set; } = null!;
    public Label leaderHP_ { get; set; } = null!;
    public Label leaderMaxHP_ { get; set; } = null!;
    public Label leaderSP_ { get; set; } = null!;
    public Label leaderBelly_ { get; set; } = null!;
    public Label leaderMaxBelly_ { get; set; } = null!;
    public SceneObject GuestLine { get; set; } = null!;
    /// <summary>Blinks while the stomach of the leader is empty.</summary>
    public SceneObject objHaraEmpty { get; set; } = null!;
    /// <summary>The sign that the leader cannot use any skill now. While the leader can use one, <see cref="leaderSkill2Icon_"/> is visible instead.</summary>
    public SceneObject leaderSkill0Icon_ { get; set; } = null!;
    public SceneObject leaderSkill2Icon_ { get; set; } = null!;
    /// <summary>A light that flashes when the leader gets many skill points at once.</summary>
    public SceneObject imagePlusSpEffect_ { get; set; } = null!;
    public Label textPlusSP_ { get; set; } = null!;
    /// <summary>
    /// The sign that the player gives orders to all members. While only the leader gets orders, <see cref="manualModePlateOn_"/> is visible instead.
    /// </summary>
    public SceneObject manualModePlateOff_ { get; set; } = null!;
    public SceneObject manualModePlateOn_ { get; set; } = null!;

    /// <param name="dungeon">The terrain of the dungeon.</param>
    /// <param name="isNew">
    /// Whether another member has just become the leader. The gauges then show the values of this member at once, without an animation.
    /// </param>
    public void Show(KorvoMainPanelViewData view, int no, dg.terrain.Index dungeon, bool isNew)
    {
        ShowGauges(view, no, isNew);
        ShowTexts(view, no);
        ShowSigns(view, no);
        if (introduced != (view.index[no], dungeon)) Introduce(view.index[no], no, dungeon);
    }

    void ShowGauges(KorvoMainPanelViewData view, int no, bool isNew)
    {
        float life = view.maxhp[no] > 0 ? Math.Clamp((float)view.hp[no] / view.maxhp[no], 0, 1) : 0;
        if (isNew) leaderHPBar_.Jump(life);
        else leaderHPBar_.GoTo(life);
        leaderHPBar_.hpGauge_.Color = DungeonStatusManager.LifeColor(view, no);
        DungeonStatusManager.Fill(leaderSPBar_, view.sp[no], DungeonStatusManager.FullSp);
        DungeonStatusManager.Fill(leaderBellyBar_, view.belly[no], view.maxbelly[no]);
        if (!isNew && view.sp[no] >= last_sp + ManyPoints) FlashPanel();
        last_sp = view.sp[no];
    }

    void ShowTexts(KorvoMainPanelViewData view, int no)
    {
        leaderName_.Text = KorvoV8.GetStringByKorvoNameArray(view.name0, view.name1, view.name2, no);
        leaderKana_.Text = KorvoV8.GetStringByKorvoNameArray(view.kana0, view.kana1, view.kana2, no);
        leaderLevel_.Text = $"Lv.{view.level[no]}";
        leaderLevel_.Color = DungeonStatusManager.LevelColor(view);
        leaderHP_.Text = DungeonStatusManager.get_hitpoint_text(view.hp[no]);
        leaderMaxHP_.Text = $"/{view.maxhp[no]}";
        leaderSP_.Text = $"{view.sp[no]}";
        leaderBelly_.Text = $"{view.belly[no]}";
        leaderMaxBelly_.Text = $"/{view.maxbelly[no]}";
        leaderBelly_.Color = DungeonStatusManager.BellyColor(view.belly[no]);
        leaderBellyBar_.Color = leaderBelly_.Color;
    }

    void ShowSigns(KorvoMainPanelViewData view, int no)
    {
        objHaraEmpty.Active = view.belly[no] == 0;
        bool isReady = view.skillShotFlag[no] != 0;
        leaderSkill0Icon_.Active = !isReady;
        leaderSkill2Icon_.Active = isReady;
        leaderStatusBG_.Sprite = IconManager.GetIcon("uidungeon", BackgroundName + StateOf(view, no));
        GuestLine.Active = view.sukettoFlag[no] != 0;
        manualModePlateOff_.Active = view.leaderChangeEnableMode == KorvoConst.LeaderChangeEnableMode.ScrambleMove;
        manualModePlateOn_.Active = !manualModePlateOff_.Active;
        foreach (var (place, picture) in leaderIcon_.Index()) picture.Object.Active = place == no;
    }

    /// <summary>Returns the suffix of the sprite name for the background, which shows the state of the leader.</summary>
    static string StateOf(KorvoMainPanelViewData view, int no)
    {
        if (DungeonStatusManager.IsDying(view, no) || DungeonStatusManager.IsHungry(view.belly[no])) return "_Dying";
        if ((view.pinchFlag[no] & UnwellFlag) != 0) return "_Bad";
        return view.skillShotFlag[no] != 0 ? "_SpAttack" : "";
    }

    public void ShowPlus(int points)
    {
        textPlusSP_.Text = $"+{points}";
        textPlusSP_.Object.StopTweens();
        textPlusSP_.Object.ScaleTo(1, 0.3f).From(0);
        textPlusSP_.Object.ScaleTo(0, 0.3f).After(1.5f);
    }

    void Introduce(uint character, int no, dg.terrain.Index dungeon)
    {
        introduced = (character, dungeon);
        var creature = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)character);
        var home = (dg.terrain.Index)creature.Terrain[0];
        leaderClassIcon_.Sprite = IconManager.GetClassIcon((dg.xclass.Index)creature.Xclass);
        leaderTZoneIcon_.Sprite = IconManager.GetTerrainIcon(home);
        terrainEffect.Active = home == dungeon;
        if (loadedPictures[no] == character) return;
        loadedPictures[no] = character;
        leaderIcon_[no].Show(IconManager.GetLargeImage("LEADER_THUMBNAIL_" + GameData.Instance.ConvertKorvoString(creature.ThumbnailId), leaderIcon_[no].Object));
    }

    void FlashPanel()
    {
        imagePlusSpEffect_.FadeTo(0.6f, 0.2f).From(0);
        imagePlusSpEffect_.FadeTo(0, 0.2f).After(0.5f);
    }
}
