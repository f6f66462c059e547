using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.GameCore;

/// <summary>All that the core keeps between two calls.</summary>
sealed class Core
{
    public Core()
    {
        Answers = new(this);
        Options = Save.Add<PlayerOptions>("option");
        Player = new(Save, Options);
        RunScreen = new(this);
    }

    /// <summary>Where the core keeps files on the device; none until the client says so.</summary>
    public string? Folder
    {
        get;
        set => Runs.Folder = Path.Combine((field = value)!, "runs");
    }

    public ClientCalls Client { get; } = new();
    public Answers Answers { get; }
    public SaveData Save { get; } = new();
    public Section<PlayerOptions> Options { get; }
    public Player Player { get; }
    public RunKeeper Runs { get; } = new();
    public PlayLog PlayLog { get; } = new();
    public GameClock Clock { get; } = new();
    public RunScreen RunScreen { get; }
    public TextTables Texts => TextTables.Shared;
    public static Dictionary<uint, CameraLook> Cameras => field ??= LookBytes.Read<CameraLook>("cameras");
    public static Dictionary<uint, PlaceLook> Places => field ??= PlaceLook.ReadAll();
    public static Dictionary<uint, EffectLook> Effects => field ??= LookBytes.Read<EffectLook>("effects");
    public static Dictionary<uint, MarkLook> Marks => field ??= LookBytes.Read<MarkLook>("marks");
    public static Dictionary<uint, GimmickLook> Gimmicks => field ??= LookBytes.Read<GimmickLook>("gimmicks");
    public static Dictionary<uint, SurfaceLook> Surfaces => field ??= LookBytes.Read<SurfaceLook>("surface-looks");
    public static Dictionary<uint, RideLook> Rides => field ??= LookBytes.Read<RideLook>("rides");
    public static FileTable Files => field ??= new(MasterTables.Shared);
    public TextFormatter Formatter { get; } = new();

    /// <summary>What the client shall show next.</summary>
    public CommandQueue Commands { get; } = new();

    /// <summary>What the core draws itself.</summary>
    public DrawList Drawing { get; } = new();

    /// <summary>The player's answer to the last question, one of <see cref="KorvoConst.YesNoMenuResultCode"/>. Whoever asks sets it back first.</summary>
    public int YesNo { get; set; }

    /// <summary>What the client told in its last frame, see <see cref="ToNativeCommand"/>.</summary>
    public byte[] Events { get; set; } = [];

    /// <summary>Reads all that is big. Until the server's data comes, the player is a new one.</summary>
    public void Load()
    {
        _ = (GameTables.Shared, MasterTables.Shared, Texts, Stories.Scripts.Shared, Files);
        Save.Prepare();
        if (Player.Characters.Count == 0) Player.Begin();
    }

    public void ClearStage()
    {
        RunScreen.Close();
        Commands.Clear();
        Drawing.Clear();
        Events = [];
    }
}
