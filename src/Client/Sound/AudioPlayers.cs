namespace Quorlane.Client.Sound;

/// <summary>All audio players for one kind of sound. Short sounds have a spare one, which is used when all others are busy.</summary>
/// <param name="firstFree">The index of the first audio player that <see cref="Choose"/> selects on its own. Earlier ones are only used on request.</param>
sealed class AudioPlayers(AudioPlayer.Type type, int count, bool isShort = false, int firstFree = 0)
{
    readonly AudioPlayer? spare = isShort ? new(type) : null;

    /// <summary>The audio players, which callers can choose by index.</summary>
    public AudioPlayer[] Channels { get; } = [.. Enumerable.Range(0, count).Select(_ => new AudioPlayer(type))];
    public IEnumerable<AudioPlayer> All => spare == null ? Channels : [spare, .. Channels];

    /// <param name="channel">The index of an audio player. For any other value, such as -1, the method selects one itself.</param>
    public AudioPlayer Choose(int channel)
    {
        if (channel >= 0 && channel < count) return Channels[channel];
        if (spare == null) return Channels[0];
        return Channels.Skip(firstFree).FirstOrDefault(player => !player.IsPlaying) ?? spare;
    }

    public bool IsPlaying(string symbol) => Channels.Any(player => player.IsPlaying && player.Symbol == symbol);
}
