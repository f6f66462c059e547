using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const.RewardIndex;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Gives the player what he needs to try out a lesson.</summary>
public static class LessonGifts
{
    const int Friends = 1, FirstDraw = 2;

    static readonly Dictionary<int, int[]> gifts = new()
    {
        [Friends] = [TUTORIAL_STARTER_MEMBER_1, TUTORIAL_STARTER_MEMBER_2],
        [3] = [TUTORIAL_CRAFT_MATERIAL, TUTORIAL_CRAFT_MONEY, TUTORIAL_CRAFT_GARAKUTA],
        [4] = [TUTORIAL_DISASSEMBLE_WEAPON],
        [5] = [TUTORIAL_STRENGTHING_WEAPON, TUTORIAL_STRENGTHING_MONEY, TUTORIAL_STRENGTHING_GARAKUTA, TUTORIAL_STRENGTHING_MATERIAL1, TUTORIAL_STRENGTHING_MATERIAL2],
        [6] = [TUTORIAL_CHAR_STRENGTHING_CHAR, TUTORIAL_CHAR_STRENGTHING_MONEY],
        [7] = [TUTORIAL_CREATE_MATERIAL, TUTORIAL_CREATE_MATERIAL2, TUTORIAL_CREATE_MONEY, TUTORIAL_CREATE_GARAKUTA],
    };

    public static async Routine Give(int lesson)
    {
        if (lesson == FirstDraw) await UiaData.Instance.GetTutorialGachaMagicStone();
        else GiveThings(lesson);
    }

    /// <summary>Gives a player who skips the lessons all their gifts, except the first two characters, which every player has.</summary>
    public static void GiveAll()
    {
        foreach (int lesson in gifts.Keys.Where(lesson => lesson != Friends)) GiveThings(lesson);
    }

    static void GiveThings(int lesson)
    {
        foreach (int gift in gifts.GetValueOrDefault(lesson, [])) GameData.Instance.GiftRewardByIndex((dg.reward.Index)gift);
        GameData.Instance.UpdatePartyWarehouse(false);
    }
}
