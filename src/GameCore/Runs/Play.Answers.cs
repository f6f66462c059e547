using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.KorvoItemMenuParameterConstant;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

// What the client answers to menus, and what it asks for beside them. Each tells whether it was taken; what was not is logged once and changes
// nothing. A question of the run that got a wrong answer is asked again.
partial class Play
{
    /// <summary>What was complained about already.</summary>
    readonly HashSet<string> complaints = [];
    const int RideOn = 2;

    public bool Answer(KorvoItemMenuResult answer)
    {
        uint method = (uint)answer.method;
        // The player only looks at a thing, in whatever menu.
        if (method == 0) return true;
        if (!Awaits(CommandMsg.ItemMenu, answer)) return false;
        switch (method)
        {
            case MethodIndex_Cancel: return Close();
            case MethodIndex_Sort: return Again(Try(new(Act.Sort)), Menus.Bag(Run));
            case MethodIndex_LeaderChange: return Again(Lead((int)answer.leaderChangeXID), Menus.Bag(Run));
        }
        Close();
        var foot = Run.Floor.ItemAt(Run.Actor.At);
        // A way out is used by taking it.
        if (method == MethodIndex_ItemUse && foot is { Type.IsWayOut: true } && foot.Id == answer.itemXID) method = MethodIndex_Kaidan;
        bool isUnderfoot = method is MethodIndex_PickupFoot or MethodIndex_Kaidan or MethodIndex_Portal or MethodIndex_StepWana;
        if (BagView.CommandFor(method, (int)answer.itemXID) is not { } command || isUnderfoot && foot?.Id != answer.itemXID)
            return Complain($"Item {answer.itemXID} does not allow the method {method:X}.");
        return Decide(command);
    }

    public bool Answer(KorvoSkillShotMenuResult answer)
    {
        if (!Awaits(CommandMsg.SkillShotMenu, answer)) return false;
        switch (answer.result)
        {
            case 0:
                Considered = SkillView.CommandFor(Run, answer.shotSkillIndex) is { } deed ? Aimed(deed) : null;
                return true;
            case SkillShotMenuResultCode.Cancel: return Close();
            case SkillShotMenuResultCode.LeaderChange: return Again(Lead((int)answer.leaderChangeXID), Menus.Skills(Run));
        }
        Close();
        return SkillView.CommandFor(Run, answer.shotSkillIndex) is { } command ? Decide(command)
            : Complain($"{Run.Actor.Species} has no skill {answer.shotSkillIndex}.");
    }

    public bool Answer(KorvoDoreoMenuResult answer)
    {
        if (!Awaits(CommandMsg.DoreoMenu, answer)) return false;
        Close();
        var picked = answer.result == DoreoMenuResult.Select ? answer.xid.Where(id => id != 0).ToArray() : [];
        if (Run.Question!.Ask != Ask.Material || picked.Length == 0) return Pick((int)picked.FirstOrDefault());
        // Each material is put in by itself, until there is no more room.
        if (!picked.All(id => Run.Question.Choices.Contains((int)id))) return Complain("Some of the picked materials are not among the choices.");
        foreach (uint id in picked)
            if (Run.Question is { Ask: Ask.Material } question && question.Choices.Contains((int)id)) Reply((int)id);
        return Run.Question is not { Ask: Ask.Material } || Reply(Question.No);
    }

    public bool Answer(KorvoSelectPartyTargetMenuResult answer) => Awaits(CommandMsg.SelectPartyTargetMenu, answer) && Close()
        && Pick((int)answer.XID);

    /// <summary>Whoever chooses nothing is back where the deed was chosen.</summary>
    bool Pick(int target)
    {
        var deed = Run.Question!.About.Act;
        return Reply(target) && (target != 0 || deed switch
        {
            Act.Use => Show(Menus.Bag(Run)),
            Act.Skill => Show(Menus.Skills(Run)),
            _ => true,
        });
    }

    public bool Answer(KorvoYesNoMenuResult answer)
    {
        // There is nothing to decide about what was managed.
        if (Open?.Kind == CommandMsg.DungeonStageResultView) return Close();
        if (Open?.Kind != CommandMsg.AskRescueRequestMenu && !Awaits(CommandMsg.YesNoMenu, answer)) return false;
        var considered = Considered;
        Close();
        if (considered is { } command) return answer.status != YesNoMenuResultCode.Yes || Try(command);
        return answer.status switch
        {
            YesNoMenuResultCode.Yes => Reply(Question.Yes),
            YesNoMenuResultCode.No => Decline(),
            _ => Complain($"{answer.status} is not an answer to a yes-or-no question."),
        };
    }

