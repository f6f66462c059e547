using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Hub;

/// <summary>A 3D room behind the hub's screens. <see cref="LoadAllModel"/> puts characters and objects in the places of its layout.</summary>
public sealed partial class Ground3DObject : Component
{
    /// <summary>The characters that should be in the room.</summary>
    public sealed class LoadAllParam
    {
        public List<dg.creature.Index> guestIndexList_ { get; init; } = [];
        public List<PartyStatus> partyStatusList { get; init; } = [];

        /// <summary>The members of the party before the last update of the player's data. A comparison shows who has left hospital.</summary>
        public List<PartyStatus> partyStatusOldList { get; init; } = [];
    }

    const string FrontBanner = "HOME_BANNER_B", BackBanner = "HOME_BANNER_A";

    readonly List<GimmickModel> gimmickModelList_ = [];
    /// <summary>The bundles that the room has loaded. When the room is removed, these bundles are released.</summary>
    readonly List<string> bundles = [];

    /// <summary>The distances of the camera's near and far clipping planes in metres.</summary>
    public Vector2 nearAndFarClip_ { get; set; } = new(0.2f, 30);

    public IReadOnlyList<GimmickModel> GimmickModelList => gimmickModelList_;

    /// <summary>Returns all places of one type, in the order of the layout.</summary>
    public T[] Places<T>() where T : RoomPlace => [.. Object.GetBelow<T>()];

    /// <summary>Loads all models of the room and puts them in their places.</summary>
    /// <param name="owner">Keeps the pictures of the notice boards loaded as long as it exists.</param>
    /// <param name="homeMode">Whether characters show their weapons, and those in hospital lie down.</param>
    public async Routine LoadAllModel(LoadAllParam loadAllParam, SceneObject owner, bool homeMode)
    {
        await LoadBundles(BundlesOf(loadAllParam));
        PlaceParty(loadAllParam, homeMode);
        var objectPlaces = Places<ObjectPlace>();
        await LoadBundles(objectPlaces.Select(place => GimmickModel.FileOf(place.gfxSymbol)));
        // Load the list of banners, which PlaceObject needs for the notice boards.
        await UiaData.Instance.GetHomeBanner();
        foreach (var place in objectPlaces) PlaceObject(place, owner);
        foreach (var effect in Places<EffectPlace>()) GroundEffectController.Instance.Create(effect.Object.Name, effect.gfxSymbol, effect.position);
    }

    void PlaceObject(ObjectPlace place, SceneObject ownerOfPictures)
    {
        var model = GimmickModel.Create(place.gfxSymbol);
        Put(model, place);
        // The home screen recognises touched objects by names that end in this suffix.
        model.ModelObject.Name += "(Clone)";
        if (place.collision) model.SetupMeshCllider();
        if (place.gfxSymbol == BackBanner) Run(ShowBanners(model, UiaData.Instance.CacheHomeBanner.HomeBanner, ownerOfPictures));
        if (place.gfxSymbol == FrontBanner) Run(ShowBanners(model, UiaData.Instance.CacheHomeBanner.GachaHomeBanner, ownerOfPictures));
        gimmickModelList_.Add(model);
    }

    /// <summary>Loads the pictures for a notice board. The rest of the room does not wait for them.</summary>
    static async Routine ShowBanners(GimmickModel board, IEnumerable<UiaCacheHomeBanner.CHomeBanner> banners, SceneObject owner)
    {
        var pictures = new List<Sprite>();
        foreach (var banner in banners)
            if (await IconManager.GetLargeImage(banner.Banner, owner) is { } picture) pictures.Add(picture);
        if (!board.IsEnable) return;
        board.SetBanners(pictures);
        // Hide a notice board without pictures, because it would be a black area.
        board.TransformObject.Active = pictures.Count > 0;
    }

    /// <summary>Removes all models and effects from the room, and releases their bundles.</summary>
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
        var modelObject = model.TransformObject;
        modelObject.Name = place.Object.Name;
        modelObject.WorldPosition = place.position;
        modelObject.WorldRotation = place.rotation;
        modelObject.Scale = place.scale3;
    }

    async Routine LoadBundles(IEnumerable<string> wanted)
    {
        foreach (string bundle in wanted.Where(name => name != ""))
        {
            bundles.Add(bundle);
            lunet.SceneObjectManager.Instance.LoadRequest(bundle);
        }
        await lunet.SceneObjectManager.Instance.AllWait();
    }
}
