using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Missions;

/// <summary>Tells all about a mission, with the way to where it can be done; or celebrates what it has brought.</summary>
public sealed class MissionSub : Modal
{
    const float TimeToSee = 1.4f;

    public Label Caption_ { get; set; } = null!;

    /// <summary>What to do for it, or what the player has got.</summary>
    public Label Detail_ { get; set; } = null!;
    public Label? RewardText_ { get; set; }
    public RewardThumbnail Reward_ { get; set; } = null!;
    public AppButton? ChallengeButton_ { get; set; }

    /// <param name="reward">What the player has just received; none to look at the mission.</param>
    /// <param name="isFollowed">
    /// It closes itself after a moment, so that many rewards in a row need no tap for each. The last one stays: whoever wants to close it would touch what lies below.
    /// </param>
    /// <returns>Settles when it is closed.</returns>
    public static Promise DialogOpen(KorvoMissionStateParameter mission, KorvoGiftRewardResult? reward, bool isFollowed = false) => reward != null
        ? Open<MissionSub>("Menu/Mission/AchievementDialog", dialog =>
        {
            dialog.Celebrate(mission, reward);
            if (isFollowed) dialog.Run(dialog.CloseSoon());
        })
        : Open<MissionSub>("Menu/Mission/MissionDialog", dialog => dialog.Explain(mission));

    void Celebrate(KorvoMissionStateParameter mission, KorvoGiftRewardResult reward)
    {
        Show(mission, reward);
        Detail_.Text = MissionRewards.TextOf(reward);
        SoundSystem.Instance.PlaySe("SE_SYS_REWARD");
    }

    async Routine CloseSoon()
    {
        await Wait.Seconds(TimeToSee);
        Close();
    }

    void Explain(KorvoMissionStateParameter mission)
    {
        var reward = MissionRewards.RewardOf(mission);
        Show(mission, reward);
        Detail_.Text = GameData.KorvoCharToString(GameData.Instance.GetMissionStateString((int)mission.xid).expla);
        RewardText_!.Text = MissionRewards.TextOf(reward);
        string way = WayTo(mission, "fromMission");
        ChallengeButton_!.Object.Active = way != "";
        ChallengeButton_.Click.Add(() =>
        {
            Close();
            GroundMain.SetFrame(way);
        });
    }

    void Show(KorvoMissionStateParameter mission, KorvoGiftRewardResult reward)
    {
        Caption_.Text = GameData.KorvoCharToString(mission.caption);
        Reward_.ShowDetailOnClick = false;
        Reward_.ShowDetailOnLongTap = false;
        Reward_.ShowRarity = true;
        Reward_.Show(reward);
    }

    /// <summary>The player has not come far enough for the screen where the mission is done.</summary>
    public static bool IsClosed(KorvoMissionStateParameter mission) =>
        PlaceOf(mission).Split('?')[0] is { Length: > 0 } screen && ResourceCache.LoadSync<SceneObject>(screen)?.Get<FrameBase>()?.IsUnlocked(new()) == false;

    /// <summary>The screen where the mission can be done; empty for everywhere, and for a dungeon that is still closed.</summary>
    public static string PlaceOf(KorvoMissionStateParameter mission)
    {
        if (mission.chURLAsciiTextId != 0) return GameData.Instance.ConvertKorvoString(mission.chURLAsciiTextId);
        if (mission.characterDungeon == 0) return "";
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)mission.characterDungeon);
        return dungeon.GetDungeonCondition(GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId)) == Const.DungeonCondition.StatusClose ? ""
            : $"menu/MapDungeonList?Area={dungeon.AreaId}&Difficulty={dungeon.DifficultyNumber}&Dungeon={dungeon.Index}";
    }

    /// <summary>The address of that place, if there is one. A map shows itself as difficult as the dungeon that is meant.</summary>
    /// <param name="from">Tells that screen where the player comes from.</param>
    public static string WayTo(KorvoMissionStateParameter mission, string from)
    {
        string place = PlaceOf(mission);
        if (place == "") return "";
        if (place.Contains('?')) return $"{place}&{from}=true";
        string difficulty = mission.characterDungeon == 0 ? "" : $"&Difficulty={GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)mission.characterDungeon).DifficultyNumber}";
        return $"{place}?{from}=true{difficulty}";
    }
}
