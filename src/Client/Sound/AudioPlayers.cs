namespace Quorlane.Client.Sound;

/// <summary>
/// All players for one kind of sound. Short sounds also have a spare player, which plays a new sound when all other players are busy. This new sound replaces
/// the last sound of the spare player.
/// </summary>
/// <param name="firstFree">
/// The index of the first player that <see cref="Choose"/> selects on its own. Players with a lower index are only used by callers that ask for this index.
/// </param>
sealed class AudioPlayers(AudioPlayer.Type type, int count, bool isShort = false, int firstFree = 0)
{
    readonly AudioPlayer? spare = isShort ? new(type) : null;

    /// <summary>The players that callers can choose by their index.</summary>
    public AudioPlayer[] Channels { get; } = [.. Enumerable.Range(0, count).Select(_ => new AudioPlayer(type))];
    public IEnumerable<AudioPlayer> All => spare == null ? Channels : [spare, .. Channels];

    /// <param name="channel">
    /// The index of a player. For any other value, such as -1, the method selects a player itself. For short sounds, this is a free player or, if there is
    /// none, the spare player. For all other sounds, it is the first player.
    /// </param>
    public AudioPlayer Choose(int channel)
    {
        if (channel >= 0 && channel < count) return Channels[channel];
        if (spare == null) return Channels[0];
        return Channels.Skip(firstFree).FirstOrDefault(player => !player.IsPlaying) ?? spare;
    }

    public bool IsPlaying(string symbol) => Channels.Any(player => player.IsPlaying && player.Symbol == symbol);
}
