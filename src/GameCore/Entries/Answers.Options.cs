using Option = Quorlane.Records.Const.GameOptionIndex;

namespace Quorlane.GameCore;

// Answers messages about the player's options, and about values that the client wants to keep.
sealed partial class Answers
{
    /// <summary>The answer to messages that name something that does not exist, or that are not allowed now.</summary>
    const int InvalidIndex = -1;

    PlayerOptions Options => core.Options.Value;

    public int ReadGameOption(in Message message) => AnswerNumbers(message, Options.Read().ToArray());

    public int WriteGameOption(in Message message)
    {
        int option = message.Argument0;
        uint value = (uint)message.Argument1;
        if ((uint)option >= Const.GameData.GameOptionIndexMax) return InvalidIndex;
        Options.Write((Option)option, value);
        return 0;
    }

    public int WriteDungeonCameraZoom(in Message message)
    {
        Options.Zoom = message.Argument0;
        return 0;
    }

    public int ReadGameOptionPage(in Message message) => Options.Page;

    public int WriteGameOptionPage(in Message message)
    {
        Options.Page = message.Argument0;
        return 0;
    }

    /// <summary>Returns the step of the tutorial that the player has reached.</summary>
    public int ReadTutorialCounter(in Message message)
    {
        const int Opening = 1;
        return (int)Options.Marks[Opening];
    }

    /// <summary>Answers with the variables of the story. Only the client changes them, and the core keeps them.</summary>
    public int ReadScenarioValiableAll(in Message message)
    {
        var answer = new KorvoScenarioParameter();
        Options.Marks.CopyTo(answer.flags, 0);
        return message.Answer(answer);
    }

    public int ReadHintValue(in Message message) => Player.Hints.Values.GetValueOrDefault(message.Argument0);

    public int WriteHintValue(in Message message)
    {
        int hint = message.Argument0;
        int timesSeen = message.Argument1;
        Player.Hints.Values[hint] = timesSeen;
        return 0;
    }

    public int ReadExOptionData(in Message message) => (int)(Options.Marks.ElementAtOrDefault(message.Argument0));

    public int WriteExOptionData(in Message message)
    {
        int index = message.Argument0;
        uint value = (uint)message.Argument1;
        if ((uint)index >= Options.Marks.Length) return InvalidIndex;
        Options.Marks[index] = value;
        return 0;
    }
}
