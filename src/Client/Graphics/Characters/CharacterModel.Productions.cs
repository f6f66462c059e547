using System.Numerics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Graphics;

// What a staged story does with somebody.
public sealed partial class CharacterModel
{
    /// <summary>How far back somebody steps, besides half of what the body reaches.</summary>
    const float StepBack = 1.5f;

    Vector3 m_vCutsceneOffset;
    bool bEquipCutVisibleOff_;

    /// <summary>Where everybody is on the screen, in pixels from its lower left corner, by their looks.</summary>
    public static Dictionary<uint, List<Vector2>> GetScreenPositionList() => SceneObjectManager.Instance.GetCharacterModelList()
        .GroupBy(model => model.look.gfxSymbol, model => MainCamera.Instance.GetMainCameraWorldToScreen(model.TransformObject.WorldPosition))
        .ToDictionary(kind => kind.Key, kind => kind.Select(at => new Vector2(at.X, at.Y)).ToList());

    /// <summary>Nobody is a ghost in a story, and no number stands over anybody.</summary>
    public override void SetCutProduction(bool bCutEnable)
    {
        base.SetCutProduction(bCutEnable);
        countdown?.SetVisible(!bCutEnable);
        SetForceGhostBlendOff(bCutEnable);
        if (!bCutEnable) SetCutProductionOffset(false);
    }

    /// <summary>Puts the middle of the body, and not the feet, where the story wants somebody, and a step farther back.</summary>
    public void SetCutProductionOffset(bool bSet)
    {
        m_vCutsceneOffset = bSet ? (GetBonePosition("PG_root") - GetBonePosition("Head")) / 2 - new Vector3(0, 0, StepBack) : default;
        UpdateOffsetPosition();
    }

    /// <summary>What a story's camera looks at.</summary>
    /// <param name="bAndRandom">Anywhere close to it.</param>
    public Vector3 GetWorldHeadPositionForCutscene(bool bAndRandom) => GetBonePosition("Head") + Stray(bAndRandom);
    public Vector3 GetWorldRootPositionForCutscene(bool bAndRandom) => GetBonePosition("PG_root") + Vector3.UnitY + Stray(bAndRandom);

    static Vector3 Stray(bool strays)
    {
        return strays ? new(Side(), Side(), Side()) : default;

        static float Side() => (Fate.Dice().NextSingle() - 0.5f) * 0.9f;
    }

    /// <summary>A story leaves the hands empty.</summary>
    public void SetEquipCutVisibleOff(bool bVisible) => bEquipCutVisibleOff_ = bVisible;

    protected override void UpdateOffsetPosition()
    {
        base.UpdateOffsetPosition();
        if (m_vCutsceneOffset != default) OffsetTransformObject!.Position = m_vCutsceneOffset;
    }
}
