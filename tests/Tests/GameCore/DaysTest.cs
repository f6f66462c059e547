using Quorlane.Client.Native;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>A test of things that change from day to day. It begins in the morning of 1 January 2027.</summary>
public abstract class DaysTest : GameDataTest
{
    protected DaysTest() => BeginDay(1);

    /// <summary>Sets the clock to the morning of the given day, and updates the missions as the client does.</summary>
    protected static void BeginDay(int day, int month = 1, int year = 2027)
    {
        UiaData.Instance.BrennikTimeOffset = 0;
        UiaData.Instance.BrennikTimeOffset = (int)(new DateTime(year, month, day, 9, 10, 0) - GameData.GetNow()).TotalSeconds;
        Bind.KorvoCall_EdiAPI_V8(MsgV8.UpdateMissionState, here, new KorvoMissionDateParameter { datetime = GameData.GetNowQelTime() });
    }
}
