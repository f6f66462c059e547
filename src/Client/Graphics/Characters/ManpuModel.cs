using System.Numerics;
using System.Text;
using Quorlane.Client.Native;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The graphics data of a mood sign: its image, and its position relative to the figure.</summary>
    public sealed record ManpuDatabaseParameter(string stFileName, Vector3 vOffset, PlacementType ePlacementType, bool bBillboard);

    public ManpuDatabaseParameter GetManpuDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.ManpuGraphicsDatabase_GetParameter, symbol);
        return new(stream.ReadString(Encoding.ASCII), ReadVector(stream), (PlacementType)stream.ReadS32(), stream.ReadBool());
    }
}

/// <summary>A mood sign: a symbol over the head of a figure that shows its mood.</summary>
public sealed class ManpuModel : ModelBase
{
    readonly CharacterModel character;
    readonly Vector3 worldOffset;
    readonly string bodyPoint;
    /// <summary>The name of the bundle with the animations of all mood signs.</summary>
    const string AnimationBundle = "body_mark";

    /// <summary>Animations are played for a part of a model. For a mood sign, this part is the whole sign.</summary>
    const string WholeSign = "al";

    const float PopTime = 0.25f;

    public ManpuModel(uint gfxSymbol, CharacterModel character)
        : base(NATIVE_CONTROL_ID_NONE, name: "manpu", bOffsetNode: false, create: parent => Models.Create("effect/Mark", parent))
    {
        this.character = character;
        // A mood sign becomes darker together with its figure when a scene darkens the world.
        EffectiveAllMultMaterialColorRate = character.EffectiveAllMultMaterialColorRate;
        var sign = GraphicsSystem.Instance.GetManpuDataFromNativeDatabase(gfxSymbol);
        worldOffset = sign.vOffset;
        var partOfBody = BMEffect.PartOf(sign.ePlacementType);
        bodyPoint = partOfBody?.Point ?? "Head";
        foreach (var emitter in ModelObject.GetBelow<ParticleEmitter>()) emitter.Sprite = Bundles.Find<Sprite>($"manpu/{sign.stFileName}");
        StartAnimation("manpu_" + sign.stFileName);
    }

    void StartAnimation(string name)
    {
        AnimationController.Add(Bundles.Load(AnimationBundle));
        if (!AnimationController.IsExist(WholeSign, name)) return;
        SetCurrentAnimation(WholeSign, name, bLoop: true, fBlendSec: 0);
        PlayAnimation(WholeSign);
    }

    public void Appear() => ModelObject.ScaleTo(1, PopTime, Ease.OutBack).From(0.5f);

    /// <summary>The scale of all mood signs: 0.5 with the near camera, and 1 with the normal camera.</summary>
    static float Size
    {
        get
        {
            if (MainCamera.Current is not { NativeCameraUpdateEnable: true } camera) return 1;
            return camera.NearCameraEnable ? 0.5f : 0.5f + 0.5f * Math.Clamp(camera.CircuitRate * 2, 0, 1);
        }
    }

    public override void LastUpdate()
    {
        TransformObject.Active = character.IsVisibled;
        TransformObject.Scale = new(Size);
        TransformObject.WorldPosition = character.GetBonePosition(bodyPoint) + worldOffset * Size;
    }

    protected override void OnTerminate()
    {
        Bundles.Release(AnimationBundle);
        base.OnTerminate();
    }
}

/// <summary>Shows all mood signs of a figure in turn, each for a short time.</summary>
sealed class ManpuRotation(CharacterModel character)
{
    const float MANPU_SHOW_TIME = 2;

    readonly Dictionary<uint, ManpuModel> signs = [];
    ManpuModel? current;
    bool isVisible = true;
    float secondsLeft;

    public void Add(uint gfxSymbol)
    {
        if (signs.ContainsKey(gfxSymbol)) return;
        signs[gfxSymbol] = new(gfxSymbol, character);
        Show(signs[gfxSymbol]);
    }

    public void Remove(uint gfxSymbol)
    {
        if (!signs.Remove(gfxSymbol, out var removed)) return;
        if (removed == current) ShowNext();
        lunet.Frame.Destroy(removed);
    }

    public void Clear()
    {
        foreach (uint symbol in signs.Keys.ToArray()) Remove(symbol);
    }

    public void SetVisible(bool bVisible)
    {
        isVisible = bVisible;
        current?.SetVisible(bVisible, false);
    }

    public void SetAllMultMaterialColorRate(bool bEnable)
    {
        foreach (var sign in signs.Values) sign.SetAllMultMaterialColorRate(bEnable);
    }

    public void Update()
    {
        if (current == null) return;
        secondsLeft -= Clock.Delta;
        if (secondsLeft < 0) ShowNext();
    }

    void ShowNext()
    {
        var inOrder = signs.Values.ToList();
        Show(inOrder.Count == 0 ? null : inOrder[(inOrder.IndexOf(current!) + 1) % inOrder.Count]);
    }

    void Show(ManpuModel? next)
    {
        secondsLeft = MANPU_SHOW_TIME;
        if (next == current) return;
        current?.SetVisible(false);
        current = next;
        current?.SetVisible(isVisible);
        current?.Appear();
    }
}
