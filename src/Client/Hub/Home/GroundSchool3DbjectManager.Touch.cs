using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Hub;

// Finds out what the player touches in the home room, and moves the lottery machine to the front when the lottery opens.
public sealed partial class GroundSchool3DbjectManager
{
    const string HomeGacha = "GIMMICK_HOME_GACHA", HomeGachaLight = "GIMMICK_HOME_GACHA_LIGHT", HomeGachaBanner = "GIMMICK_HOME_BANNER_B",
        GachaPath = "SetPath_Gacha_HOME_GACHA_LIGHT", GachaBannerPath = "SetPath_Gacha_HOME_BANNER_B";
    const float SlideTime = 0.25f;

    /// <summary>An object of the room that the player has touched.</summary>
    /// <param name="Name">The name of the object; empty if the player has touched nothing.</param>
    /// <param name="Page">The page that the banner on the object opens; empty for none.</param>
    public readonly record struct TouchedGimmick(string Name, string Page, bool IsWebView);

    readonly Dictionary<string, (Vector3 Position, Vector3 Angles, Vector3 Scale)> gachaHomes = [];

    public GachaPlace? GetGachaPath(string name) => ground3DObject_.Places<GachaPlace>().FirstOrDefault(place => place.Object.Name == name);

    /// <summary>Moves the lottery machine, its light and its board to the front of the room.</summary>
    /// <param name="isBack">Whether to move them back to their usual places instead.</param>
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

    /// <returns>The unique id of the touched member of the party; -1 for none.</returns>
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

    /// <summary>Returns whether a banner shows this picture. The name in the banner also contains the bundle of the picture.</summary>
    static bool IsPicture(UiaCacheHomeBanner.CHomeBanner banner, string picture) => banner.Banner[(banner.Banner.LastIndexOf('/') + 1)..] == picture;

    static ColliderReferenceObject? Touched(Ray ray) => Rays.Nearest(ray)?.Collider.Get<ColliderReferenceObject>();

    void NoteGachaObjects()
    {
        foreach (var at in ground3DObject_.GimmickModelList.Select(model => model.TransformObject))
            if (at.Name is HomeGacha or HomeGachaLight or HomeGachaBanner) gachaHomes[at.Name] = (at.WorldPosition, at.Angles, at.Scale);
    }
}
