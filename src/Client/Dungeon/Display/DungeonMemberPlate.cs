namespace Quorlane.Client.Dungeon;

/// <summary>The small plate that shows the state of one party member. It is empty if the party has fewer members.</summary>
public sealed class DungeonMemberPlate : Component
{
    const string FrameName = "UI_Dungeon_SubMember_Status_Frame";
    const string StomachName = "UI_Dungeon_Sub_Stomach_Hunger_";

    /// <summary>The character and the terrain of the dungeon for which the icons were last updated.</summary>
    (uint Character, dg.terrain.Index Dungeon) iconsShownFor;

    public Image Plate { get; set; } = null!;
    public SceneObject Member { get; set; } = null!;
    public SceneObject Blank { get; set; } = null!;
    public Image charaIcon_ { get; set; } = null!;
    public Image charaClassIcon_ { get; set; } = null!;
    public Image charaTZoneIcon_ { get; set; } = null!;
    /// <summary>A glow behind the icon of the member's terrain. It is visible if the dungeon has the same terrain.</summary>
    public SceneObject TerrainEffect { get; set; } = null!;
    public Image charaHPBar_ { get; set; } = null!;
    public Label charaHpText_ { get; set; } = null!;
    public Image charaSPBar_ { get; set; } = null!;
    public Image charaBellyIcon_ { get; set; } = null!;
    public Label charaBellyText_ { get; set; } = null!;
    public Label charaLevelText_ { get; set; } = null!;
    public SceneObject Guest { get; set; } = null!;
    /// <summary>Colours the member's face while the member is in danger or has fallen.</summary>
    public Image filter_ { get; set; } = null!;
    public SceneObject deadText_ { get; set; } = null!;
    /// <summary>Covers the plate of a living member who cannot lead the party.</summary>
    public SceneObject charaNotChange_ { get; set; } = null!;
    /// <summary>A light that is visible while the member can use a skill.</summary>
    public SceneObject charaSkillSpecial_ { get; set; } = null!;
    /// <summary>The frame around the member that is selected in a menu.</summary>
    public SceneObject Frame { get; set; } = null!;

    [NotAuthored] public bool IsCurrent { get => Frame.Active; set => Frame.Active = value; }

    public void Show(KorvoMainPanelViewData view, int memberIndex, dg.terrain.Index dungeonTerrain)
    {
        Member.Active = view.XID[memberIndex] != 0;
        Blank.Active = !Member.Active;
        Plate.Get<Control>()!.Interactable = Member.Active;
        bool isDead = view.hp[memberIndex] < 1;
        bool isLeader = memberIndex == view.currentFaceIndex;
        bool canLead = isLeader || view.leaderMode[memberIndex] != 0;
        Plate.Sprite = IconManager.GetIcon("uidungeon", FrameName + FrameSuffixFor(isDead, isLeader, canLead));
        if (Member.Active) ShowMember(view, memberIndex, dungeonTerrain, isDead, canLead);
    }

    void ShowMember(KorvoMainPanelViewData view, int memberIndex, dg.terrain.Index dungeonTerrain, bool isDead, bool canLead)
    {
        if (iconsShownFor != (view.index[memberIndex], dungeonTerrain)) ShowIcons(view.index[memberIndex], dungeonTerrain);
        ShowValues(view, memberIndex);
        ShowCondition(isDead, isInDanger: DungeonStatusManager.IsDying(view, memberIndex));
        // This sign covers the plate of a living member who cannot lead the party.
        charaNotChange_.Active = !isDead && !canLead;
        bool canUseSkill = !isDead && view.skillShotFlag[memberIndex] != 0;
        charaSkillSpecial_.Active = canUseSkill;
        bool isHelperOfOtherPlayer = view.sukettoFlag[memberIndex] != 0;
        Guest.Active = isHelperOfOtherPlayer;
    }

    void ShowValues(KorvoMainPanelViewData view, int memberIndex)
    {
        DungeonStatusManager.Fill(charaHPBar_, view.hp[memberIndex], view.maxhp[memberIndex]);
        charaHPBar_.Color = DungeonStatusManager.LifeColor(view, memberIndex);
        DungeonStatusManager.Fill(charaSPBar_, view.sp[memberIndex], DungeonStatusManager.FullSp);
        charaHpText_.Text = DungeonStatusManager.get_hitpoint_text(view.hp[memberIndex]);
        charaLevelText_.Text = $"Lv{view.level[memberIndex]}";
        charaLevelText_.Color = DungeonStatusManager.LevelColor(view);
        ShowBelly(view.belly[memberIndex], view.maxbelly[memberIndex]);
    }

    void ShowCondition(bool isDead, bool isInDanger)
    {
        filter_.Object.Active = isDead || isInDanger;
        filter_.Color = isDead ? Theme.Color("ink").WithAlpha(0.7f) : Theme.Color("coral").WithAlpha(0.4f);
        charaHpText_.Object.Active = !isDead;
        deadText_.Active = isDead;
    }

    /// <summary>Returns the suffix of the sprite name for the plate's frame, which shows the state of the member.</summary>
    string FrameSuffixFor(bool isDead, bool isLeader, bool canLead)
    {
        if (!Member.Active) return "2";
        if (isDead) return "Impossibility";
        if (isLeader) return "_Deathblow";
        return canLead ? "" : "2";
    }

    void ShowIcons(uint character, dg.terrain.Index dungeonTerrain)
    {
        iconsShownFor = (character, dungeonTerrain);
        var creature = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)character);
        var characterTerrain = (dg.terrain.Index)creature.Terrain[0];
        charaIcon_.Sprite = DungeonStatusManager.FaceOf(character);
        charaClassIcon_.Sprite = IconManager.GetClassIcon((dg.xclass.Index)creature.Xclass);
        charaTZoneIcon_.Sprite = IconManager.GetTerrainIcon(characterTerrain);
        TerrainEffect.Active = characterTerrain == dungeonTerrain;
    }

    /// <summary>Shows how full the member is. Does nothing for a value below 0, which means that it is unknown.</summary>
    void ShowBelly(int belly, int maxBelly)
    {
        if (belly < 0) return;
        charaBellyText_.Text = $"{belly}";
        charaBellyText_.Color = DungeonStatusManager.BellyColor(belly);
        charaBellyIcon_.Sprite = IconManager.GetIcon("ui", StomachName + DungeonStatusManager.BellySuffix(belly, maxBelly));
    }
}