    public bool Answer(KorvoMainMenuResult answer)
    {
        if (!Awaits(CommandMsg.MainMenu, answer)) return false;
        Close();
        return answer.result switch
        {
            MainMenuResult.Continue or MainMenuResult.NormalEnd => true,
            MainMenuResult.ByeDungeon => Try(new(Act.GiveUp)),
            MainMenuResult.SuspendDungeon => Try(new(Act.Suspend)),
            _ => Complain($"The menu has no entry {answer.result}."),
        };
    }

    public bool Answer(KorvoRideItemMenuResult answer) =>
        answer.result != RideOn || Run.StepOverThing is { } tread && Open == null && Try(tread) || Complain("There is nothing to step on.");

    public bool Answer(KorvoStatusMenuResult answer) => Awaits(CommandMsg.StatusMenu, answer) && Close();

    public bool Lead(int member)
    {
        if (!Try(new(Act.Lead, member))) return false;
        pickedAt = Run.Clock.Now;
        return true;
    }

    /// <summary>Everybody gets orders, or only the leader again. The player reads which of them, or why that cannot change now.</summary>
    public bool SwitchCommand()
    {
        MESSAGE_MD_DUNGEON? reason = Run.HeldByShop switch
        {
            Refusal.Owing => PAYMENT_ALL_COMMAND_INTERRUPT_ERROR,
            Refusal.Hunted => SHOP_THIEF_ALL_COMMAND_INTERRUPT_ERROR,
            _ => null,
        };
        bool isSwitched = reason == null && Controls.Lesson.AllowsOrders && Try(new(Act.CommandAll));
        if (isSwitched) reason = Run.Party.AllTakeOrders ? LOG_ORDERS_ALL : LOG_ORDERS_LEADER;
        if (reason is { } text) Say(text);
        return isSwitched;
    }

    public bool Keep(int item, bool keeps) => Try(new(Act.Keep, item, keeps ? 1 : 0));

    public bool ShowStatus(int who) => Find(who) is { } being && Open == null && Run.Question == null
        ? Show(Menus.Status(being)) : Complain($"The state of {who} cannot be shown now.");

    /// <summary>A member, or whose state is open. Other monsters may have the numbers of characters who stayed at home.</summary>
    public Being? Subject(int who) => Run.Party.Find(who) ?? (Open?.Parameter is KorvoStatusMenuParameter status && status.creatureXID == who ? Find(who) : null);

    /// <summary>The menu stays open, and the client waits for its new content whatever happened.</summary>
    bool Again(bool taken, MenuRequest menu)
    {
        Show(menu);
        return taken;
    }

    bool Decline()
    {
        if (Run.Question?.Ask == Ask.Stairs) options?.Write(Const.GameOptionIndex.AutoWalkStairResetFlag, 1);
        return Reply(Question.No);
    }

    /// <summary>The player goes on without an answer, so that the client must have lost the menu.</summary>
    void CallOff()
    {
        Close();
        if (Run.Question != null) Reply(Question.No);
    }

    /// <summary>With where it would go now.</summary>
    Command Aimed(Command deed)
    {
        var aimed = aiming.Aim(deed);
        return aimed with { Facing = aimed.Facing ?? Run.Actor.Facing };
    }

    /// <summary>The player points at where the skill shall go.</summary>
    bool TurnTo(Spot target)
    {
        var at = Run.Actor.At;
        if (PlaceOf(target) is not { } place || place == at || Do(new(Act.Face, Facing: at.Toward(place))) != Refusal.None) return false;
        if (Considered is { } deed) Considered = Aimed(deed with { Facing = null });
        return true;
    }

    /// <summary>Does what the player has picked, and asks first where that would be regretted.</summary>
    bool Decide(Command picked)
    {
        var command = aiming.Aim(picked);
        if (Run.Check(command) != Refusal.None || QuestionView.Doubt(aiming, command) is not { } doubt) return Try(command);
        Show(new(CommandMsg.YesNoMenu, doubt));
        Considered = command;
        return true;
    }

    bool Reply(int choice) => Try(new(Act.Answer, choice));

    bool Try(Command command) => Do(command) is var refusal && refusal == Refusal.None || Complain($"\"{command}\" was refused: {refusal}.");

    bool Awaits(int kind, object answer) => Open?.Kind == kind || Complain($"A {answer.GetType().Name} came, but no such question is open.");

    bool Close()
    {
        (Open, Considered) = (null, null);
        return true;
    }

    bool Complain(string text)
    {
        if (complaints.Add(text)) Trouble.Tell("Run: " + text);
        return false;
    }
}
