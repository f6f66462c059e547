using Quorlane.GameCore.Texts;

namespace Quorlane.GameCore;

/// <summary>All that the core keeps between two calls.</summary>
sealed class Core
{
    public Core()
    {
        Answers = new(this);
        Options = Save.Add<PlayerOptions>("option");
    }

    public ClientCalls Client { get; } = new();
    public Answers Answers { get; }
    public SaveData Save { get; } = new();
    public Section<PlayerOptions> Options { get; }
    public TextTables Texts => field ??= new();
    public CameraTable Cameras => field ??= new();
    public TextFormatter Formatter { get; } = new();

    /// <summary>What the client told in its last frame, see <see cref="ToNativeCommand"/>.</summary>
    public byte[] Events { get; set; } = [];
}
