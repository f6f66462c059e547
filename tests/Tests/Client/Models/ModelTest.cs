using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test of the objects that the client's game data returns. The test provides the records of the game core.</summary>
public abstract class ModelTest : CoreTest
{
    protected ModelTest()
    {
        UiaData.CreateInstance(true);
        GraphicsSystem.CreateInstance();
        Client.GameData.CreateInstance();
    }

    public override void Dispose()
    {
        Client.GameData.DeleteInstance();
        GraphicsSystem.DeleteInstance();
        base.Dispose();
    }

    protected static Client.GameData Data => Client.GameData.Instance;

    /// <summary>Lets the game core answer a message with the record that belongs to the requested number.</summary>
    protected static void Tell<T>(MsgV8 message, Func<int, T> find) where T : IKorvo =>
        Answers[message] = (in GameCore.Message asked) => asked.Answer(find(asked.Argument0));

    protected static void TellAll<T>(MsgV8 message, params T[] records) where T : class, IKorvo =>
        Answers[message] = (in GameCore.Message asked) => asked.AnswerList(records) + records.Length;
}
