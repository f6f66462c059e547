using Quorlane.Client.Native;
using Quorlane.Engine;
using Quorlane.GameCore;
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
        Trouble.Told += Log.Error;
    }

    private protected static Answers Answers => EntryPoints.Core.Answers;

    public override void Dispose()
    {
        Trouble.Told -= Log.Error;
        EntryPoints.Core = before;
        var other = Task.Run(() => Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadNativeTimer, here));
        Assert.True(other.Wait(TimeSpan.FromSeconds(10)), "The road to the core stayed locked.");
        base.Dispose();
    }
}
