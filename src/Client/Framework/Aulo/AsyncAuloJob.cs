using System.Globalization;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>A command that the audio server refused.</summary>
public sealed class AudioError(int result, string errorMessage) : IErrorObject
{
    public string ErrorCode { get; } = result.ToString(CultureInfo.InvariantCulture);
    public string ErrorMessage => errorMessage;
}

/// <summary>Waits for the result of one command, which is 0 when all went well.</summary>
public sealed class AuloResultWaiter(string name) : IWaitObject
{
    int resultValue = -1;

    public string Name => name;
    public bool IsDone { get; private set; }
    public bool IsSuccess => resultValue == 0;
    public IErrorObject? ErrorObj { get; private set; }

    public void Finalized(int resultValue, string message = "")
    {
        if (resultValue != 0) ErrorObj = new AudioError(resultValue, $"{name}: {message}");
        this.resultValue = resultValue;
        IsDone = true;
    }
}

/// <summary>A step of a part's life: sends one command, and ends with its answer.</summary>
public sealed class AsyncAuloJob(string name, Action<AuloResultWaiter> send) : AsyncJob<AuloResultWaiter>(() =>
{
    var waiter = new AuloResultWaiter(name);
    send(waiter);
    return waiter;
}, name)
{
    /// <param name="log">What to tell when the server refuses; its result follows. By itself nothing is told.</param>
    public static AsyncAuloJob Of<TResult>(string name, Action<Action<TResult>> command, Func<TResult, string>? log = null) where TResult : AuloResult =>
        new(name, waiter => command(answer =>
        {
            if (answer.Result != 0 && log != null) AuloLogger.Log($"{log(answer)},{answer.Result}");
            waiter.Finalized(answer.Result);
        }));

    /// <summary>Sends a command at once, without any chain.</summary>
    public static IJob Run<TResult>(string name, Action<Action<TResult>> command, Func<TResult, string>? log = null) where TResult : AuloResult
    {
        var job = Of(name, command, log);
        JobManager.Run(job);
        return job;
    }

    /// <summary>Ends with another job, and fails with it.</summary>
    public static AsyncAuloJob WaitFor(IJob job, string name) => new(name, waiter => JobManager.Instance.Run(WaitFor(job, waiter)));

    static async Routine WaitFor(IJob job, AuloResultWaiter waiter)
    {
        while (!job.IsDone) await Wait.NextFrame;
        waiter.Finalized(job.IsSuccess ? 0 : 1);
    }
}
