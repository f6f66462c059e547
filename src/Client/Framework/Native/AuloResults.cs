/*
 * Holds the typed answers of the audio server, which Read fills from a reader placed at the start
 * of an answer. Each override calls base.Read first, because the fields have no tags and only
 * their order tells them apart: the result takes bytes 0 to 3, and the value of a subclass begins
 * at byte 4. Result is not tested before the rest is read, so an answer that reports a failure
 * needs its remaining bytes too, or the reader throws.
 */
namespace Quorlane.Client.Framework.Native;

/// <summary>An answer of the audio server.</summary>
public interface IAuloResult { void Read(BytesReader br); }

/// <summary>The base class of answers. All begin with a result, and 0 means success.</summary>
public abstract class AuloResult : IAuloResult
{
    public int Result { get; private set; }
    public virtual void Read(BytesReader br) => Result = br.ReadInt32();
}

/// <summary>
/// These answers consist of the 4 bytes of the result alone.
/// </summary>
public sealed class Aulo_EmptyResult : AuloResult;
public sealed class Aulo_EventStopResult : AuloResult;
public sealed class Aulo_SetExternalAudioDataCallbacksResult : AuloResult;

/// <summary>An answer that contains the id of a sound.</summary>
public abstract class AuloEventResult : AuloResult
{
    public int EventId { get; private set; }

    public override void Read(BytesReader br)
    {
        base.Read(br);
        EventId = br.ReadInt32();
    }
}

public sealed class Aulo_EventPlayResult : AuloEventResult;
public sealed class Aulo_EventPlayAtResult : AuloEventResult;
public sealed class Aulo_SetPlayStartCallbackResult : AuloEventResult;
public sealed class Aulo_SetPlayCompletedCallbackResult : AuloEventResult;

public sealed class Aulo_SetMarkerFoundCallbackResult : AuloEventResult
{
    public string markerTag { get; private set; } = "";

    public override void Read(BytesReader br)
    {
        base.Read(br);
        // The inner call runs first and reads the length in bytes, then the text is taken. For
        // example, 3, 0, 0, 0, 65, 66, 67 gives "ABC".
        markerTag = br.GetAsciiString(br.ReadInt32());
    }
}

public abstract class AuloVolumeResult : AuloResult
{
    public float volume { get; private set; }

    public override void Read(BytesReader br)
    {
        base.Read(br);
        volume = br.ReadSingle();
    }
}

public sealed class Aulo_GetMasterVolumeResult : AuloVolumeResult;
public sealed class Aulo_GetChannelVolumeResult : AuloVolumeResult;
public sealed class Aulo_GetEventVolumeResult : AuloVolumeResult;

/// <summary>An answer with a boolean value.</summary>
public abstract class AuloFlagResult : AuloResult
{
    /// <summary>
    /// Subclasses publish this value under their own names.
    /// </summary>
    protected bool Flag { get; private set; }

    public override void Read(BytesReader br)
    {
        base.Read(br);
        // Takes one byte, not four, and any value except 0 counts as true.
        Flag = br.ReadBoolean();
    }
}

public sealed class Aulo_EventIsPlayingResult : AuloFlagResult { public bool isPlaying => Flag; }
public sealed class Aulo_IsUserMusicActiveResult : AuloFlagResult { public bool IsActive => Flag; }
public sealed class Aulo_NotifySuspendResult : AuloFlagResult { public bool IsActiveUserMusicWithPriority => Flag; }

public sealed class Aulo_GetMixGroupWithTagResult : AuloResult
{
    public int ChannelId { get; private set; }

    public override void Read(BytesReader br)
    {
        base.Read(br);
        ChannelId = br.ReadInt32();
    }
}

public sealed class Aulo_GetCurrentMemoryUsageResult : AuloResult
{
    public int usedBytes { get; private set; }

    public override void Read(BytesReader br)
    {
        base.Read(br);
        usedBytes = br.ReadInt32();
    }
}

public sealed class Aulo_GetEventNamesResult : AuloResult
{
    public string[] Events { get; private set; } = [];

    public override void Read(BytesReader br)
    {
        base.Read(br);
        var events = new List<string>();
        // The number of names comes first, then a length and the text for each name. A count of 0
        // or less gives an empty array. If a read throws, Events keeps its old value, because it
        // is only set after the loop.
        for (int count = br.ReadInt32(); count > 0; count--) events.Add(br.GetAsciiString(br.ReadInt32()));
        Events = [.. events];
    }
}
