using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.KorvoItemMenuParameterConstant;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.GameCore.Runs;

// Handles the client's answers and requests. The methods for them return whether they were accepted. A rejected one changes nothing in the run.
partial class Play
{
    /// <summary>The client's answer if the player wants to walk over the item ahead without picking it up.</summary>
    const int RideOn = 2;

    /// <summary>Messages that were written to the program's log already.</summary>
    readonly HashSet<string> complaints = [];

    public bool Answer(KorvoItemMenuResult answer)
    {
        // "Method" is the client's word for a button of the menu. 0 means that the player only looks at an item.
        uint button = (uint)answer.method;
        if (button == 0) return true;
        if (!Awaits(CommandMsg.ItemMenu, answer)) return false;
        if (button == MethodIndex_Cancel) return Close();
        if (button == MethodIndex_Sort)
        {
            bool isSorted = Try(new(Act.Sort));
            return ShowAgain(Menus.Bag(Run), isAccepted: isSorted);
        }
        if (button == MethodIndex_LeaderChange)
        {
            bool hasNewLeader = Lead((int)answer.leaderChangeXID);
            return ShowAgain(Menus.Bag(Run), isAccepted: hasNewLeader);
        }
        Close();
        if (FindItemCommand(button, (int)answer.itemXID) is { } command) return DoOrAskToConfirm(command);
        return Complain($"Item {answer.itemXID} does not allow the method {button:X}.");
    }

    /// <summary>Returns the command for a button of the item menu; null if the item does not allow it.</summary>
    Command? FindItemCommand(uint button, int itemId)
    {
        var underfoot = Run.Floor.ItemAt(Run.Actor.At);
        bool isUnderfoot = underfoot?.Id == itemId;
        if (!isUnderfoot && BagView.IsForItemUnderfoot(button)) return null;
        // "Use" on stairs or another way out underfoot means to leave by it.
        bool isWayOut = isUnderfoot && underfoot!.Type.IsWayOut;
        if (isWayOut && button == MethodIndex_ItemUse) return new(Act.Leave);
        return BagView.CommandFor(button, itemId);
    }

    public bool Answer(KorvoSkillShotMenuResult answer)
    {
        if (!Awaits(CommandMsg.SkillShotMenu, answer)) return false;
        const int onlySelected = 0;
        switch (answer.result)
        {
            // The player has selected a skill but not confirmed it. Aim it, so that the screen shows which cells it would reach.
            case onlySelected:
                SelectedCommand = SkillView.CommandFor(Run, answer.shotSkillIndex) is { } selected ? AimAtTargets(selected) : null;
                return true;
            case SkillShotMenuResultCode.Cancel: return Close();
            case SkillShotMenuResultCode.LeaderChange:
                bool hasNewLeader = Lead((int)answer.leaderChangeXID);
                return ShowAgain(Menus.Skills(Run), isAccepted: hasNewLeader);
        }
        // Any other answer means that the player has confirmed the skill. So close the menu and use the skill.
        Close();
        if (SkillView.CommandFor(Run, answer.shotSkillIndex) is { } command) return DoOrAskToConfirm(command);
        return Complain($"{Run.Actor.Species} has no skill {answer.shotSkillIndex}.");
    }

    public bool Answer(KorvoDoreoMenuResult answer)
    {
        // In this menu, the player picks items of the bag on which another item is used.
        if (!Awaits(CommandMsg.DoreoMenu, answer)) return false;
        Close();
        bool isCancelled = answer.result != DoreoMenuResult.Select;
        int[] pickedItems = isCancelled ? [] : [.. answer.xid.Where(id => id != 0).Select(id => (int)id)];
        if (pickedItems.Length == 0) return AnswerWithTarget(Question.No);
        return Run.Question!.Ask == Ask.Material ? AddMaterials(pickedItems) : AnswerWithTarget(pickedItems[0]);
    }

    /// <summary>Merges the picked bundles of stones, called materials, one by one into the bundle that the player has chosen before.</summary>
    bool AddMaterials(int[] materials)
    {
        if (!materials.All(CanBeAdded)) return Complain("Some of the picked materials are not among the choices.");
        // Add the bundles of stones one by one. Each makes the merged bundle larger, so a later one may not fit into it any more.
        foreach (int material in materials)
            if (CanBeAdded(material)) Reply(material);
        // The run asks for more material as long as some fits. Answer "no", because the player has picked all that he wants.
        if (IsAskedForMaterial) Reply(Question.No);
        return true;
    }

    bool IsAskedForMaterial => Run.Question?.Ask == Ask.Material;
    bool CanBeAdded(int material) => IsAskedForMaterial && Run.Question!.Choices.Contains(material);

    public bool Answer(KorvoSelectPartyTargetMenuResult answer)
    {
        if (!Awaits(CommandMsg.SelectPartyTargetMenu, answer)) return false;
        Close();
        return AnswerWithTarget((int)answer.XID);
    }

    /// <summary>Answers the run's question with the ID of an item or a member. A player who cancels gets the last menu again.</summary>
    bool AnswerWithTarget(int target)
    {
        var deedInQuestion = Run.Question!.Command.Act;
        if (!Reply(target)) return false;
        bool isCancelled = target == Question.No;
        if (isCancelled && deedInQuestion == Act.Use) Show(Menus.Bag(Run));
        if (isCancelled && deedInQuestion == Act.Skill) Show(Menus.Skills(Run));
        return true;
    }

