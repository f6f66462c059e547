using System.Numerics;
using System.Text;
using Quorlane.Client.Native;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

public sealed partial class GraphicsSystem
{
    /// <summary>The picture of a sign over a figure, and where it floats.</summary>
    public sealed record ManpuDatabaseParameter(string stFileName, Vector3 vOffset, PlacementType ePlacementType, bool bBillboard);

    public ManpuDatabaseParameter GetManpuDataFromNativeDatabase(uint symbol)
    {
        var stream = Ask(Bind.ManpuGraphicsDatabase_GetParameter, symbol);
        return new(stream.ReadString(Encoding.ASCII), ReadVector(stream), (PlacementType)stream.ReadS32(), stream.ReadBool());
    }
}

/// <summary>A sign over a figure that shows its mood.</summary>
public sealed class ManpuModel : ModelBase
{
    readonly CharacterModel character;
    readonly Vector3 worldOffset;
    readonly string place;
    /// <summary>The bundle with the animations of all signs.</summary>
    const string Movements = "body_mark";
    const float PopTime = 0.25f;

    public ManpuModel(uint gfxSymbol, CharacterModel character) : base(NATIVE_CONTROL_ID_NONE, "manpu", bOffsetNode: false, parent => Models.Create("effect/Mark", parent))
    {
        this.character = character;
        EffectiveAllMultMaterialColorRate = character.EffectiveAllMultMaterialColorRate;
        var look = GraphicsSystem.Instance.GetManpuDataFromNativeDatabase(gfxSymbol);
        worldOffset = look.vOffset;
        place = BMEffect.PartOf(look.ePlacementType)?.Point ?? "Head";
        foreach (var emitter in ModelObject.GetBelow<ParticleEmitter>()) emitter.Sprite = Bundles.Find<Sprite>($"manpu/{look.stFileName}");
        AnimationController.Add(Bundles.Load(Movements));
        string movement = "manpu_" + look.stFileName;
        if (!AnimationController.IsExist("al", movement)) return;
        SetCurrentAnimation("al", movement, bLoop: true, 0);
        PlayAnimation("al");
    }

    public void Appear() => ModelObject.ScaleTo(1, PopTime, Ease.OutBack).From(0.5f);

    /// <summary>The scale of all signs: 0.5 for the close camera, growing to 1 for the normal one.</summary>
    static float Size => MainCamera.Current is not { NativeCameraUpdateEnable: true } camera ? 1
        : camera.NearCameraEnable ? 0.5f : 0.5f + 0.5f * Math.Clamp(camera.CircuitRate * 2, 0, 1);

    public override void LastUpdate()
    {
        TransformObject.Active = character.IsVisibled;
        TransformObject.Scale = new(Size);
        TransformObject.WorldPosition = character.GetBonePosition(place) + worldOffset * Size;
    }

    protected override void OnTerminate()
    {
        Bundles.Release(Movements);
        base.OnTerminate();
    }
}

/// <summary>Shows all signs of a figure, one after the other.</summary>
sealed class ManpuRotation(CharacterModel character)
{
    const float MANPU_SHOW_TIME = 2;

    readonly Dictionary<uint, ManpuModel> all = [];
    ManpuModel? current;
    bool isVisible = true;
    float rest;

    public void Add(uint gfxSymbol)
    {
        if (!all.ContainsKey(gfxSymbol)) Show(all[gfxSymbol] = new(gfxSymbol, character));
    }

    public void Remove(uint gfxSymbol)
    {
        if (!all.Remove(gfxSymbol, out var gone)) return;
        if (gone == current) ShowNext();
        lunet.Frame.Destroy(gone);
    }

    public void Clear()
    {
        foreach (uint symbol in all.Keys.ToArray()) Remove(symbol);
    }

    public void SetVisible(bool bVisible)
    {
        isVisible = bVisible;
        current?.SetVisible(bVisible, false);
    }

    public void SetAllMultMaterialColorRate(bool bEnable)
    {
        foreach (var mark in all.Values) mark.SetAllMultMaterialColorRate(bEnable);
    }

    public void Update()
    {
        if (current != null && (rest -= Clock.Delta) < 0) ShowNext();
    }

    void ShowNext()
    {
        var marks = all.Values.ToList();
        Show(marks.Count == 0 ? null : marks[(marks.IndexOf(current!) + 1) % marks.Count]);
    }

    void Show(ManpuModel? next)
    {
        rest = MANPU_SHOW_TIME;
        if (next == current) return;
        current?.SetVisible(false, false);
        current = next;
        current?.SetVisible(isVisible, false);
        current?.Appear();
    }
}
