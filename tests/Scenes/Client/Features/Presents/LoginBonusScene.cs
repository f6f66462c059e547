using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using static Quorlane.Client.Features.Presents.LoginBonus2;

namespace Quorlane.TestScenes;

/// <summary>Shows the card with the daily login bonus in all its states, with the data that the service sends.</summary>
sealed class LoginBonusScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/></layout>""");
    }

    public LoginBonusScene()
    {
        See("the third day", 3, BonusType.NORMAL);
        Tap("Button");
        Wait(0.6f);
        Look("tomorrow");
        Tap("Button");
        Until("it is closed", () => Scenes.FindComponent<LoginBonus2>() == null);
        Check("it was shown", () => UiaData.Instance.CacheLoginBonusNormal == null);
        See("a full card", 10, BonusType.NORMAL);
        Tap("Button");
        Wait(0.6f);
        Look("a new card");
        Tap("Button");
        See("a feast", 2, BonusType.SPECIAL);
        Tap("Button");
        Until("its last day has nothing to follow", () => Scenes.FindComponent<LoginBonus2>() == null);
    }

    void See(string what, int day, BonusType type)
    {
        Do(what, () =>
        {
            bool isFeast = type == BonusType.SPECIAL;
            SkJsonNode? prizes = null;
            UiaData.Instance.sk.GetLoginBonusRecord(1, true, 1, 10).Done(reply => prizes = reply);
            SkData.Finish();
            if (isFeast) while (prizes!["login_bonus_prizes"].Count > 3) prizes["login_bonus_prizes"].AsIList.RemoveAt(3);
            var card = new LoginBonus(prizes!, day, new(new JsonObject
            {
                ["name"] = isFeast ? "あけまして、弁びらき" : "芽ばえの登校カード", ["description"] = "三が日は、毎朝お年玉があります",
                ["opened_at"] = 0, ["closed_at"] = isFeast ? 1 : 4_000_000_000, ["repeat_with_period"] = !isFeast,
            }));
            if (isFeast) UiaData.Instance.CacheLoginBonusSpecial.Add(card);
            else UiaData.Instance.CacheLoginBonusNormal = card;
            LoginBonusOpen(type);
        });
        Wait(0.9f);
        Look(what);
    }
}
