using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>The model of a member of the party, another person or a monster.</summary>
public sealed partial class CharacterModel : NormalModel
{
    /// <summary>Where the model is shown: in a dungeon, on the home screen, or in a render texture. The last two values mean the same.</summary>
    public enum BuildMode { DUNGEON, GROUND, RENDER_TEXTURE, RENDER_TEXTURE2 }

    /// <summary>The expressions of a face.</summary>
    public enum EyeType { NONE, NORMAL, DAMAGE, CLOSE, HAPPY }

    /// <summary>The prefix of the animations that move the whole body, such as "bd_walk".</summary>
    const string WholeBody = "bd";

    readonly GraphicsSystem.CharacterDatabaseParameter graphicsData;
    readonly BodyPoints body;
    readonly ManpuRotation signs;
    readonly GroundMark turnMarker;
    readonly CutInPlayer cutIns;
    readonly Eyes eyes;
    readonly HeadLean? headLean;
    readonly BuildMode mode;
    /// <summary>The bundles with the figure's animations. They stay loaded until the model is destroyed.</summary>
    readonly List<string> movementBundles = [];
    IPopupValue? countdown;
    Vector3? spotPosition;

    CharacterModel(int nativeControlId, GraphicsSystem.CharacterDatabaseParameter graphicsData, MarkerType markerType, BuildMode mode)
        : base(nativeControlId, $"{graphicsData.stFileName}/{graphicsData.stFileName}", markerType, bOffsetNode: true)
    {
        this.graphicsData = graphicsData;
        this.mode = mode;
        body = new(ModelObject, graphicsData);
        signs = new(this);
        turnMarker = new(this);
        cutIns = new(nativeControlId, IsInDungeon && !graphicsData.bMonster ? graphicsData.stCutPictureName : "");
        eyes = new(part => SetMaterialValue("_MainTex_ST", part));
        gripOffsets = new() { [RightHand] = graphicsData.vNullRightHandOffset, [LeftHand] = graphicsData.vNullLeftHandOffset };
        ModelObject.Scale = new(graphicsData.fBaseScale * (IsPicture ? graphicsData.fRenderTextureScale : 1));
        if (IsPicture) ModelObject.Position = new(0, graphicsData.fFlyHeight, 0);
        bool hasOwnTexture = graphicsData.stTextureName != "";
        if (hasOwnTexture && Bundles.Borrow<Texture>($"{graphicsData.stFileName}/{graphicsData.stTextureName}") is { } skin) SetMaterialValue("_MainTex", skin);
        // Keep the figure's colours when a skill or a story scene darkens the world.
        EffectiveAllMultMaterialColorRate = false;
        SetSpotDependent(ReactionToDark());
        if (IsInDungeon) OnUpdateGlobalShadowColor(lunet.SceneObjectManager.Instance.GlobalShadowColor);

        float shadowSize = MathF.Max(graphicsData.fShadowW, graphicsData.fShadowH);
        BigMonster = shadowSize >= MinBigShadow;
        if (BigMonster) SetSpotDecayCorrectionLength(shadowSize / 2 - 0.5f);
        if (BigMonster && graphicsData.bMonster && IsInDungeon) bigFigures.Add(this);
        AddColliders();
        if (!IsPicture)
        {
            SetupCircleShadow(bItem: false);
            SetCircleShadow(GameData.Current?.IsCircleShadowQuality() == true);
        }
        if (!IsPicture && !graphicsData.bMonster) headLean = HeadLean.Of(ModelObject);
        StartMovements(isMovedByCore: nativeControlId != NATIVE_CONTROL_ID_NONE);
    }

    SpotDependentType ReactionToDark()
    {
        if (!IsInDungeon) return SpotDependentType.NONE;
        return graphicsData.bMonster ? SpotDependentType.COLOR_AND_VISIBLE_OFF : SpotDependentType.COLOR;
    }

    void AddColliders()
    {
        if (IsInDungeon && graphicsData.bMonster) SetupBigMonsterBoxCllider(BigMonster ? MaxReachOfBig : MaxReach);
        // Keep the collider of party members narrow, so that a tap close to them counts for the floor.
        else if (IsInDungeon) SetupCapsuleCllider("Pelvis", new(0, 0.25f, 0), 1.2f, 0.3f);
        else if (mode == BuildMode.GROUND && !graphicsData.bMonster) SetupCapsuleCllider("Pelvis", new(0, 0.3f, 0), 1.3f, 0.35f);
    }

