using Quorlane.Client.Features.Books;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>Lists the episodes of one character. The player can play an episode after he has achieved its mission.</summary>
public sealed class MemberEpisodeList : Component, ScrollListBehaviour.IScrollListOwner
{
    dg.creature.Index character;

    public ScrollListBehaviour List { get; set; } = null!;
    public PoolBehaviour Pool { get; set; } = null!;

    public void Setup(PartyStatus who)
    {
        // Use the form before an awakening, because a character has the same episodes in both forms.
        character = who.DegenerateCreatureIndex;
        List.AwaitItems();
        List.ResetScrollBar(true);
        Run(Fill());
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(List.ScrollView.Content, active: true);
        var episode = (KorvoMissionStateParameter)item.Data!;
        row.Get<MemberEpisodeItem>()!.Set(item.Index + 1, episode, () => Run(Open(item.Index + 1, episode)));
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);

    /// <summary>Lists the episodes, and clears their "new" marks for the next time.</summary>
    async Routine Fill()
    {
        var who = character;
        var missions = new MissionList(MissionList.ListType.Episode);
        await missions.Update((uint)who).Settled();
        // Stop if the list has changed to another character while the server was answering.
        if (who != character) return;
        List.SetItems(missions);
        foreach (var episode in missions.Where(episode => episode.newIconFlag != 0)) GameData.Instance.ClearMissionNewFlag((int)episode.xid);
    }

    async Routine Open(int number, KorvoMissionStateParameter episode)
    {
        if (!await MemberEpisodeWindow.Open(number, episode)) return;
        if (MissionList.IsAchieved(episode)) await Play(episode);
        else OpenDungeon((dg.dungeon.Index)episode.characterDungeon);
    }

    /// <summary>Plays the story of an episode. After the first time, the player gets the reward.</summary>
    async Routine Play(KorvoMissionStateParameter episode)
    {
        await StoryReplay.Play(GameData.Instance.ConvertKorvoString(episode.dramaAsciiTextId), Object);
        if (!MissionList.IsDue(episode)) return;
        await MissionRewards.Receive(episode);
        await Fill();
    }

    /// <summary>Opens the dungeon where the player can achieve the episode. If it is closed, the player is told why.</summary>
    static void OpenDungeon(dg.dungeon.Index index)
    {
        var dungeon = GameData.Instance.GetDungeonDataInfo(index);
        var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        bool isAreaOpen = area.IsOpenFor(dungeon.Difficulty);
        if (isAreaOpen && dungeon.GetDungeonCondition(area) != Const.DungeonCondition.StatusClose)
        {
            GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={dungeon.Index}");
            return;
        }
        bool opensOnOtherDays = area.Cycle != 0 && !isAreaOpen;
        var reason = opensOnOtherDays ? MAP_FRIEND_SELECT__DIALOG_DUNGEON_CLOSED_WEEKEND : MISSION_SELECT_SYSTEM__DIALOG_NOT_OPEN_EPISODE;
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(reason));
    }
}
