using Quorlane.GameCore.Data;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menus for questions that are answered with yes or no.</summary>
static class QuestionView
{
    /// <summary>Tells the client that the stairs lead out of the dungeon.</summary>
    const byte IsExit = 2;

    public static KorvoYesNoMenuParameter Of(Run run, Question question)
    {
        var (mode, yes) = question.Ask switch
        {
            // The stairs of the last floor lead out of the dungeon, as a portal does.
            Ask.Stairs => (YesNoMenuMode.Stair, run.IsLastFloor ? PORTAL__YES : STAIR__YES),
            Ask.Portal => (YesNoMenuMode.Portal, PORTAL__YES),
            Ask.Pay => (YesNoMenuMode.SimpleYesno, SHOP__PAY),
            _ => (YesNoMenuMode.SimpleYesno, SHOP__SELL),
        };
        var view = YesOrNo(Wording(run, question), yes);
        view.mode = mode;
        view.flag = question.Ask == Ask.Stairs && run.IsLastFloor ? IsExit : (byte)0;
        return view;
    }

    /// <summary>Returns the question before a command that the player may regret; null if there is nothing to ask.</summary>
    public static KorvoYesNoMenuParameter? ConfirmationFor(Aiming aiming, Command command) => command.Act switch
    {
        Act.Use when aiming.SkillOrItemOf(command)!.Effects.Any(effect => effect is Escape) => YesOrNo(Words.Of(ESCAPE__QUESTION), PORTAL__YES),
        Act.Use when aiming.FitsNothing(command) => YesOrNo(Words.Of(MISS__QUESTION_USE), ITEM_COMMAND_USE),
        Act.Use when aiming.ChangesNothing(command) => YesOrNo(Words.Of(MISS__QUESTION_DONE), ITEM_COMMAND_USE),
        Act.Skill or Act.Use when aiming.CuresNobody(command) => YesOrNo(Words.Of(MISS__QUESTION_CURE), ITEM_COMMAND_USE),
        Act.Skill or Act.Use when aiming.MissesAll(command) => YesOrNo(Words.Of(MISS__QUESTION_SKILL), ITEM_COMMAND_USE),
        Act.Throw when aiming.MissesAll(command) => YesOrNo(Words.Of(MISS__QUESTION_THROW), ITEM_COMMAND_THROW),
        _ => null,
    };

    static KorvoYesNoMenuParameter YesOrNo(string question, MESSAGE_MD_DUNGEON yes)
    {
        var view = new KorvoYesNoMenuParameter { mode = YesNoMenuMode.SimpleYesno };
        question.Write(view.message);
        Words.Of(yes).Write(view.yesMessage);
        Words.Of(QUESTION__NO).Write(view.noMessage);
        return view;
    }

    static string Wording(Run run, Question question) => question.Ask switch
    {
        Ask.Stairs => Words.Of(run.Setup.RescueFloor == run.FloorNumber ? STAIR__QUESTION_RESCUE : run.IsLastFloor ? STAIR__QUESTION_LAST : STAIR__QUESTION),
        Ask.Portal => Words.Of(PORTAL__QUESTION),
        Ask.Rescue => Words.Of(question.Choices.Count > 0 ? RESCUE__QUESTION : RESCUE__NOBODY),
        Ask.Pay => Words.Of(SHOP__QUESTION_PAY, ("n", question.Number)),
        Ask.Sell => Words.Of(SHOP__QUESTION_SELL, ("n", question.Number)),
        Ask.Item => Words.Of(ITEM_MESSAGE_INFO_DOREO),
        Ask.Material => Words.Of(ITEM_MESSAGE_INFO_SOZAI),
        _ => Words.Of(ITEM_MESSAGE_INFO_DARENI),
    };

    /// <summary>Returns which menu to show when the party was defeated: whether a call for rescue is possible, and if not, why.</summary>
    static int ModeOf(Question question)
    {
        // How often the player may still call for rescue; -1 if there is no limit.
        int callsLeft = question.Number;
        bool canCall = question.Choices.Count > 0;
        if (canCall) return callsLeft < 0 ? YesNoMenuMode.ResqueInfinity : YesNoMenuMode.ResqueRequest;
        return callsLeft == 0 ? YesNoMenuMode.ResqueZero : YesNoMenuMode.ResqueOtherParty;
    }

    /// <summary>Returns the question whether a defeated party calls for rescue. It also lists the party's items and equipment.</summary>
    public static KorvoAskRescueRequestMenuParameter Rescue(Run run, Question question)
    {
        // -1 means that there is no limit. Send 0 instead: the client only shows the number if there is a limit.
        int shownCallsLeft = Math.Max(0, question.Number);
        var view = new KorvoAskRescueRequestMenuParameter { count = shownCallsLeft, mode = ModeOf(question) };
        BagView.Of(run, run.Bag.Items).CopyTo(view);
        ShowMembers(run, view);
        ShowGear(run, view);
        return view;
    }

    static void ShowMembers(Run run, KorvoAskRescueRequestMenuParameter view)
    {
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            view.creatureIndex[place] = run.Party.Members[place].Species.Key();
            run.Party.Members[place].Species.Name.Write(view.creatureName, place);
        }
    }

    static void ShowGear(Run run, KorvoAskRescueRequestMenuParameter view)
    {
        foreach (var (place, gear) in GearPlaces.Of(run))
        {
            view.equipIndex[place] = gear.Type.Key();
            view.equipKind[place] = gear.Type.Data()?.Kind ?? 0;
            view.equipFlag[place] = gear.Flags(run);
            view.equipPrice[place] = gear.Type.Price;
            gear.Type.Name.Write(view.equipName, place);
        }
    }
}

/// <summary>Gives each piece of equipment its index in the client's records. These have three places for each member.</summary>
static class GearPlaces
{
    const int PerMember = 3;

    public static IEnumerable<(int Place, Item Gear)> Of(Run run) =>
        run.Party.Members.SelectMany((member, at) => member.Gear.Take(PerMember).Select((gear, place) => (at * PerMember + place, gear)));
}
