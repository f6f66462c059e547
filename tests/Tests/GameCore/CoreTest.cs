using Quorlane.Client.Native;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test with a new game core, which answers as the test tells it to. It fails on trouble that the core tells of.</summary>
public abstract class CoreTest : EngineTest
{
    protected static readonly KorvoFootPrint here = new(7);

    readonly Core before = EntryPoints.Core;

    protected CoreTest()
    {
        EntryPoints.Core = new();
        // A test that failed as it was made is never disposed of.
        Trouble.Told -= Log.Error;
        Trouble.Told += Log.Error;
    }

    private protected static Answers Answers => EntryPoints.Core.Answers;

    /// <summary>Plays until it is settled, and presses a button of each dialog that comes meanwhile.</summary>
    protected static T Settle<T>(T promise, int button = 0) where T : Promise
    {
        for (int i = 0; i < 2000 && !promise.IsSettled; i++)
        {
            Frames();
            // Other threads may take part.
            Thread.Sleep(1);
            if (ScreenLocker.IsOpenCommonDialog && GameScene.Dialogs.LastOrDefault() is { } dialog) dialog.Close(button);
        }
        Assert.True(promise.IsSettled);
        return promise;
    }

    /// <summary>The same for what must not fail.</summary>
    protected static T Done<T>(T promise) where T : Promise
    {
        Settle(promise);
        Assert.True(promise.IsResolved, $"{promise.Error}");
        return promise;
    }

    public override void Dispose()
    {
        Trouble.Told -= Log.Error;
        EntryPoints.Core = before;
        try
        {
            var other = Task.Run(() => Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadNativeTimer, here));
            Assert.True(other.Wait(TimeSpan.FromSeconds(10)), "The road to the core stayed locked.");
        }
        finally { base.Dispose(); }
    }
}
