namespace Quorlane.GameCore;

// What the player answers to the core's questions.
sealed partial class Answers
{
    public int WriteYesNoMenuResult(in Message message)
    {
        core.YesNo = message.Read<KorvoYesNoMenuResult>().status;
        return 0;
    }
}
