using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

// What a finger points at, and the things that make room for the lottery.
public sealed partial class GroundSchool3DbjectManager
{
    const string HomeGacha = "GIMMICK_HOME_GACHA", HomeGachaLight = "GIMMICK_HOME_GACHA_LIGHT", HomeGachaBanner = "GIMMICK_HOME_BANNER_B",
        GachaPath = "SetPath_Gacha_HOME_GACHA_LIGHT", GachaBannerPath = "SetPath_Gacha_HOME_BANNER_B";
    const float SlideTime = 0.25f;

    /// <summary>Something of the room that was hit.</summary>
    /// <param name="Name">Empty for nothing.</param>
    /// <param name="Page">What its banner opens; empty without one.</param>
    public readonly record struct TouchedGimmick(string Name, string Page, bool IsWebView);

    readonly Dictionary<string, (Vector3 Position, Vector3 Angles, Vector3 Scale)> gachaHomes = [];

    public GachaPlace? GetGachaPath(string name) => ground3DObject_.Places<GachaPlace>().FirstOrDefault(place => place.Object.Name == name);

    /// <summary>The machine, its light and its board come forward.</summary>
    /// <param name="isBack">They go back instead.</param>
    public void MoveTransGachaObject(bool isBack)
    {
        foreach (var model in ground3DObject_.GimmickModelList)
        {
            var at = model.TransformObject;
            if (!gachaHomes.TryGetValue(at.Name, out var to)) continue;
            if (!isBack && GetGachaPath(at.Name == HomeGachaBanner ? GachaBannerPath : GachaPath) is { } path) to = (path.position, path.angles, path.scale3);
            at.TurnTo(Nearest(at.Angles, to.Angles), SlideTime, Ease.OutQuad);
            at.MoveWorldTo(to.Position, SlideTime, Ease.OutQuad);
            at.ScaleTo(to.Scale, SlideTime, Ease.OutQuad);
        }
    }

    /// <returns>The unique id of the member of the party, or -1.</returns>
    public int AcquiredByTouchDataCharacter(Ray ray) =>
        Touched(ray)?.Character is { } touched && ground3DObject_.CharacterModelList.Find(resident => resident.Model == touched) is { } resident ? resident.UniqueId : -1;

    public dg.creature.Index AcquiredByTouchDataGuest(Ray ray) =>
        Touched(ray)?.Character is { } guest && ground3DObject_.GuestModelList.Contains(guest) ? guest.CreatureIndex : dg.creature.Index.NONE;

    public TouchedGimmick AcquiredByTouchDataGimmick(Ray ray)
    {
        if (Touched(ray) is not { Gimmick: { } model } touched) return new("", "", false);
        string name = model.ModelObject.Name, banner = touched.GetBannerTextureName();
        if (banner == "") return new(name, "", false);
        var news = UiaData.Instance.CacheHomeBanner;
        var told = news.HomeBanner.Find(one => IsPicture(one, banner));
        if (told is not { NextPage: not "" }) told = news.GachaHomeBanner.Find(one => IsPicture(one, banner)) ?? told;
        return new(name, told?.NextPage ?? "", told?.IsWebView == true);
    }

    /// <summary>Banners name the bundle of their picture as well.</summary>
    static bool IsPicture(UiaCacheHomeBanner.CHomeBanner banner, string picture) => banner.Banner[(banner.Banner.LastIndexOf('/') + 1)..] == picture;

    static ColliderReferenceObject? Touched(Ray ray) => Rays.Nearest(ray)?.Collider.Get<ColliderReferenceObject>();

    void NoteGachaObjects()
    {
        foreach (var at in ground3DObject_.GimmickModelList.Select(model => model.TransformObject))
            if (at.Name is HomeGacha or HomeGachaLight or HomeGachaBanner) gachaHomes[at.Name] = (at.WorldPosition, at.Angles, at.Scale);
    }
}
