using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

// The actors of the next cut-scene, and the damage that it shows.
public sealed partial class CutsceneSystem
{
    /// <summary>A damage number that pops up when an actor is hit.</summary>
    public readonly record struct Damage(int value);

    /// <summary>The damage numbers of one hit. They pop up one after the other.</summary>
    public sealed class DamageList : List<Damage>
    {
        public void AddValue(int value) => Add(new(value));
    }

    /// <summary>
    /// The hits that an actor takes in the cut-scene, in the order in which they are shown. <see cref="PopDamageList"/> removes each hit when it is shown.
    /// </summary>
    public sealed class ActorDamage(string symbol)
    {
        readonly Queue<DamageList> hits = [];

        public string Symbol => symbol;
        public void AddDamageList(DamageList list) => hits.Enqueue(list);
        public DamageList? PopDamageList() => hits.TryDequeue(out var next) ? next : null;
    }

    readonly Dictionary<string, CharacterModel> actors = [];
    readonly Dictionary<string, ActorDamage> damages = [];

    public MapModel? ProductionMap { get; private set; }

    public void ClearProductionInfo()
    {
        actors.Clear();
        damages.Clear();
        ProductionMap = null;
    }

    public void AddProductionCharacterFromNative(int nativeControlId, string symbol)
    {
        if (SceneObjectManager.Instance.FindFromNativeControlId(nativeControlId) is CharacterModel model) AddProductionCharacter(symbol, model);
    }

    public void AddProductionCharacter(string symbol, CharacterModel character) => actors.TryAdd(symbol, character);
    public CharacterModel? FindProductionCharacterModel(string symbol) => actors.GetValueOrDefault(symbol) is { IsEnable: true } model ? model : null;

    /// <summary>Returns the actors with this symbol. A symbol such as "ENEMY_" stands for all symbols that begin with it.</summary>
    public IEnumerable<(string Symbol, CharacterModel Model)> FindActors(string name)
    {
        bool standsForSeveral = name.EndsWith('_');
        return actors.Where(actor => actor.Value.IsEnable && IsMeant(actor.Key)).Select(actor => (actor.Key, actor.Value));

        bool IsMeant(string symbol) => standsForSeveral ? symbol.StartsWith(name) : symbol == name;
    }

    public void SetProductionMapFromNative(int nativeControlId) => ProductionMap = SceneObjectManager.Instance.FindFromNativeControlId(nativeControlId) as MapModel;

    public void AddProductionActorDamage(string symbol, ActorDamage damage) => damages.TryAdd(symbol, damage);
    public ActorDamage? FindProductionActorDamage(string symbol) => damages.GetValueOrDefault(symbol);

    /// <summary>Calls a script function by its name, for example at a certain moment of an effect.</summary>
    public void ExecuteProductionScript(string function) => ScenarioScriptManager.Current?.ExecuteFunctionFromProductionTaskSystem(function);
}
