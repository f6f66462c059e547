using Quorlane.Client.Features.Missions;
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
        character = who.GetCreatureIndex();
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
        else if (MissionList.IsAchieved(mission)) Play(mission);
        else MissionSub.DialogOpen(mission, null);
    }

    async Routine Receive(KorvoMissionStateParameter mission)
    {
        await MissionRewards.Receive(mission);
        await Fill();
    }

    /// <summary>Plays the story of an episode that the player has achieved. Until there are stories, the player reads what it was about.</summary>
    [Pending]
    static void Play(KorvoMissionStateParameter mission) => MissionSub.DialogOpen(mission, null);
}
