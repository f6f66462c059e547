using Quorlane.Client.Native;
using Quorlane.GameCore;

namespace Quorlane.Tests;

public sealed class ToNativeTests : IDisposable
{
    readonly ToNativeController controller;

    public ToNativeTests()
    {
        ToNativeController.CreateInstance();
        controller = ToNativeController.Instance;
    }

    public void Dispose() => ToNativeController.DeleteInstance();

    string Frame(Action<ToNativeController> tell)
    {
        controller.Begin();
        tell(controller);
        controller.End();
        controller.End();
        controller.Execute();
        return Convert.ToHexString(EntryPoints.Core.Events);
    }

    public static TheoryData<string, Action<ToNativeController>> Frames => new()
    {
        { "", _ => { } },
        { "04000003 07000000 FFFFFFFF", to => to.MakeCommand_FinishedWindowMsg(7) },
        { "00000102 01 00060000 00000000 00F7FFFF", to => to.MakeCommand_ScreenPositionToPlaneWorldPosition(true, 1.5f, 0, -2.25f) },
        { "00200001 01000000 00400001", to => { to.MakeCommand_DramaFinished(1); to.MakeCommand_SystemPauseFinished(); } },
    };

    [Theory]
    [MemberData(nameof(Frames))]
    public void A_frames_events_arrive_in_order_between_two_marks(string events, Action<ToNativeController> tell) =>
        Assert.Equal($"001122F3{events.Replace(" ", "")}CCDDEEFF", Frame(tell));

    [Fact]
    public void Too_many_events_leave_a_whole_frame()
    {
        string events = Frame(to => { for (int i = 0; i < 300_000; i++) to.MakeCommand_CutsceneLoadFinished(); });
        Assert.EndsWith("00100001CCDDEEFF", events);
        Assert.Equal("001122F3CCDDEEFF", Frame(_ => { }));
    }
}
