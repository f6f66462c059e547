using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Characters;

/// <summary>The episodes of one character. Each is a mission that opens a story.</summary>
public sealed class MemberEpisodeList : Component, ScrollListBehaviour.IScrollListOwner
{
    readonly MissionList missions = new(MissionList.ListType.Episode);
    dg.creature.Index character;

    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;

    public void Setup(PartyStatus who)
    {
        // They stay the same after an awakening.
        character = who.DegenerateCreatureIndex;
        List.SetItems([]);
        List.ResetScrollBar(true);
        Run(Fill());
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var (row, mission) = (Pool.Create(List.ScrollView.Content, active: true), (KorvoMissionStateParameter)item.Data!);
        var shown = row.Get<MissionListItem>()!;
        shown.Setup(mission);
        foreach (var button in new[] { row.Get<AppButton>()!, shown.getButton_ }) UIUtility.SetEventListener(button.Click, () => OnClickEpisodeButton(mission));
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);

    /// <summary>An episode is new the first time that it is listed.</summary>
    async Routine Fill()
    {
        await missions.Update((uint)character).Settled();
        List.SetItems(missions);
        foreach (var mission in missions.Where(mission => mission.newIconFlag != 0)) GameData.Instance.ClearMissionNewFlag((int)mission.xid);
    }

    void OnClickEpisodeButton(KorvoMissionStateParameter mission)
    {
        if (MissionList.IsDue(mission)) Run(Receive(mission));
        else if (MissionList.IsAchieved(mission) && StoryOf(mission) is { } story) Run(Play(story));
        else MissionSub.DialogOpen(mission, null);
    }

    async Routine Receive(KorvoMissionStateParameter mission)
    {
        await MissionRewards.Receive(mission);
        await Fill();
    }

    /// <summary>None as long as it is not written.</summary>
    static string? StoryOf(KorvoMissionStateParameter mission) =>
        GameData.Instance.ConvertKorvoString(mission.dramaAsciiTextId) is var story && ScenarioScriptManager.Instance.HasEntry(story) ? story : null;

    /// <summary>The story has the screen for itself.</summary>
    async Routine Play(string story)
    {
        var showFurniture = Production.HideFurniture();
        Show(false);
        try { await ScenarioScriptManager.Instance.ExecuteDrama(story, true, true); }
        finally
        {
            showFurniture();
            Show(true);
            SoundSystem.Instance.PlayBgm("BGM_HOME", 0, 0);
        }
    }

    void Show(bool on)
    {
        if (IsAlive && Object.GetOrAdd<AlphaGroup>() is var group) (group.Alpha, group.TakesHits) = (on ? 1 : 0, on);
    }
}
