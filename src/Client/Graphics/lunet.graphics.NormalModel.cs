/*
 * Loads a model as a body below Root and plays two effects on it, a flash of colour and a sideways
 * shake. Callers only start or stop an effect; Update, which must run each frame, moves it
 * forward. Root carries the position in the world, so the shake can shift the body without
 * disturbing it.
 */
using System.Numerics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.lunet.graphics;

/// <summary>A model from a file, which can move, shake and flash.</summary>
public class NormalModel : ModelBase
{
    /// <summary>What lies on the ground below it.</summary>
    public enum MarkerType { NONE, CIRCLE }

    /// <summary>What decides whether it fades with its room.</summary>
    [Pending] public enum SpotMode { NONE, DEFAULT }

    const float FlashTime = 0.2f;
    static readonly Color flashColor = new(0.9f, 0.25f, 0.2f, 0);

    readonly SceneObject body;
    readonly MoveColor flash = new(Color.Clear);
    Color addColor = Color.Clear;
    float shakeWidth, shakeSec, shakeRest;

    /// <summary>
    /// The object is named after the part of the path behind the last slash. Without a slash,
    /// LastIndexOf gives -1 and the whole path is the name.
    /// </summary>
    protected NormalModel(int nativeControlId, string path) : base(nativeControlId, path[(path.LastIndexOf('/') + 1)..])
    {
        body = Models.Create(path, Root);
        Player = body.Add<ClipPlayer>();
    }

    protected ClipPlayer Player { get; }

    /// <summary>
    /// The colour is also kept in a field, because a running flash writes the same shader value and
    /// must add to it.
    /// </summary>
    public void SetAddColor(Color color)
    {
        addColor = color;
        SetLook("_AddColor", color);
    }

    public void SetOverlayMaterialConditionColor(Color color) => SetLook("_Condition", color);
    public void RequestDamageFlashing()
    {
        flash.Set(flashColor);
        flash.Linear(Color.Clear, FlashTime);
    }

    /// <param name="fSec">It weakens until then; with 0 it goes on.</param>
    public void SetEnableShake(float fWidth, float fSec) => (shakeWidth, shakeSec, shakeRest) = (fWidth, fSec, fSec);

    public void ClearShake()
    {
        shakeWidth = 0;
        body.Position = Vector3.Zero;
    }

    [Pending] public void ChangeMarker(int id, float fScaleX, float fScaleY) { }
    [Pending] public void SetMarkerVisible(bool bVisible) { }
    [Pending] public void SetSpotDependent(SpotMode eMode) { }
    [Pending] public void ReturnSpotDependent() { }

    public override void Update()
    {
        if (flash.IsMove)
        {
            flash.Tick();
            SetLook("_AddColor", Color.FromVector(addColor.Vector + flash.Get().Vector));
        }
        if (shakeWidth != 0) Shake();
    }

    void Shake()
    {
        // The rest only counts down if a duration was set; with 0 the shake lasts until
        // ClearShake.
        if (shakeSec > 0 && (shakeRest -= Clock.Delta) <= 0)
        {
            ClearShake();
            return;
        }
        // Weakens in step with the time left: width 10 over 2 seconds gives 2.5 when 0.5 seconds
        // remain.
        float width = shakeSec > 0 ? shakeWidth * shakeRest / shakeSec : shakeWidth;
        // Changes sides on each update, beginning with the positive one, since the body rests at
        // 0.
        body.Position = new(body.Position.X > 0 ? -width : width, 0, 0);
    }
}