    public bool Answer(KorvoYesNoMenuResult answer)
    {
        // The result of a stage asks nothing, so any answer just closes it.
        if (OpenMenu?.Kind == CommandMsg.DungeonStageResultView) return Close();
        // The question about a rescue has a menu of its own, but is also answered with yes or no.
        bool isAboutRescue = OpenMenu?.Kind == CommandMsg.AskRescueRequestMenu;
        if (!isAboutRescue && !Awaits(CommandMsg.YesNoMenu, answer)) return false;
        var commandToConfirm = SelectedCommand;
        Close();
        bool isConfirmed = answer.status == YesNoMenuResultCode.Yes;
        if (commandToConfirm is { } command)
        {
            // "No" is a valid answer, too. The command is then simply not carried out.
            if (!isConfirmed) return true;
            return Try(command);
        }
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

    public bool Answer(KorvoRideItemMenuResult answer)
    {
        if (answer.result != RideOn) return true;
        return OpenMenu == null && Run.StepOverThing is { } step ? Try(step) : Complain("There is nothing to step on.");
    }

    public bool Answer(KorvoStatusMenuResult answer) => Awaits(CommandMsg.StatusMenu, answer) && Close();

    /// <summary>Makes a member the leader.</summary>
    public bool Lead(int member)
    {
        if (!Try(new(Act.Lead, member))) return false;
        leaderChosenAt = Run.Clock.Now;
        return true;
    }

    /// <summary>Switches between commanding every member and only the leader. The log shows the new mode, or that a shop prevents the change.</summary>
    public bool ToggleOrdersForAll()
    {
        // A party that owes a shop money, or has robbed it, cannot switch its orders.
        if (Run.HeldByShop != Refusal.None)
        {
            Say(Run.HeldByShop == Refusal.Owing ? PAYMENT_ALL_COMMAND_INTERRUPT_ERROR : SHOP_THIEF_ALL_COMMAND_INTERRUPT_ERROR);
            return false;
        }
        if (!Controls.Lesson.AllowsOrders || !Try(new(Act.CommandAll))) return false;
        Say(Run.Party.AllTakeOrders ? LOG_ORDERS_ALL : LOG_ORDERS_LEADER);
        return true;
    }

    /// <summary>Marks an item of the bag as kept, or removes the mark. Companions and automatic play do not use kept items.</summary>
    public bool Keep(int item, bool keeps) => Try(new(Act.Keep, item, keeps ? 1 : 0));

    public bool ShowStatus(int who)
    {
        bool canOpenMenu = OpenMenu == null && Run.Question == null;
        if (canOpenMenu && FindVisible(who) is { } being) return Show(Menus.Status(being));
        return Complain($"The state of {who} cannot be shown now.");
    }

    /// <summary>Returns a member, or the being whose status menu is open; null for other IDs, such as those of characters at home.</summary>
    public Being? FindMemberOrShownBeing(int who)
    {
        if (Run.Party.Find(who) is { } member) return member;
        return OpenMenu?.Parameter is KorvoStatusMenuParameter status && status.creatureXID == who ? FindVisible(who) : null;
    }

    /// <summary>
    /// Shows a menu again with its new content, for which the client waits after each request. Returns <paramref name="isAccepted"/> unchanged.
    /// </summary>
    /// <param name="isAccepted">Whether the client's request was accepted.</param>
    bool ShowAgain(MenuRequest menu, bool isAccepted)
    {
        Show(menu);
        return isAccepted;
    }

    /// <summary>Answers the run's question with no. Automatic play then does not go back to declined stairs.</summary>
    bool Decline()
    {
        if (Run.Question?.Ask == Ask.Stairs && options != null) options.HasDeclinedStairs = true;
        return Reply(Question.No);
    }

    /// <summary>Closes a menu that the client no longer shows. If the run has asked a question, answers it with no.</summary>
    void CloseUnanswered()
    {
        Close();
        if (Run.Question != null) Reply(Question.No);
    }

    /// <summary>Returns the command with its direction: where the actor looks or, if he would hit no target there, where the most targets are.</summary>
    Command AimAtTargets(Command command)
    {
        var aimed = targetFinder.Aim(command);
        return aimed with { Facing = aimed.Facing ?? Run.Actor.Facing };
    }

    /// <summary>Turns the actor to the tapped place, and aims the selected skill anew. Returns whether he could turn.</summary>
    bool TurnTo(Spot target)
    {
        var at = Run.Actor.At;
        if (PlaceOf(target) is not { } place || place == at) return false;
        if (Do(new(Act.Face, Facing: at.DirectionTo(place))) != Refusal.None) return false;
        if (SelectedCommand is { } selected) SelectedCommand = AimAtTargets(selected with { Facing = null });
        return true;
    }

    /// <summary>Carries out the chosen command. If the player may regret it, asks him to confirm it first.</summary>
    bool DoOrAskToConfirm(Command chosen)
    {
        var command = targetFinder.Aim(chosen);
        // Do not ask about a command that is refused anyway.
        bool isPossible = Run.Check(command) == Refusal.None;
        if (!isPossible || QuestionView.ConfirmationFor(targetFinder, command) is not { } confirmation) return Try(command);
        Show(new(CommandMsg.YesNoMenu, confirmation));
        SelectedCommand = command;
        return true;
    }

    bool Reply(int choice) => Try(new(Act.Answer, choice));

    bool Try(Command command)
    {
        var refusal = Do(command);
        return refusal == Refusal.None || Complain($"\"{command}\" was refused: {refusal}.");
    }

    bool Awaits(int kind, object answer) => OpenMenu?.Kind == kind || Complain($"A {answer.GetType().Name} came, but no such question is open.");

    bool Close()
    {
        OpenMenu = null;
        SelectedCommand = null;
        return true;
    }

    /// <summary>Writes a message to the program's log, but each text only once. Always returns false.</summary>
    bool Complain(string text)
    {
        if (complaints.Add(text)) Trouble.Tell("Run: " + text);
        return false;
    }
}
