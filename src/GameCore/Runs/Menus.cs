using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Creates the requests with which the client opens its menus.</summary>
static class Menus
{
    public static MenuRequest Bag(Run run, bool fromUnderfootButton = false) => new(CommandMsg.ItemMenu, BagView.Of(run, fromUnderfootButton));
    public static MenuRequest Skills(Run run) => new(CommandMsg.SkillShotMenu, SkillView.Of(run));
    public static MenuRequest Main() => new(CommandMsg.MainMenu, new KorvoMainMenuParameter());
    public static MenuRequest Status(Being member) => new(CommandMsg.StatusMenu, StatusView.Menu(member));

    /// <param name="isLeaderJustChosen">
    /// Whether the player has just made another member the leader. He is then suggested as the target of the item or skill.
    /// </param>
    public static MenuRequest For(Run run, Question question, bool isLeaderJustChosen) => question.Ask switch
    {
        Ask.Item or Ask.Material => new(CommandMsg.DoreoMenu, PickView.Of(run, question)),
        Ask.Friend => new(CommandMsg.SelectPartyTargetMenu, TargetView.Of(run, question, isLeaderJustChosen)),
        Ask.Rescue => new(CommandMsg.AskRescueRequestMenu, QuestionView.Rescue(run, question)),
        _ => new(CommandMsg.YesNoMenu, QuestionView.Of(run, question)),
    };
}
