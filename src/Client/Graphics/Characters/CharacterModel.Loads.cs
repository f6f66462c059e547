using Quorlane.Client.Assets;
using Quorlane.Client.lunet;
using static Quorlane.Client.Graphics.GraphicsSystem;

namespace Quorlane.Client.Graphics;

// Whoever asks for a model ahead of time need not wait when it is made.
public sealed partial class CharacterModel
{
    public static void RequestLoadResource(dg.creature.Index creatureIndex) => RequestLoadResource(LookOf(creatureIndex));
    public static void RequestLoadResource(uint gfxSymbol) => SceneObjectManager.Instance.LoadRequest(FileOf(gfxSymbol));

    public static bool IsLoadedResource(dg.creature.Index creatureIndex) => IsLoadedResource(LookOf(creatureIndex));
    public static bool IsLoadedResource(uint gfxSymbol) => ResourceCache.IsExistBundle(FileOf(gfxSymbol));

    /// <summary>The bundle that holds somebody's model.</summary>
    public static string FileOf(uint gfxSymbol) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, DatabaseGetFileType.CHARACTER_BASE_FILE);

    public static uint LookOf(dg.creature.Index creature) => GameData.Instance.ReadCreatureDataInfo(creature).GfxSymbol;
}