    void StartMovements(bool isMovedByCore)
    {
        AddMovements(GraphicsSystem.DatabaseGetFileType.CHARACTER_MOTION_BASE_FILE);
        if (IsInDungeon) AddMovements(GraphicsSystem.DatabaseGetFileType.CHARACTER_SKILL_MOTION_BASE_FILE);
        // Advance the animations by the same time in each frame, because the game core counts frames until they end.
        AnimationController.FixedTimeMode = isMovedByCore;
        AnimationController.MotionScale = graphicsData.fMotionScale;
        AnimationController.WalkScale = graphicsData.fWalkScale;
        // With WaitWalkShake, the figure sometimes leans to one side while it waits or walks.
        AnimationController.WaitWalkShake = !graphicsData.bMonster && IsInDungeon;
        AnimationController.PlayBefore = PrepareMovement;
        SetCurrentAnimation(WholeBody, "wait00", bLoop: true, fBlendSec: 0);
        PlayAnimation(WholeBody);
    }

    /// <summary>The kind of creature that the model shows; 0 if it shows no creature.</summary>
    public dg.creature.Index CreatureIndex { get; private init; }

    public bool IsLookOf(string symbol) => graphicsData.gfxSymbol == Crc32.Of(symbol);

    bool IsInDungeon => mode == BuildMode.DUNGEON;
    bool IsPicture => mode is BuildMode.RENDER_TEXTURE or BuildMode.RENDER_TEXTURE2;

    public static CharacterModel CreateFromNative(int nativeControlId, int creatureIndex, uint gfxSymbol, MarkerType eMarkerType, BuildMode buildMode) =>
        new(nativeControlId, GraphicsSystem.Instance.GetCharacterDataFromNativeDatabase(gfxSymbol), eMarkerType, buildMode)
        {
            CreatureIndex = (dg.creature.Index)creatureIndex,
        };

    public static CharacterModel CreateFromCreatureIndexForGround(dg.creature.Index creatureIndex) => Create(creatureIndex, BuildMode.GROUND);
    public static CharacterModel CreateFromCreatureIndexForRenderTexture(dg.creature.Index creatureIndex) => Create(creatureIndex, BuildMode.RENDER_TEXTURE);

    static CharacterModel Create(dg.creature.Index creature, BuildMode mode) =>
        CreateFromNative(NATIVE_CONTROL_ID_NONE, (int)creature, LookOf(creature), MarkerType.NONE, mode);

    void AddMovements(GraphicsSystem.DatabaseGetFileType kind)
    {
        string bundle = GraphicsSystem.Instance.GetFileNameFromNativeDatabase(graphicsData.gfxSymbol, kind);
        if (bundle == "") return;
        movementBundles.Add(bundle);
        AnimationController.Add(Bundles.Load(bundle));
    }

    /// <summary>Called before an animation starts. It can change the expression of the face, and hide the held items.</summary>
    void PrepareMovement(string parts, string key)
    {
        if (parts != WholeBody) return;
        var movement = GraphicsSystem.Instance.GetCharacterMotionDatabaseParameter(key);
        hidesHeldItems = movement is { bEquipVisibleOff: true };
        // The faces of monsters never change.
        if (graphicsData.bMonster) return;
        var expression = (EyeType)(movement?.eEyeType ?? 0);
        eyes.Change(expression == EyeType.NONE ? EyeType.NORMAL : expression);
    }

    public bool IsMonster => graphicsData.bMonster;

    public void AddManpu(uint gfxSymbol) => signs.Add(gfxSymbol);
    public void RemoveManpu(uint gfxSymbol) => signs.Remove(gfxSymbol);
    public void SetManpuVisible(bool bVisible) => signs.SetVisible(bVisible);

    public void SetNullPointOffstHead(float x, float y, float z) => body.Head = new(x, y, z);
    public void SetNullPointOffstMouth(float x, float y, float z) => body.Mouth = new(x, y, z);
    public void SetNullPointOffstRightHand(float x, float y, float z) => gripOffsets[RightHand] = new(x, y, z);
    public void SetNullPointOffstLeftHand(float x, float y, float z) => gripOffsets[LeftHand] = new(x, y, z);

