using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

// Finds out what the player touches in the home room. Also moves the lottery machine to the front when the lottery opens.
public sealed partial class GroundSchool3DbjectManager
{
    const string HomeGacha = "GIMMICK_HOME_GACHA", HomeGachaLight = "GIMMICK_HOME_GACHA_LIGHT", HomeGachaBanner = "GIMMICK_HOME_BANNER_B",
        GachaPath = "SetPath_Gacha_HOME_GACHA_LIGHT", GachaBannerPath = "SetPath_Gacha_HOME_BANNER_B";
    const float SlideTime = 0.25f;

    /// <summary>The object that the player has touched in the room.</summary>
    /// <param name="Name">The name of the object; empty if the player has touched nothing.</param>
    /// <param name="Page">The web page or the screen that the banner on the object opens; empty for none.</param>
    public readonly record struct TouchedGimmick(string Name, string Page, bool IsWebView);

    readonly Dictionary<string, (Vector3 Position, Vector3 Angles, Vector3 Scale)> usualGachaPlaces = [];

    public GachaPlace? GetGachaPath(string name) => ground3DObject_.Places<GachaPlace>().FirstOrDefault(place => place.Object.Name == name);

    /// <summary>Moves the lottery machine, its light and its notice board to the front of the room.</summary>
    /// <param name="isBack">Whether to move them back to their usual places instead.</param>
    public void MoveTransGachaObject(bool isBack)
    {
        bool returnsToUsualPlace = isBack;
        foreach (var model in ground3DObject_.GimmickModelList)
        {
            var modelObject = model.TransformObject;
            if (!usualGachaPlaces.TryGetValue(modelObject.Name, out var usualPlace)) continue;
            // Despite its name, GetGachaPath returns a place at the front of the room. If it is null, the object stays at its usual place.
            var frontPlace = GetGachaPath(modelObject.Name == HomeGachaBanner ? GachaBannerPath : GachaPath);
            var target = usualPlace;
            if (!returnsToUsualPlace && frontPlace != null) target = (frontPlace.position, frontPlace.angles, frontPlace.scale3);
            modelObject.TurnTo(ByShortestTurn(modelObject.Angles, target.Angles), SlideTime, Ease.OutQuad);
            modelObject.MoveWorldTo(target.Position, SlideTime, Ease.OutQuad);
            modelObject.ScaleTo(target.Scale, SlideTime, Ease.OutQuad);
        }
    }

    /// <returns>The unique id of the touched member of the party; -1 for none.</returns>
    public int AcquiredByTouchDataCharacter(Ray ray)
    {
        if (Touched(ray)?.Character is not { } character) return -1;
        return ground3DObject_.CharacterModelList.Find(resident => resident.Model == character)?.UniqueId ?? -1;
    }

    public dg.creature.Index AcquiredByTouchDataGuest(Ray ray) =>
        Touched(ray)?.Character is { } guest && ground3DObject_.GuestModelList.Contains(guest) ? guest.CreatureIndex : dg.creature.Index.NONE;

    public TouchedGimmick AcquiredByTouchDataGimmick(Ray ray)
    {
        // Find the touched object in the room, such as a notice board. These objects are called gimmicks.
        var touched = Touched(ray);
        if (touched?.Gimmick is not { } model) return new(Name: "", Page: "", IsWebView: false);
        string name = model.ModelObject.Name;
        string picture = touched.GetBannerTextureName();
        if (picture == "") return new(name, Page: "", IsWebView: false);
        var banners = UiaData.Instance.CacheHomeBanner;
        var banner = banners.HomeBanner.Find(banner => IsPicture(banner, picture));
        // If the home banner has no page, a lottery banner with the same picture may have one.
        bool hasPage = banner != null && banner.NextPage != "";
        if (!hasPage) banner = banners.GachaHomeBanner.Find(banner => IsPicture(banner, picture)) ?? banner;
        return new(name, banner?.NextPage ?? "", banner?.IsWebView == true);
    }

    /// <summary>Returns whether a banner shows this picture. The banner stores its picture as "bundle/picture".</summary>
    static bool IsPicture(UiaCacheHomeBanner.CHomeBanner banner, string picture) => banner.Banner[(banner.Banner.LastIndexOf('/') + 1)..] == picture;

    static ColliderReferenceObject? Touched(Ray ray) => Rays.Nearest(ray)?.Collider.Get<ColliderReferenceObject>();

    void RememberPlacesOfLottery()
    {
        foreach (var modelObject in ground3DObject_.GimmickModelList.Select(model => model.TransformObject))
            if (modelObject.Name is HomeGacha or HomeGachaLight or HomeGachaBanner)
                usualGachaPlaces[modelObject.Name] = (modelObject.WorldPosition, modelObject.Angles, modelObject.Scale);
    }
}
