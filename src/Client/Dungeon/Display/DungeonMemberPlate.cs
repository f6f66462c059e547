using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>One member of the party, small: a face, life and skill points.</summary>
public sealed class DungeonMemberPlate : Component
{
    const int Dying = 1;

    uint shown;

    public Image charaIcon_ { get; set; } = null!;
    public Image charaHPBar_ { get; set; } = null!;
    public Image charaSPBar_ { get; set; } = null!;
    /// <summary>Colours the face of who is in danger or has fallen.</summary>
    public Image filter_ { get; set; } = null!;
    public SceneObject deadText_ { get; set; } = null!;
    public SceneObject leaderMark_ { get; set; } = null!;
    /// <summary>Shines when there are points enough for a skill.</summary>
    public SceneObject charaSkillSpecial_ { get; set; } = null!;

    public void Show(KorvoMainPanelViewData view, int no)
    {
        Object.Active = view.XID[no] != 0;
        if (!Object.Active) return;
        bool isDead = view.hp[no] < 1;
        if (shown != view.index[no]) charaIcon_.Sprite = DungeonStatusManager.FaceOf(shown = view.index[no]);
        DungeonStatusManager.Fill(charaHPBar_, view.hp[no], view.maxhp[no]);
        DungeonStatusManager.Fill(charaSPBar_, view.sp[no], 100);
        filter_.Object.Active = isDead || (view.pinchFlag[no] & Dying) != 0;
        filter_.Color = Theme.Color(isDead ? "ink" : "coral").WithAlpha(isDead ? 0.7f : 0.35f);
        deadText_.Active = isDead;
        leaderMark_.Active = no == view.currentFaceIndex;
        charaSkillSpecial_.Active = !isDead && view.skillShotFlag[no] != 0;
    }
}
