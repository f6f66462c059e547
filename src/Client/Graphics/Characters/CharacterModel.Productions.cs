using System.Numerics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Graphics;

// What cut-scenes do with a figure.
public sealed partial class CharacterModel
{
    /// <summary>How many metres a cut-scene moves a figure back when it also lowers the figure by half its height.</summary>
    const float StepBack = 1.5f;

    /// <summary>The width, in metres on each axis, of the area from which random points on a figure are chosen.</summary>
    const float RandomRange = 0.9f;

    Vector3 cutsceneOffset;
    bool hidesItemsInCutscene;

    /// <summary>Returns the positions of all figures by their graphics symbols, in pixels from the lower left corner.</summary>
    public static Dictionary<uint, List<Vector2>> GetScreenPositionList() => SceneObjectManager.Instance.GetCharacterModelList()
        .GroupBy(model => model.graphicsData.gfxSymbol, model => MainCamera.Instance.GetMainCameraWorldToScreen(model.TransformObject.WorldPosition))
        .ToDictionary(sameLook => sameLook.Key, sameLook => sameLook.Select(pixel => new Vector2(pixel.X, pixel.Y)).ToList());

    /// <summary>Called when a cut-scene begins or ends. During a cut-scene, ghosts are opaque, and no countdown is shown.</summary>
    public override void SetCutProduction(bool bCutEnable)
    {
        base.SetCutProduction(bCutEnable);
        countdown?.SetVisible(!bCutEnable);
        SetForceGhostBlendOff(bCutEnable);
        if (!bCutEnable) SetCutProductionOffset(false);
    }

    /// <summary>Chooses whether a cut-scene sets the position of the middle of the figure's body, instead of its feet.</summary>
    public void SetCutProductionOffset(bool bSet)
    {
        cutsceneOffset = bSet ? (GetBonePosition("PG_root") - GetBonePosition("Head")) / 2 - new Vector3(0, 0, StepBack) : default;
        UpdateOffsetPosition();
    }

    /// <summary>Returns the position of the head, for the camera of a cut-scene to look at.</summary>
    /// <param name="bAndRandom">Whether to return a random point close to it instead.</param>
    public Vector3 GetWorldHeadPositionForCutscene(bool bAndRandom) => GetBonePosition("Head") + RandomOffset(bAndRandom);
    public Vector3 GetWorldRootPositionForCutscene(bool bAndRandom) => GetBonePosition("PG_root") + Vector3.UnitY + RandomOffset(bAndRandom);

    static Vector3 RandomOffset(bool isWanted)
    {
        return isWanted ? new(Distance(), Distance(), Distance()) : default;

        static float Distance() => (Fate.Dice().NextSingle() - 0.5f) * RandomRange;
    }

    /// <summary>Hides the items in the hands while a cut-scene plays, or shows them again.</summary>
    public void SetEquipCutVisibleOff(bool bOff) => hidesItemsInCutscene = bOff;

    protected override void UpdateOffsetPosition()
    {
        base.UpdateOffsetPosition();
        if (cutsceneOffset != default) OffsetTransformObject!.Position = cutsceneOffset;
    }
}