    /// <summary>Returns a bone, so that objects can be attached to it; null if the body lacks it.</summary>
    public SceneObject? GetBoneTransform(string name) => body.FindBone(name);

    /// <summary>Returns the world position of a point of the body, or of a held weapon.</summary>
    public Vector3 GetBonePosition(string name)
    {
        string handOfWeapon = name switch { "PT_Weapon" => RightHand, "PT_WeaponEx" => LeftHand, _ => "" };
        if (!heldItems.TryGetValue(handOfWeapon, out var weapon)) return body.Find(name);
        return Vector3.Transform(weapon.Look.vEffectOffset, weapon.Model.ToWorld);
    }

    /// <summary>Turns the special animations for the undead on or off.</summary>
    public void SetZombi(bool bEnable)
    {
        if (bEnable == IsZombi) return;
        IsZombi = bEnable;
        SwitchToMatchingAnimations();
    }
    public bool IsZombi { get; private set; }

    /// <summary>Makes the model as bright or dark as if it stood at this position.</summary>
    public void SetSpotJudgePosition(Vector3 vPosition) => spotPosition = vPosition;
    protected internal override Vector3 GetSpotCalcPosition() => spotPosition ?? base.GetSpotCalcPosition();

    /// <param name="state">
    /// The figure's next turn: 0 for a usual turn, 1 for a prepared attack, 2 if the figure acts twice, 0x11 if the player must choose its action now.
    /// </param>
    public void SetTurnMarkerFromNativeState(int state, bool bParty)
    {
        int preparedTurns = state & 0xF;
        bool isNow = (state & 0x10) != 0;
        string turn = preparedTurns switch { 0 => "", _ when isNow => "Action", 1 => "Prep", _ => "Double" };
        string side = bParty ? "Party" : "";
        turnMarker.Change(turn == "" ? "" : $"{side}Turn{turn}", new(graphicsData.fShadowW, 1, graphicsData.fShadowH));
    }

    /// <param name="bStillStatus">Whether the countdown is paused.</param>
    public void SetCountDownValue(int value, Color color, bool bStillStatus)
    {
        bool isPaused = bStillStatus;
        var type = isPaused ? popup.ValueType.COUNT_DOWN_STOP : popup.ValueType.COUNT_DOWN;
        // If the countdown is already shown, only change its digits ("keta").
        if (countdown?.ValueType == type) countdown.ReSetKetaValue(value, color);
        else
        {
            DestroyCountDownValue();
            countdown = PopupValueController.Instance.CreatePopup(value, type, this, color, bAttach: true, fDelay: 0, fContinueOffsetY: 0);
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
        bool isAnimationPaused = IsPause(WholeBody);
        if (!graphicsData.bMonster) eyes.Update(mayBlink: !isAnimationPaused);
        if (MainCamera.Current is { } camera) headLean?.Follow(camera.GetMainCameraTransform());
        UpdateHeldItems();
        turnMarker.Update(ShowsMarker && IsVisibled && !IsInCutscene);
        signs.Update();
        cutIns.Update();
    }

    protected override void OnTerminate()
    {
        bigFigures.Remove(this);
        signs.Clear();
        cutIns.End();
        turnMarker.Destroy();
        DestroyCountDownValue();
        movementBundles.ForEach(Bundles.Release);
        base.OnTerminate();
    }

    public void PlayCutin(string upperText, string underText, bool autoDelete) =>
        cutIns.Play(upperText, underText, autoDelete);

    public void RemoveCutin() => cutIns.Remove();

    /// <summary>Writes the id of the model, and the position of each point of its body.</summary>
    public void ToNativeCalcBonePosition(DataExchangeByteMemoryStream stream)
    {
        stream.WriteS32(NativeControlId);
        stream.WriteS32(BodyPoints.Names.Length);
        foreach (string name in BodyPoints.Names)
        {
            stream.WriteU32(Crc32.Of(name));
            // The x axis of the game core points in the opposite direction.
            stream.WriteVector3FixedF32(GetBonePosition(name) * new Vector3(-1, 1, 1));
        }
    }
}
