using Quorlane.GameCore.Data;
using Quorlane.GameCore.Presentation;
using Quorlane.GameCore.Runs;
using Quorlane.GameCore.Texts;
using Quorlane.Rules;

namespace Quorlane.GameCore;

/// <summary>Everything that the core keeps between two calls of the client: the player, the run, and what the client has to show.</summary>
sealed class Core
{
    public Core()
    {
        Answers = new(this);
        Options = Save.Add<PlayerOptions>("option");
        Player = new(Save, Options);
        RunScreen = new(this);
    }

    /// <summary>The folder for the core's files; null until the client has set it.</summary>
    public string? Folder
    {
        get;
        set
        {
            field = value;
            Runs.Folder = Path.Combine(value!, "runs");
        }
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

    /// <summary>The commands that the client has to carry out next.</summary>
    public CommandQueue Commands { get; } = new();

    /// <summary>The shapes that the core itself draws on the screen.</summary>
    public DrawList Drawing { get; } = new();

    /// <summary>The answer to the last question, a <see cref="KorvoConst.YesNoMenuResultCode"/>. Reset it before you ask a new one.</summary>
    public int YesNo { get; set; }

    /// <summary>The events of the client's last frame, still encoded as bytes. <see cref="ToNativeCommand"/> lists the kinds of events.</summary>
    public byte[] Events { get; set; } = [];

    /// <summary>Loads the large tables and texts. Without data from the server, the player starts as a new one.</summary>
    public void Load()
    {
        // Read each property once, because the first read loads its content.
        _ = GameTables.Shared;
        _ = MasterTables.Shared;
        _ = Texts;
        _ = Stories.Scripts.Shared;
        _ = Files;
        Save.Prepare();
        if (Player.Characters.Count == 0) Player.Begin();
    }

    /// <summary>Closes the run screen, and clears everything that waits to be shown.</summary>
    public void ClearStage()
    {
        RunScreen.Close();
        Commands.Clear();
        Drawing.Clear();
        Events = [];
    }
}
