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
    (uint Character, dg.terrain.Index Dungeon) iconsShownFor;
    int lastSkillPoints;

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
    /// <summary>The sign "All". Despite the "Off" in its name, it is visible while the player gives orders to all members.</summary>
    public SceneObject manualModePlateOff_ { get; set; } = null!;
    /// <summary>The sign "One". It is visible while the player gives orders only to the leader.</summary>
    public SceneObject manualModePlateOn_ { get; set; } = null!;

    // Clearer names for some members above, which the layout fills.
    SceneObject EmptyStomachSign => objHaraEmpty;
    SceneObject NoSkillReadySign => leaderSkill0Icon_;
    SceneObject SkillReadySign => leaderSkill2Icon_;
    SceneObject OrdersToAllSign => manualModePlateOff_;
    SceneObject OrdersToLeaderSign => manualModePlateOn_;
    Image Background => leaderStatusBG_;
    Image[] MemberPictures => leaderIcon_;

    /// <param name="isNewLeader">Whether the leader has just changed. The gauges then show the new values without an animation.</param>
    public void Show(KorvoMainPanelViewData view, int memberIndex, dg.terrain.Index dungeonTerrain, bool isNewLeader)
    {
        ShowGauges(view, memberIndex, isNewLeader);
        ShowTexts(view, memberIndex);
        ShowSigns(view, memberIndex);
        if (iconsShownFor != (view.index[memberIndex], dungeonTerrain)) ShowIconsAndPicture(view.index[memberIndex], memberIndex, dungeonTerrain);
    }

    void ShowGauges(KorvoMainPanelViewData view, int memberIndex, bool isNewLeader)
    {
        var maxLife = view.maxhp[memberIndex];
        float life = maxLife > 0 ? Math.Clamp((float)view.hp[memberIndex] / maxLife, 0, 1) : 0;
        if (isNewLeader) leaderHPBar_.Jump(life);
        else leaderHPBar_.GoTo(life);
        leaderHPBar_.hpGauge_.Color = DungeonStatusManager.LifeColor(view, memberIndex);
        DungeonStatusManager.Fill(leaderSPBar_, view.sp[memberIndex], DungeonStatusManager.FullSp);
        DungeonStatusManager.Fill(leaderBellyBar_, view.belly[memberIndex], view.maxbelly[memberIndex]);
        bool hasGainedManyPoints = !isNewLeader && view.sp[memberIndex] >= lastSkillPoints + ManyPoints;
        if (hasGainedManyPoints) FlashPanel();
        lastSkillPoints = view.sp[memberIndex];
    }

    void ShowTexts(KorvoMainPanelViewData view, int memberIndex)
    {
        // The game core sends each name, and its pronunciation (kana), in three parts.
        leaderName_.Text = KorvoV8.GetStringByKorvoNameArray(view.name0, view.name1, view.name2, memberIndex);
        leaderKana_.Text = KorvoV8.GetStringByKorvoNameArray(view.kana0, view.kana1, view.kana2, memberIndex);
        leaderLevel_.Text = $"Lv.{view.level[memberIndex]}";
        leaderLevel_.Color = DungeonStatusManager.LevelColor(view);
        leaderHP_.Text = DungeonStatusManager.get_hitpoint_text(view.hp[memberIndex]);
        leaderMaxHP_.Text = $"/{view.maxhp[memberIndex]}";
        leaderSP_.Text = $"{view.sp[memberIndex]}";
        leaderBelly_.Text = $"{view.belly[memberIndex]}";
        leaderMaxBelly_.Text = $"/{view.maxbelly[memberIndex]}";
        leaderBelly_.Color = DungeonStatusManager.BellyColor(view.belly[memberIndex]);
        leaderBellyBar_.Color = leaderBelly_.Color;
    }

    void ShowSigns(KorvoMainPanelViewData view, int memberIndex)
    {
        EmptyStomachSign.Active = view.belly[memberIndex] == 0;
        bool canUseSkill = view.skillShotFlag[memberIndex] != 0;
        NoSkillReadySign.Active = !canUseSkill;
        SkillReadySign.Active = canUseSkill;
        Background.Sprite = IconManager.GetIcon("uidungeon", BackgroundName + SuffixForState(view, memberIndex));
        bool isHelperOfOtherPlayer = view.sukettoFlag[memberIndex] != 0;
        GuestLine.Active = isHelperOfOtherPlayer;
        // In the mode "ScrambleMove", the player gives orders to each member, and not only to the leader.
        bool givesOrdersToAll = view.leaderChangeEnableMode == KorvoConst.LeaderChangeEnableMode.ScrambleMove;
        OrdersToAllSign.Active = givesOrdersToAll;
        OrdersToLeaderSign.Active = !givesOrdersToAll;
        foreach (var (index, picture) in MemberPictures.Index()) picture.Object.Active = index == memberIndex;
    }

    /// <summary>Returns the suffix of the sprite name for the background, which shows the state of the leader.</summary>
    static string SuffixForState(KorvoMainPanelViewData view, int memberIndex)
    {
        if (DungeonStatusManager.IsDying(view, memberIndex) || DungeonStatusManager.IsHungry(view.belly[memberIndex])) return "_Dying";
        if ((view.pinchFlag[memberIndex] & UnwellFlag) != 0) return "_Bad";
        return view.skillShotFlag[memberIndex] != 0 ? "_SpAttack" : "";
    }

    public void ShowPlus(int points)
    {
        textPlusSP_.Text = $"+{points}";
        textPlusSP_.Object.StopTweens();
        textPlusSP_.Object.ScaleTo(1, 0.3f).From(0);
        textPlusSP_.Object.ScaleTo(0, 0.3f).After(1.5f);
    }

    void ShowIconsAndPicture(uint character, int memberIndex, dg.terrain.Index dungeonTerrain)
    {
        iconsShownFor = (character, dungeonTerrain);
        var creature = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)character);
        var characterTerrain = (dg.terrain.Index)creature.Terrain[0];
        leaderClassIcon_.Sprite = IconManager.GetClassIcon((dg.xclass.Index)creature.Xclass);
        leaderTZoneIcon_.Sprite = IconManager.GetTerrainIcon(characterTerrain);
        terrainEffect.Active = characterTerrain == dungeonTerrain;
        if (loadedPictures[memberIndex] == character) return;
        loadedPictures[memberIndex] = character;
        var picture = leaderIcon_[memberIndex];
        string pictureName = "LEADER_THUMBNAIL_" + GameData.Instance.ConvertKorvoString(creature.ThumbnailId);
        picture.Show(IconManager.GetLargeImage(pictureName, picture.Object));
    }

    void FlashPanel()
    {
        imagePlusSpEffect_.FadeTo(0.6f, 0.2f).From(0);
        imagePlusSpEffect_.FadeTo(0, 0.2f).After(0.5f);
    }
}
