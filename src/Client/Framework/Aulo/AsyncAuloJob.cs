using System.Globalization;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>The error of a command that the audio server has refused.</summary>
public sealed class AudioError(int result, string errorMessage) : IErrorObject
{
    public string ErrorCode { get; } = result.ToString(CultureInfo.InvariantCulture);
    public string ErrorMessage => errorMessage;
}

/// <summary>Waits for the answer to one command to the audio server. A result of 0 means success.</summary>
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

/// <summary>A job that sends one command to the audio server, and ends when the answer has come.</summary>
public sealed class AsyncAuloJob(string name, Action<AuloResultWaiter> send) : AsyncJob<AuloResultWaiter>(() =>
{
    var waiter = new AuloResultWaiter(name);
    send(waiter);
    return waiter;
}, name)
{
    /// <summary>Creates a job that sends one command to the audio server.</summary>
    /// <param name="log">Returns the text to log if the audio server refuses the command; null to log nothing.</param>
    public static AsyncAuloJob Of<TResult>(string name, Action<Action<TResult>> command, Func<TResult, string>? log = null) where TResult : AuloResult =>
        new(name, waiter => command(answer =>
        {
            if (answer.Result != 0 && log != null) AuloLogger.Log($"{log(answer)},{answer.Result}");
            waiter.Finalized(answer.Result);
        }));

    /// <summary>Creates and starts a job that sends one command to the audio server.</summary>
    public static IJob Run<TResult>(string name, Action<Action<TResult>> command, Func<TResult, string>? log = null) where TResult : AuloResult
    {
        var job = Of(name, command, log);
        JobManager.Run(job);
        return job;
    }

    /// <summary>Creates a job that waits for another job, and fails if the other job has failed.</summary>
    public static AsyncAuloJob WaitFor(IJob job, string name) => new(name, waiter => JobManager.Instance.Run(WaitFor(job, waiter)));

    static async Routine WaitFor(IJob job, AuloResultWaiter waiter)
    {
        while (!job.IsDone) await Wait.NextFrame;
        waiter.Finalized(job.IsSuccess ? 0 : 1);
    }
}
