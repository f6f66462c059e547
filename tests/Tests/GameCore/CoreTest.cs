using Quorlane.Client.Native;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.TestScenes;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>A test that begins with a new game core. It fails if the core or the service reports an error that the test does not expect.</summary>
public abstract class CoreTest : EngineTest
{
    protected static readonly KorvoFootPrint here = new(7);

    readonly Core before = EntryPoints.Core;

    protected CoreTest()
    {
        EntryPoints.Core = new();
        // Remove the handler first. A test that failed in its constructor could not remove it, and each error would be reported twice.
        Trouble.Told -= Log.Error;
        Trouble.Told += Log.Error;
    }

    private protected static Answers Answers => EntryPoints.Core.Answers;

    /// <summary>Shows frames until the promise is settled. Presses the given button in each dialog that opens meanwhile.</summary>
    protected static T WaitFor<T>(T promise, int button = 0) where T : Promise
    {
        for (int i = 0; i < 2000 && !promise.IsSettled; i++)
        {
            Frames();
            // Leave time for other threads, because some promises wait for them.
            Thread.Sleep(1);
            if (ScreenLocker.IsOpenCommonDialog && GameScene.Dialogs.LastOrDefault() is { } dialog) dialog.Close(button);
        }
        Assert.True(promise.IsSettled);
        return promise;
    }

    /// <summary>Shows frames until the promise is settled, and checks that it has succeeded.</summary>
    protected static T WaitForSuccess<T>(T promise) where T : Promise
    {
        WaitFor(promise);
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
