using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Hub;

/// <summary>Controls the home room: the camera, the light, the movements of the party, and touches.</summary>
public sealed partial class GroundSchool3DbjectManager : Component
{
    /// <summary>The camera views of the room, in the order in which the room's layout defines them.</summary>
    public enum GroundCameraType { MAIN_CAMERA, ENTER_DUNGEON_CAMERA, MEMBER_CAMERA, ITEM_CAMERA, GACHA_CAMERA, MAX }

    public enum GroundDirectionLightType { MORNING_DIRECTION_LIGHT, AFTERNOON_DIRECTION_LIGHT, EVENING_DIRECTION_LIGHT, NIGHT_DIRECTION_LIGHT, MAX }

    const float PlainFieldOfView = 60, LightTime = 1, InputDelay = 0.2f;

    Ground3DObject ground3DObject_ = null!;

    /// <summary>Whether the room has loaded completely.</summary>
    public bool IsInit { get; private set; }

    /// <summary>The camera view that was requested last.</summary>
    public GroundCameraType CurCameraType { get; private set; }

    static MainCamera Camera => MainCamera.Instance;

    public async Routine Initialize(Ground3DObject ground3DObject, Ground3DObject.LoadAllParam loadParam)
    {
        ground3DObject_ = ground3DObject;
        // Wait until the game core's data is loaded.
        await CheckStart();
        Camera.SetMainCameraDefaultParameter();
        await ground3DObject.LoadAllModel(loadParam, Object, homeMode: true);
        // Characters and the lottery machine can move later. Remember where they usually stand.
        RememberPlacesOfParty();
        RememberPlacesOfLottery();
        Camera.GetMainCamera().Near = ground3DObject.nearAndFarClip_.X;
        Camera.GetMainCamera().Far = ground3DObject.nearAndFarClip_.Y;
        CameraMoveTo(Camera.GetMainCameraTransform(), GroundCameraType.MAIN_CAMERA, 0);
        IsInit = true;
    }

    /// <summary>Waits until the game core's data is loaded and the game system has started.</summary>
    public static async Routine CheckStart()
    {
        while (!GameData.IsValid || GameSystem.Current is not { IsStarted: true }) await Wait.NextFrame;
    }

    /// <summary>Moves the camera to one of its views.</summary>
    /// <param name="setTime">The duration of the movement in seconds; 0 to move at once.</param>
    public void CameraMoveTo(SceneObject cameraObject, GroundCameraType groundCameraType, float setTime)
    {
        CurCameraType = groundCameraType;
        var views = ground3DObject_.Places<CameraPlace>();
        var view = (int)groundCameraType < views.Length ? views[(int)groundCameraType] : new CameraPlace { fieldOfView = PlainFieldOfView };
        // Lock the screen until the camera has stopped. Despite its name, this lock is not only for tutorials.
        ScreenLocker.LockForTutorial();
        ScreenLocker.UnlockForTutorial(delay: setTime + InputDelay);
        if (setTime <= 0) Jump(cameraObject, view);
        else Glide(cameraObject, view, setTime);
        Object.Tween(Camera.GetMainCamera().FieldOfView, view.fieldOfView, setTime, value => Camera.GetMainCamera().FieldOfView = value);
    }

    static void Jump(SceneObject cameraObject, CameraPlace view)
    {
        cameraObject.StopTweens();
        cameraObject.Position = view.position;
        cameraObject.Angles = view.angles;
    }

    static void Glide(SceneObject cameraObject, CameraPlace view, float seconds)
    {
        cameraObject.MoveWorldTo(view.position, seconds, Ease.OutCirc);
        cameraObject.TurnTo(ByShortestTurn(cameraObject.Angles, view.angles), seconds, Ease.OutCirc);
    }

    /// <param name="force">Whether the light changes at once, instead of slowly.</param>
    public void DirectionLightSet(GroundDirectionLightType groundDirectionLightType, bool force)
    {
        var lights = ground3DObject_.Places<LightPlace>();
        if (lights.Length == 0) return;
        // Some rooms have fewer lights than there are times of day. For a missing light, use the last one.
        var light = lights[Math.Clamp((int)groundDirectionLightType, 0, lights.Length - 1)];
        bool changesAtOnce = force;
        if (changesAtOnce) GlobalDirectionalLight.Instance.SetLight(light.angles, light.color);
        else
        {
            var sun = GlobalDirectionalLight.Instance.MainDirectionalLight;
            var oldColor = sun.GetColor();
            sun.Object.TurnTo(ByShortestTurn(sun.Object.Angles, light.angles), LightTime, Ease.InOutExpo);
            Object.Tween(0, 1, LightTime, progress => sun.SetColor(Color.Lerp(oldColor, light.color, progress)), Ease.InOutExpo);
        }
    }

    public void PlayGuestMotionDamage(dg.creature.Index index) => ground3DObject_.PlayGuestMotion(index, "damage");
    public void PlayGuestMotionVictory(dg.creature.Index index) => ground3DObject_.PlayGuestMotion(index, "victory");
    public void SetParatyAnimation(Ground3DObject.LoadAllParam param) => ground3DObject_.SetParatyAnimation(param);
    public void DestroyPartyModel() => ground3DObject_.CharacterModelDestroy();

    /// <summary>Loads another party into the room, and remembers where its members stand.</summary>
    public async Routine LoadPartyMemberModel(Ground3DObject.LoadAllParam loadParam)
    {
        await CheckStart();
        await ground3DObject_.LoadPartyModel(loadParam);
        RememberPlacesOfParty();
    }

    public void Destroy()
    {
        if (ground3DObject_.IsAlive()) ground3DObject_.Destroy();
        GlobalDirectionalLight.Current?.TurnOff();
    }

    /// <summary>Returns <paramref name="to"/>, changed by full turns so that the way from <paramref name="from"/> is the shortest.</summary>
    static Vector3 ByShortestTurn(Vector3 from, Vector3 to)
    {
        return from + new Vector3(Short(to.X - from.X), Short(to.Y - from.Y), Short(to.Z - from.Z));

        static float Short(float angle) => MathF.IEEERemainder(angle, 360);
    }
}
