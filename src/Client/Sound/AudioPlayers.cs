namespace Quorlane.Client.Sound;

/// <summary>The players of one kind. Short sounds have one more for when none is free, which breaks off what it played.</summary>
sealed class AudioPlayers(AudioPlayer.Type type, int count, bool isShort = false, int firstFree = 0)
{
    readonly AudioPlayer? spare = isShort ? new(type) : null;

    /// <summary>Those that can be asked for.</summary>
    public AudioPlayer[] Channels { get; } = [.. Enumerable.Range(0, count).Select(_ => new AudioPlayer(type))];
    public IEnumerable<AudioPlayer> All => spare == null ? Channels : [spare, .. Channels];

    /// <param name="channel">Any other number leaves the choice to the players.</param>
    public AudioPlayer Choose(int channel) => channel >= 0 && channel < count ? Channels[channel]
        : spare == null ? Channels[0]
        : Channels.Skip(firstFree).FirstOrDefault(player => !player.IsPlaying) ?? spare;

    public bool IsPlaying(string symbol) => Channels.Any(player => player.IsPlaying && player.Symbol == symbol);
}
