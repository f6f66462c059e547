namespace Quorlane.Client.Framework;

public enum JobType { ResultfulJob, AsyncThreadJob, CoroutineJob, ParallelJob, SerializeJob }

/// <summary>Work that is done in steps, one per frame. <see cref="JobManager.Run(IJob)"/> starts it. A job can run only once.</summary>
public interface IJob : IWaitObject
{
    event NotifyEventHandler<long>? Start;
    event NotifyEventHandler<long>? End;

    JobType JobType { get; }
    string Name { get; }

    /// <summary>Whether the job has been started. Stays true after the job has ended.</summary>
    bool IsBusy { get; }

    /// <summary>The time when the job was started, in milliseconds since the start of the game; 0 if it has not been started.</summary>
    long StartTime { get; }
    long EndTime { get; }

    /// <summary>Does the next step. Returns whether more steps follow.</summary>
    bool MoveNext();
}
