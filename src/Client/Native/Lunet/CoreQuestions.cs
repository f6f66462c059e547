using Quorlane.Client.Dungeon;
using Quorlane.Client.Graphics;
using static Quorlane.Client.Ui.Dialogs.CommonDialog;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.lunet;

/// <summary>Shows the game core's questions to the player. The core waits for each answer.</summary>
static class CoreQuestions
{
    /// <summary>A bit flag in questions about stairs: the stairs lead out of the dungeon, so there is no next floor to show.</summary>
    const int StairsLeaveDungeon = 1 << 1;
    /// <summary>A bit flag in questions about stairs: the question shows no floor numbers.</summary>
    const int HideFloorNumbers = 1 << 0;

    static DungeonMain? Screen => GameData.Instance.dungeon;

    public static void Ask(KorvoYesNoMenuParameter question)
    {
        string text = KorvoV8.GetStringByKorvoCharArray(question.message);
        string yes = KorvoV8.GetStringByKorvoCharArray(question.yesMessage);
        string no = KorvoV8.GetStringByKorvoCharArray(question.noMessage);
        bool isAboutStairs = question.mode == YesNoMenuMode.Stair;
        bool leadsToNextFloor = isAboutStairs && (question.flag & StairsLeaveDungeon) == 0;
        var option = isAboutStairs ? StairsOption(yes, no) : new Option { Mode = Mode.CONFIRM, ButtonOk = yes, ButtonCancel = no };
        if (isAboutStairs)
        {
            string? floors = DescribeFloors(question.flag);
            ShowStairsBanner(floors);
            text += "\n" + floors;
        }
        // Release all buttons that the player holds, but let automatic play continue.
        Screen?.ResetTouchedEvent(keepsLockedAutoPlay: true);
        const int Yes = 0;
        CommonDialog.Open(option, text).Done(button => Answer(isYes: button == Yes, leadsToNextFloor));
    }

    static Option StairsOption(string yes, string no) => new()
    {
        Mode = Mode.CUSTOM, ScreenLockerOption = ScreenLocker.Option.NONE, PrefabName = "System/CommonDialogStair",
        // The left button says "no" and answers 1. The right one says "yes" and answers 0.
        ButtonTexts = [no, yes],
        // The back key answers 2. Every answer except 0 means "no".
        backKeyCloseType = 2,
    };

    public static void AskForRescue(KorvoAskRescueRequestMenuParameter question)
    {
        if (!GameData.HasRescuers)
        {
            CommonDialog.Open(Option.NEWS, Words.Of(DEFEAT_RESULT__DIALOG_RESCUE_REQUEST_NOBODY)).Done(answerNoAfterNotice);
            return;
        }
        // ResqueInfinity is also a question, for dungeons where the party can be rescued any number of times. Other modes are notices.
        bool canRequestRescue = question.mode is YesNoMenuMode.ResqueRequest or YesNoMenuMode.ResqueInfinity;
        var sendAnswer = canRequestRescue ? answerRescueQuestion : answerNoAfterNotice;
        // Unasked means that the dialog opens by itself, so it ignores touches for a moment.
        CommonDialog.Open(RescueOption(question).Unasked(), RescueText(question)).Done(sendAnswer);
    }

    static Option RescueOption(KorvoAskRescueRequestMenuParameter question) => question.mode switch
    {
        YesNoMenuMode.ResqueRequest or YesNoMenuMode.ResqueInfinity => new Option { Mode = Mode.CONFIRM, PrefabName = "System/DialogRescueRequest" },
        YesNoMenuMode.ResqueZero or YesNoMenuMode.ResqueOtherParty => Option.NOTICE_CLOSE,
        _ => new Option(),
    };

    static string RescueText(KorvoAskRescueRequestMenuParameter question) => question.mode switch
    {
        YesNoMenuMode.ResqueRequest => Words.Of(DEFEAT_RESULT__DIALOG_RESCUE_REQUEST, ("n0", $"{question.count}")),
        // During the opening, a defeat costs nothing and the run starts again, so the player reads another text.
        YesNoMenuMode.ResqueZero =>
            Words.Of(GameOption.Current?.IsInOpening == true ? DEFEAT_RESULT__DIALOG_OPENING : DEFEAT_RESULT__DIALOG_RESCUE_REQUEST_IMPOSSIBLE),
        YesNoMenuMode.ResqueOtherParty => Words.Of(DEFEAT_RESULT__DIALOG_RESCUE_REQUEST_OTHER_TEAM),
        YesNoMenuMode.ResqueInfinity => Words.Of(DEFEAT_RESULT__DIALOG_RESCUE_REQUEST_UNLIMITED),
        _ => "",
    };

    static readonly Action<int> answerRescueQuestion = button =>
    {
        // Only send "yes" here. If the player has said no, the rescue dialog has already sent that answer.
        if (button == 0) GameData.AnswerYesNo(true, callSite: 192);
    };

    /// <summary>After a notice that no rescue is possible, answers "no" to the game core, whichever button the player has tapped.</summary>
    static readonly Action<int> answerNoAfterNotice = _ => GameData.AnswerYesNo(false, callSite: 1922);

    /// <summary>Returns the text about the floors that the stairs connect; null if the question has the flag <see cref="HideFloorNumbers"/>.</summary>
    static string? DescribeFloors(int flag)
    {
        bool hidesFloors = (flag & HideFloorNumbers) != 0;
        if (hidesFloors || Screen is not { now_dungeon_floor: var floor }) return null;
        bool leavesDungeon = (flag & StairsLeaveDungeon) != 0;
        return leavesDungeon ? Words.Of(STAIR__FLOOR, ("v0", floor)) : Words.Of(STAIR__FLOORS, ("v0", floor), ("v1", floor + 1));
    }

    /// <summary>Hides the controls of the run, and opens the banner.</summary>
    /// <param name="floors">The text on the banner; null to keep the present one.</param>
    static void ShowStairsBanner(string? floors)
    {
        Screen?.SetDispAllUI(false);
        if (floors != null) Banner.Current?.SetText(null, floors);
        // Show the banner in its open state while the player decides. Its two dark bands are far apart then.
        Banner.Current?.SetPreVisible(bVisible: true, bFloor: true);
    }

    /// <summary>Sends the player's answer to the game core. Before a change of floor, first waits until the banner has appeared.</summary>
    /// <param name="leadsToNextFloor">Whether the stairs lead to another floor.</param>
    static void Answer(bool isYes, bool leadsToNextFloor)
    {
        // Show the controls of the run again. They were hidden while the player had to decide.
        Screen?.SetDispAllUI(true);
        if (isYes && leadsToNextFloor && Screen is { } screen)
        {
            Banner.Current?.SetAnimation();
            // Let SetNextFloorWait answer "yes" to the game core. It first waits until the banner has appeared.
            screen.SetNextFloorWait();
            return;
        }
        Banner.Current?.SetVisible(bVisible: false, bFadeOut: false);
        bool endsAutomaticPlay = !isYes;
        if (endsAutomaticPlay) Screen?.DisableAutoLock(silent: false);
        // The call site is a number that only tells the game core which code sends the answer.
        const int numberOfThisCode = 193;
        GameData.AnswerYesNo(isYes, callSite: numberOfThisCode);
    }
}
