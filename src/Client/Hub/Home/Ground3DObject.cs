using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Hub;

/// <summary>
/// A 3D room behind the hub's screens. Its layout tells all places in it, and its air through an <see cref="Atmosphere"/>; built, it holds
/// the party and the things that stand there.
/// </summary>
public sealed partial class Ground3DObject : Component
{
    /// <summary>Who shall be in the room.</summary>
    public sealed class LoadAllParam
    {
        public List<dg.creature.Index> guestIndexList_ { get; init; } = [];
        public List<PartyStatus> partyStatusList { get; init; } = [];

        /// <summary>The same characters as they were before.</summary>
        public List<PartyStatus> partyStatusOldList { get; init; } = [];
    }

    const string FrontBanner = "HOME_BANNER_B", BackBanner = "HOME_BANNER_A";

    readonly List<GimmickModel> gimmickModelList_ = [];
    /// <summary>The bundles that the room has asked for, and gives back.</summary>
    readonly List<string> bundles = [];

    /// <summary>How near and how far one sees.</summary>
    public Vector2 nearAndFarClip_ { get; set; } = new(0.2f, 30);

    public IReadOnlyList<GimmickModel> GimmickModelList => gimmickModelList_;

    /// <summary>All places of a kind, in the order of the layout.</summary>
    public T[] Places<T>() where T : RoomPlace => [.. Object.GetBelow<T>()];

    /// <summary>Builds the room.</summary>
    /// <param name="owner">Holds the banners as long as it lives.</param>
    /// <param name="homeMode">Characters carry their gear, and those in hospital lie down.</param>
    public async Routine LoadAllModel(LoadAllParam loadAllParam, SceneObject owner, bool homeMode)
    {
        await Request(FilesOf(loadAllParam));
        PlaceParty(loadAllParam, homeMode);

        var things = Places<ObjectPlace>();
        await Request(things.Select(thing => GimmickModel.FileOf(thing.gfxSymbol)));
        await UiaData.Instance.GetHomeBanner();
        foreach (var thing in things)
        {
            var model = GimmickModel.Create(thing.gfxSymbol);
            Put(model, thing);
            // A touch tells the name of what was hit, and all that is copied into a room is called so.
            model.ModelObject.Name += "(Clone)";
            if (thing.collision) model.SetupMeshCllider();
            if (thing.gfxSymbol == BackBanner) Run(ShowBanners(model, UiaData.Instance.CacheHomeBanner.HomeBanner, owner));
            if (thing.gfxSymbol == FrontBanner) Run(ShowBanners(model, UiaData.Instance.CacheHomeBanner.GachaHomeBanner, owner));
            gimmickModelList_.Add(model);
        }
        foreach (var effect in Places<EffectPlace>()) GroundEffectController.Instance.Create(effect.Object.Name, effect.gfxSymbol, effect.position);
    }

    /// <summary>The room need not wait for pictures.</summary>
    static async Routine ShowBanners(GimmickModel board, IEnumerable<UiaCacheHomeBanner.CHomeBanner> banners, SceneObject owner)
    {
        var pictures = new List<Sprite>();
        foreach (var banner in banners)
            if (await IconManager.GetLargeImage(banner.Banner, owner) is { } picture) pictures.Add(picture);
        if (!board.IsEnable) return;
        board.SetBanners(pictures);
        // An empty one would be a black hole in the room.
        board.TransformObject.Active = pictures.Count > 0;
    }

    /// <summary>Empties the room.</summary>
    public void Destroy()
    {
        GroundEffectController.Current?.AllClear();
        CharacterModelDestroy();
        foreach (var model in gimmickModelList_) lunet.Frame.Destroy(model);
        gimmickModelList_.Clear();
        foreach (string bundle in bundles) lunet.SceneObjectManager.Current?.DestroyResourceBundle(bundle);
        bundles.Clear();
    }

    protected override void OnDestroy() => Destroy();

    static void Put(ModelBase model, RoomPlace place)
    {
        var at = model.TransformObject;
        at.Name = place.Object.Name;
        at.WorldPosition = place.position;
        at.WorldRotation = place.rotation;
        at.Scale = place.scale3;
    }

    async Routine Request(IEnumerable<string> wanted)
    {
        foreach (string bundle in wanted.Where(name => name != ""))
        {
            bundles.Add(bundle);
            lunet.SceneObjectManager.Instance.LoadRequest(bundle);
        }
        await lunet.SceneObjectManager.Instance.AllWait();
    }
}
