using Quorlane.Client.Assets;
using Quorlane.Client.lunet;
using static Quorlane.Client.Graphics.GraphicsSystem;

namespace Quorlane.Client.Graphics;

// Loads models ahead of time, so that the game does not have to wait when it creates them.
public sealed partial class CharacterModel
{
    public static void RequestLoadResource(dg.creature.Index creatureIndex) => RequestLoadResource(LookOf(creatureIndex));
    public static void RequestLoadResource(uint gfxSymbol) => SceneObjectManager.Instance.LoadRequest(FileOf(gfxSymbol));

    public static bool IsLoadedResource(dg.creature.Index creatureIndex) => IsLoadedResource(LookOf(creatureIndex));
    public static bool IsLoadedResource(uint gfxSymbol) => ResourceCache.IsExistBundle(FileOf(gfxSymbol));

    /// <summary>Returns the name of the bundle that holds the model.</summary>
    public static string FileOf(uint gfxSymbol) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, DatabaseGetFileType.CHARACTER_BASE_FILE);

    public static uint LookOf(dg.creature.Index creature) => GameData.Instance.ReadCreatureDataInfo(creature).GfxSymbol;
}
