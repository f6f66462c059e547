/*
 * Answers a questionnaire of five questions, steps back once to replace an answer, and opens it a
 * second time after it was closed. The dialog stores the answers in the player data of UiaData,
 * which Open creates before it lays out the dialog.
 */
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;

namespace Quorlane.TestScenes;

/// <summary>Asks a new player some questions. The player changes one of the answers before the end.</summary>
sealed class EnqueteScene : ClientScene
{
    bool isOver;

    public EnqueteScene()
    {
        Do("ask", () => Dialog.Open(() => isOver = true));
        Look("the first question");
        Answer(1, 2);
        Answer(2, 3);
        Tap("Common/Back");
        Wait(0.3f);
        Answer(2, 1);
        Answer(3, 4);
        Answer(4, 4);
        Look("the last question");
        Answer(5, 2);
        // Question 2 was first answered with 3 and then with 1, so the first characters of the
        // answers join to 2, 1, 4, 4, 2.
        Check("the last answer to each question counts", () => string.Concat(UiaData.Instance.Player.PlayerEnquete.GetAnswers().Values.Select(answer => answer[0])) == "21442");
        Look("thanks");
        Tap("CloseButton");
        // The dialog is only switched off and not destroyed, which lets the next step open it
        // again.
        Until("it is over", () => isOver && !Dialog.Object.Active);
        Do("ask again", () => Dialog.Open(null));
        Answer(1, 1);
    }

    DialogEnquete Dialog => Canvas.Find("DialogEnquete")!.Get<DialogEnquete>()!;

    protected override void Open()
    {
        base.Open();
        UiaData.CreateInstance(true);
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/><use layout="system/DialogEnquete" name="DialogEnquete"/></layout>""");
    }

    void Answer(int question, int answer)
    {
        Do($"answer {question} with {answer}", () => Player.Tap(Canvas.Find($"Question{question}")!.Find($"Answer{answer}")!));
        Wait(0.3f);
    }
}
