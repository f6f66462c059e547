namespace Quorlane.Records.home.arrange;

public enum Index { NONE, MAX = 4 }

/// <summary>The look and the music of the home screen for a period. If several rows apply, the one with the smallest Priority counts.</summary>
[Row(0xF8B7C404)]
public sealed partial class DataInfo
{
    [Refers(typeof(Flags))] public uint Flags;
    /// <summary>The background for each part of the day.</summary>
    public readonly uint[] HomeScreen = new uint[4];
    public uint BgmString;
    public uint StartDate;
    [LastDay] public uint EndDate;
    public ushort Priority;
    /// <summary>The hour when each part of the day begins.</summary>
    public readonly byte[] SwitchTime = new byte[4];
    public byte ParticleIndex;
}

[Flags]
public enum Flags : uint { FLAGS_ENABLE = 1 }
