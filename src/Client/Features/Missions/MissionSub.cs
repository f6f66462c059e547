using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Missions;

/// <summary>The dialog that explains a mission and leads to its screen, or shows the received reward.</summary>
public sealed class MissionSub : Modal
{
    const float TimeToSee = 1.4f;

    public Label Caption_ { get; set; } = null!;

    /// <summary>What the player has to do for the mission, or the reward that he has received.</summary>
    public Label Detail_ { get; set; } = null!;
    public Label? RewardText_ { get; set; }
    public RewardThumbnail Reward_ { get; set; } = null!;
    public AppButton? ChallengeButton_ { get; set; }

    /// <param name="reward">The reward that the player has received; null to explain the mission instead.</param>
    /// <param name="isFollowed">If true, the dialog closes by itself, because another reward follows. If false, it waits for a tap.</param>
    /// <returns>Resolves when the dialog is closed.</returns>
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
        string path = LinkTo(mission, "fromMission");
        ChallengeButton_!.Object.Active = path != "";
        ChallengeButton_.Click.Add(() =>
        {
            Close();
            GroundMain.SetFrame(path);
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

    /// <summary>Returns whether the screen where the player can do the mission is still locked.</summary>
    public static bool IsClosed(KorvoMissionStateParameter mission)
    {
        string screen = ScreenFor(mission).Split('?')[0];
        return screen != "" && ResourceCache.LoadSync<SceneObject>(screen)?.Get<FrameBase>()?.IsUnlocked(new()) == false;
    }

    /// <summary>Returns the path of the screen where the player can do the mission. Empty if there is none, or its dungeon is closed.</summary>
    public static string ScreenFor(KorvoMissionStateParameter mission)
    {
        // Some missions name their screen. Others name a dungeon, which the player opens on the map.
        if (mission.chURLAsciiTextId != 0) return GameData.Instance.ConvertKorvoString(mission.chURLAsciiTextId);
        if (mission.characterDungeon == 0) return "";
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)mission.characterDungeon);
        var area = GameData.Instance.GetWorldAreaDataInfo((world.area.Index)dungeon.AreaId);
        if (dungeon.GetDungeonCondition(area) == Const.DungeonCondition.StatusClose) return "";
        return $"menu/MapDungeonList?Area={dungeon.AreaId}&Difficulty={dungeon.DifficultyNumber}&Dungeon={dungeon.Index}";
    }

    /// <summary>Returns the path of the screen where the player can do the mission, with parameters.</summary>
    /// <param name="from">The name of the flag that tells the screen where the player comes from, such as "fromMission".</param>
    public static string LinkTo(KorvoMissionStateParameter mission, string from)
    {
        string screen = ScreenFor(mission);
        if (screen == "") return "";
        if (screen.Contains('?')) return $"{screen}&{from}=true";
        if (mission.characterDungeon == 0) return $"{screen}?{from}=true";
        var dungeon = GameData.Instance.GetDungeonDataInfo((dg.dungeon.Index)mission.characterDungeon);
        // The mission takes place in a dungeon. Add its difficulty, so that the map opens with it.
        return $"{screen}?{from}=true&Difficulty={dungeon.DifficultyNumber}";
    }
}
