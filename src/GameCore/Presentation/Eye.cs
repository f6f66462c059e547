using System.Numerics;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Presentation;

/// <summary>From where the party is seen: close by, where the client follows it by itself, or farther and farther away. Beside a boss it keeps a greater distance.</summary>
sealed class Eye
{
    const int Close = 0, Middle = 50, Far = 100;

    /// <summary>How far the zoom moves in a step.</summary>
    const int Glide = 2;

    /// <summary>
    /// It looks over the party's heads by this part of its distance: plates and the map fill the upper part of the screen, and whoever stands
    /// south of the party should not come under the plate that tells who that is.
    /// </summary>
    const float Ahead = 0.06f;

    /// <summary>While a menu covers the lower half of the screen it looks from far away, so that all whom a skill reaches can be seen above the menu.</summary>
    const float Behind = -0.14f;

    /// <summary>How much of that changes in a step.</summary>
    const float Nod = 0.01f;

    /// <summary>The part of the way from the party to somebody else that it goes in a step.</summary>
    const float Turning = 0.06f;

    /// <summary>The part of the way from one member to another that is still left after a step.</summary>
    const float Lag = 0.86f;

    static readonly string[] sides = ["CAMERA_NEAR_LEFT", "CAMERA_NEAR_CENTER", "CAMERA_NEAR_RIGHT"];

    float ahead = Ahead, way;
    int followed;
    Vector3 target, place, behind;

    /// <summary>There is a boss on the floor.</summary>
    public bool HasBoss { get; set; }

    /// <summary>0 for as near as possible, 100 for as far.</summary>
    public int Zoom { get; private set; } = Middle;

    /// <summary>Where it looks.</summary>
    public Vector3 At { get; private set; }

    /// <param name="wish">As the player likes it.</param>
    public void Approach(int wish, bool besideMenu)
    {
        Zoom += Math.Clamp((besideMenu ? Far : wish) - Zoom, -Glide, Glide);
        ahead = Math.Clamp(ahead + (besideMenu ? -Nod : Nod), Behind, Ahead);
    }

    /// <param name="member">Whom of the party it follows. To another it glides.</param>
    /// <param name="shown">Whom it shall look at for a while instead of the party.</param>
    public void Follow(int member, Vector3 at, Vector3? shown)
    {
        if (member != followed && followed != 0) behind = place - at;
        followed = member;
        var party = place = at + (behind *= Lag);
        way = Math.Clamp(way + (shown == null ? -Turning : Turning), 0, 1);
        target = shown ?? target;
        At = Vector3.Lerp(party, target, way * way * (3 - 2 * way));
    }

    /// <param name="side">Which of the close cameras the player likes.</param>
    /// <param name="numbers">Eye, what it looks at, near and far plane, lens, distance, three unused ones and a factor for the lens.</param>
    public void Write(int side, float[] numbers)
    {
        string close = HasBoss ? "CAMERA_BOSS_NEAR_CENTER" : sides[side], far = HasBoss ? "CAMERA_BOSS_FAR" : "CAMERA_FAR";
        var (from, to, share) = Zoom < Middle ? (Find(close), Find("CAMERA_NORMAL"), (float)(Zoom - Close) / (Middle - Close))
            : (Find("CAMERA_NORMAL"), Find(far), (float)(Zoom - Middle) / (Far - Middle));
        var stand = Vector3.Lerp(from.Eye, to.Eye, share);
        var at = At - Vector3.UnitZ * stand.Length() * ahead;
        var eye = at + stand;
        float[] told = [eye.X, eye.Y, eye.Z, at.X, at.Y, at.Z, Blend(from.Near, to.Near), Blend(from.Far, to.Far), Blend(from.Lens, to.Lens),
            (Zoom < Middle ? share : 1 + share) / 2, 0, 0, 0, 1];
        told.CopyTo(numbers, 0);

        float Blend(float near, float far) => float.Lerp(near, far, share);
        static CameraLook Find(string name) => Core.Cameras[Crc32.Of(name)];
    }
}
