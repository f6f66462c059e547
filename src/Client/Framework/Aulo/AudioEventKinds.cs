using System.Numerics;
using Quorlane.Client.Framework.Native;

namespace Quorlane.Client.Framework.Aulo;

/// <summary>A sound with a position relative to the listener, who looks along the z axis.</summary>
public sealed class AudioEvent3D : AudioEvent
{
    internal AudioEvent3D(string bankName, string eventName, Vector3 position) : base(bankName, eventName) => Position = position;

    public Vector3 Position { get; private set; }

    /// <param name="time">Seconds that the sound takes to reach the new position.</param>
    public void Panning(Vector3 newPosition, float time)
    {
        if (!IsAvailable) return;
        Position = newPosition;
        Send("Panning3D", answer => AuloFunction.SetPanning3D(EventId, newPosition.X, newPosition.Y, newPosition.Z, time, answer));
    }

    protected override void EventPlay() => AuloFunction.EventPlayAt(BankName, EventName, Position.X, Position.Y, Position.Z, OnPlayed);
}

/// <summary>Several sounds that play together as tracks. The volume of each track can be changed while they play.</summary>
public sealed class MultitrackAudioEvent : AudioEvent
{
    internal MultitrackAudioEvent(string bankName, string[] eventNames, float[] inStartVolumes) : base(bankName, string.Join(',', eventNames))
    {
        EventNames = eventNames;
        InStartVolumes = inStartVolumes;
    }

    public string[] EventNames { get; }
    public float[] InStartVolumes { get; }

    public void SetMultitrackVolume(int trackNumber, float volume, float fadeTime) =>
        Send("SetVolumeForMultitrackEvent", answer => AuloFunction.SetVolumeForMultitrackEvent(EventId, trackNumber, volume, fadeTime, answer));

    protected override void EventPlay() => AuloFunction.PlayMultitrackFromEvents(BankName, EventNames, InStartVolumes, OnPlayed);
}
