using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

/// <summary>Where new players come to: it leads on to what the opening of the story has for them next, and in the end home. Its dungeons are still to come.</summary>
[Pending]
public sealed class GroundOpening : FrameBase
{
    const uint IsNew = 0, IsSkipped = 2, IsOver = 9;

    public override void BeforeInitializeFrame(FrameOption opt) => opt.NoFadein = true;

    public override void OnStartFrame(FrameOption opt)
    {
        if (GameOption.Instance.OpeningState == IsNew) opt.BGM = "OPENING";
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (GameOption.Instance.OpeningState == IsSkipped) await Finish();
        GoHome();
    }

    /// <summary>Who does without the opening has at once what it would have brought.</summary>
    static async Routine Finish()
    {
        GameOption.Instance.UiUnlockFlag = ulong.MaxValue;
        GameOption.Instance.OpeningState = IsOver;
        if (!Roster().Any()) JoinFirstFriends();
        FormFirstParty();
        // Home opens all the same when it cannot be saved now.
        await UiaData.Instance.SaveGameDataJSONtoServer().Settled();
    }

    static IEnumerable<PartyStatus> Roster()
    {
        GameData.Instance.UpdatePartyWarehouse(false);
        return GameData.Instance.GetPartyWarehouse().Where(member => member.GetUniqueId() > 0);
    }

    static void JoinFirstFriends()
    {
        GameData.Instance.GiftRewardByIndex((dg.reward.Index)Const.RewardIndex.TUTORIAL_STARTER_MEMBER_1);
        GameData.Instance.GiftRewardByIndex((dg.reward.Index)Const.RewardIndex.TUTORIAL_STARTER_MEMBER_2);
    }

    static void FormFirstParty()
    {
        var party = GameData.Instance.GetPartyUnit(0)!;
        int place = 0;
        foreach (var member in Roster().Take(PartyUnit.MAX_MEMBER)) party.SetMemberUniqueId(place++, member.GetUniqueId());
        party.FeedbackToNative();
    }

    static void GoHome() => GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true, NoFadeout = true, NoDayChangeCheck = true });
}
