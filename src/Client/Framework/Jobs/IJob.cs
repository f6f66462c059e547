namespace Quorlane.Client.Framework;

public enum JobType { ResultfulJob, AsyncThreadJob, CoroutineJob, ParallelJob, SerializeJob }

/// <summary>Work in steps of a frame, with a name and an outcome. It runs once; <see cref="JobManager.Run(IJob)"/> starts it.</summary>
public interface IJob : IWaitObject
{
    event NotifyEventHandler<long>? Start;
    event NotifyEventHandler<long>? End;

    JobType JobType { get; }
    string Name { get; }

    /// <summary>It has been started, and stays busy for good.</summary>
    bool IsBusy { get; }

    /// <summary>Milliseconds since the game began; 0 before.</summary>
    long StartTime { get; }
    long EndTime { get; }

    /// <summary>Takes one step, and tells whether there are more to take.</summary>
    bool MoveNext();
}
