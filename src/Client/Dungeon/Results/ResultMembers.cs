using Quorlane.Client.Sound;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows how much experience each member of the party has got, and who has reached a higher level.</summary>
public sealed class ResultMembers : Component
{
    // The indices in pairs of values from before and after the run.
    const int Before = 0, After = 1;
    const float Beat = 0.25f;

    KorvoDungeonResultViewParameter run = null!;

    public SceneObject[] Places { get; set; } = [];

    public void Prepare(KorvoDungeonResultViewParameter run)
    {
        this.run = run;
        // Take the members from the record of the run screen, which still has them after the run.
        var party = GameData.Instance.viewData_;
        for (int i = 0; i < Places.Length; i++)
        {
            // The name is empty if there is no such member.
            Places[i].Active = run.partiesName[i, 0] != 0;
            if (!Places[i].Active) continue;
            Places[i].Part<Image>("Face").Sprite = DungeonStatusManager.FaceOf(party.index[i]);
            Write(i, "Level", $"Lv{run.partiesLevel[i, Before]}");
            Write(i, "Experience", $"+{run.partiesExp[i, After] - run.partiesExp[i, Before]:N0}");
            Places[i].Part("Up").Active = false;
        }
    }

    public async Routine ShowLevelUps(ResultPace pace)
    {
        for (int i = 0; i < Places.Length; i++)
        {
            bool hasRisen = run.partiesLevel[i, After] > run.partiesLevel[i, Before];
            if (!Places[i].Active || !hasRisen) continue;
            Write(i, "Level", $"Lv{run.partiesLevel[i, After]}");
            Places[i].Part("Up").Active = true;
            Places[i].PunchScale(0.15f, Beat);
            SoundSystem.Instance.PlaySe("SE_SYS_RESULT_SCORE_BONUS");
            await pace.WaitSeconds(Beat);
        }
    }

    void Write(int memberIndex, string label, string text) => Places[memberIndex].Part<Label>(label).Text = text;
}
