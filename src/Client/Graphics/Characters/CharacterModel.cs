using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Somebody: a member of the party, another person or a monster.</summary>
public sealed partial class CharacterModel : NormalModel
{
    /// <summary>What it is shown for.</summary>
    [Pending] public enum BuildMode { DUNGEON }

    /// <summary>The shadow of somebody who reaches out of the dark.</summary>
    const float BigSize = 3;

    readonly GraphicsSystem.CharacterDatabaseParameter look;
    readonly BodyPoints body;
    readonly ManpuRotation marks;
    readonly GroundMark turnMarker;
    readonly CutInPlayer cutIns;
    /// <summary>The bundle with its movements, which it holds as long as it lives.</summary>
    readonly string movements;
    IPopupValue? countdown;
    Vector3? spotPosition;

    CharacterModel(int nativeControlId, GraphicsSystem.CharacterDatabaseParameter look, MarkerType markerType)
        : base(nativeControlId, $"{look.stFileName}/{look.stFileName}", markerType, bOffsetNode: true)
    {
        (this.look, body, marks, turnMarker, cutIns) = (look, new(ModelObject, look), new(this), new(this), new(nativeControlId));
        grips = new() { [RightHand] = look.vNullRightHandOffset, [LeftHand] = look.vNullLeftHandOffset };
        SetSpotDependent(look.bMonster ? SpotDependentType.COLOR_AND_VISIBLE_OFF : SpotDependentType.COLOR);
        float size = MathF.Max(look.fShadowW, look.fShadowH);
        if (size >= BigSize) SetSpotDecayCorrectionLength(size / 2 - 0.5f);
        movements = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(look.gfxSymbol, GraphicsSystem.DatabaseGetFileType.CHARACTER_MOTION_BASE_FILE);
        if (movements != "") AnimationController.Add(Bundles.Load(movements));
        SetCurrentAnimation("bd", "wait00", bLoop: true, 0);
        PlayAnimation("bd");
    }

    public static CharacterModel CreateFromNative(int nativeControlId, int creatureIndex, uint gfxSymbol, MarkerType eMarkerType, BuildMode buildMode) =>
        new(nativeControlId, GraphicsSystem.Instance.GetCharacterDataFromNativeDatabase(gfxSymbol), eMarkerType);

    public void AddManpu(uint gfxSymbol) => marks.Add(gfxSymbol);
    public void RemoveManpu(uint gfxSymbol) => marks.Remove(gfxSymbol);
    public void SetManpuVisible(bool bVisible) => marks.SetVisible(bVisible);

    public void SetNullPointOffstHead(float x, float y, float z) => body.Head = new(x, y, z);
    public void SetNullPointOffstMouth(float x, float y, float z) => body.Mouth = new(x, y, z);
    public void SetNullPointOffstRightHand(float x, float y, float z) => grips[RightHand] = new(x, y, z);
    public void SetNullPointOffstLeftHand(float x, float y, float z) => grips[LeftHand] = new(x, y, z);

    /// <summary>What hangs from a bone follows it. None where the body lacks it.</summary>
    public SceneObject? GetBoneTransform(string name) => body.FindBone(name);

    /// <summary>Weapons reach as far as their effects begin.</summary>
    public Vector3 GetBonePosition(string name) =>
        held.TryGetValue(name switch { "PT_Weapon" => RightHand, "PT_WeaponEx" => LeftHand, _ => "" }, out var thing)
            ? Vector3.Transform(thing.Look.vEffectOffset, thing.Model.ToWorld) : body.Find(name);

    [Pending] public void SetZombi(bool bEnable) { }

    /// <summary>Light falls on it as it does there, wherever it is shown.</summary>
    public void SetSpotJudgePosition(Vector3 vPosition) => spotPosition = vPosition;
    protected internal override Vector3 GetSpotCalcPosition() => spotPosition ?? base.GetSpotCalcPosition();

    /// <param name="state">How many turns are prepared in the lower four bits, and whether it is its turn in the next one.</param>
    public void SetTurnMarkerFromNativeState(int state, bool bParty)
    {
        string turn = (state & 0xF) == 0 ? "" : (state & 0x10) != 0 ? "Action" : (state & 0xF) == 1 ? "Prep" : "Double";
        turnMarker.Change(turn == "" ? "" : $"{(bParty ? "Party" : "")}Turn{turn}", new(look.fShadowW, 1, look.fShadowH));
    }

    /// <param name="bStillStatus">It does not go on at the moment.</param>
    public void SetCountDownValue(int value, Color color, bool bStillStatus)
    {
        var type = bStillStatus ? popup.ValueType.COUNT_DOWN_STOP : popup.ValueType.COUNT_DOWN;
        if (countdown?.ValueType == type) countdown.ReSetKetaValue(value, color);
        else
        {
            DestroyCountDownValue();
            countdown = PopupValueController.Instance.CreatePopup(value, type, this, color, true, 0, 0);
        }
    }

    public void DestroyCountDownValue()
    {
        countdown?.RequestManualDestroy();
        countdown = null;
    }

    public override void Update()
    {
        base.Update();
        ShowHeld();
        turnMarker.Update(ShowsMarker && IsVisibled);
        marks.Update();
        cutIns.Update();
    }

    protected override void OnTerminate()
    {
        marks.Clear();
        cutIns.Remove();
        turnMarker.Destroy();
        DestroyCountDownValue();
        if (movements != "") Bundles.Release(movements);
        base.OnTerminate();
    }

    public void PlayCutin(string upperText, string underText, bool autoDelete) =>
        cutIns.Play(look.stCutPictureName, upperText, underText, autoDelete);

    public void RemoveCutin() => cutIns.Remove();

    /// <summary>Its number, then where each of its places is. For the game core x grows to the other side.</summary>
    public void ToNativeCalcBonePosition(DataExchangeByteMemoryStream stream)
    {
        stream.WriteS32(NativeControlId);
        stream.WriteS32(BodyPoints.All.Length);
        foreach (string name in BodyPoints.All)
        {
            stream.WriteU32(Crc32.Of(name));
            stream.WriteVector3FixedF32(GetBonePosition(name) * new Vector3(-1, 1, 1));
        }
    }
}
