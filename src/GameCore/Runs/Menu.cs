using Quorlane.GameCore.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>A menu that the client opens and answers: its kind, one of <see cref="CommandMsg"/>, and its record.</summary>
sealed record Menu(int Kind, IKorvo Record)
{
    public static Menu Bag(Run run, bool takesWay = false) => new(CommandMsg.ItemMenu, BagView.Of(run, takesWay));
    public static Menu Skills(Run run) => new(CommandMsg.SkillShotMenu, SkillView.Of(run));
    public static Menu Main() => new(CommandMsg.MainMenu, new KorvoMainMenuParameter());
    public static Menu Status(Being member) => new(CommandMsg.StatusMenu, StatusView.Menu(member));

    public static Menu For(Run run, Question question) => question.Ask switch
    {
        Ask.Item or Ask.Material => new(CommandMsg.DoreoMenu, PickView.Of(run, question)),
        Ask.Friend => new(CommandMsg.SelectPartyTargetMenu, TargetView.Of(run, question)),
        Ask.Rescue => new(CommandMsg.AskRescueRequestMenu, QuestionView.Rescue(run, question)),
        _ => new(CommandMsg.YesNoMenu, QuestionView.Of(run, question)),
    };
}
