using System.Numerics;
using Quorlane.GameCore.Data;

namespace Quorlane.GameCore.Presentation;

/// <summary>
/// The camera of a run, which follows the party from near or far. At the nearest zoom, the client moves the camera by itself. On a floor with a boss, the
/// camera keeps a greater distance.
/// </summary>
sealed class Eye
{
    const int Close = 0, Middle = 50, Far = 100;

    /// <summary>How much the zoom can change in one step of the game core.</summary>
    const int Glide = 2;

    /// <summary>
    /// How far the camera looks past the party to the north, as a part of the camera's distance. So the party is below the map and the plates at the top of
    /// the screen. A greater value would move a being south of the party behind the plate that describes it.
    /// </summary>
    const float Ahead = 0.06f;

    /// <summary>
    /// How far the camera looks past the party while a menu covers the lower half of the screen. A negative value means south. So the player sees above the
    /// menu which beings a skill reaches.
    /// </summary>
    const float Behind = -0.14f;

    /// <summary>How much that distance can change in one step of the game core.</summary>
    const float Nod = 0.01f;

    /// <summary>How much of the way from the party to another target the camera moves in one step of the game core.</summary>
    const float Turning = 0.06f;

    /// <summary>When the player changes to another member, the camera glides there. This part of the way is left after each step of the game core.</summary>
    const float Lag = 0.86f;

    static readonly string[] sides = ["CAMERA_NEAR_LEFT", "CAMERA_NEAR_CENTER", "CAMERA_NEAR_RIGHT"];

    float ahead = Ahead, way;
    int followed;
    Vector3 target, place, behind;

    /// <summary>Whether there is a boss on the floor.</summary>
    public bool HasBoss { get; set; }

    /// <summary>The distance of the camera, from 0 for the nearest to 100 for the farthest.</summary>
    public int Zoom { get; private set; } = Middle;

    /// <summary>The place at which the camera looks.</summary>
    public Vector3 At { get; private set; }

    /// <summary>Moves the zoom a little towards the wanted one.</summary>
    /// <param name="wish">The zoom that the player has chosen.</param>
    /// <param name="besideMenu">Whether a menu covers the lower half of the screen.</param>
    public void Approach(int wish, bool besideMenu)
    {
        Zoom += Math.Clamp((besideMenu ? Far : wish) - Zoom, -Glide, Glide);
        ahead = Math.Clamp(ahead + (besideMenu ? -Nod : Nod), Behind, Ahead);
    }

    /// <summary>Moves the camera a little towards its target.</summary>
    /// <param name="member">The number of the member that the camera follows. To another member it glides.</param>
    /// <param name="shown">A place to look at instead of the party; null for none.</param>
    /// <param name="at">The place of that member.</param>
    public void Follow(int member, Vector3 at, Vector3? shown)
    {
        if (member != followed && followed != 0) behind = place - at;
        followed = member;
        var party = place = at + (behind *= Lag);
        way = Math.Clamp(way + (shown == null ? -Turning : Turning), 0, 1);
        target = shown ?? target;
        At = Vector3.Lerp(party, target, way * way * (3 - 2 * way));
    }

    /// <summary>Writes the camera's values into the client's array.</summary>
    /// <param name="side">The close camera that the player has chosen: 0 for left, 1 for centre, 2 for right.</param>
    /// <param name="numbers">Receives the position (3), the target (3), the near and the far plane, the lens, the zoom from 0 to 1, three unused values and a factor for the lens.</param>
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
