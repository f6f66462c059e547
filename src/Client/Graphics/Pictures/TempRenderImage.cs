using System.Numerics;
using Quorlane.Client.Assets;

namespace Quorlane.Client.Graphics;

/// <summary>Shows a creature in the picture of a screen, with what it holds, as it moves.</summary>
public sealed class TempRenderImage : Component
{
    /// <summary>Degrees for each unit of a finger's way.</summary>
    const float TurnOfStep = 0.6f;

    CharacterModel? characterModel_;
    string base_animation = "wait00";

    /// <summary>Only the last one that was asked for is shown once it has loaded.</summary>
    int request;
    Promise? loading;

    /// <summary>The figure that was asked for is not there yet.</summary>
    public bool IsLoading => loading is { IsSettled: false };

    /// <summary>None shows nothing.</summary>
    [NotAuthored]
    public dg.creature.Index CreatureIndex
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Renew();
        }
    }

    /// <summary>Shows somebody of the player's own, with weapon and shield.</summary>
    [NotAuthored]
    public PartyStatus? MyPartyStatus
    {
        get;
        set
        {
            field = value;
            CreatureIndex = value?.GetCreatureIndex() ?? 0;
            Renew();
        }
    }

    public void SetAnimation(string anim)
    {
        base_animation = anim;
        if (characterModel_ == null) return;
        characterModel_.SetCurrentAnimation("bd", anim, bLoop: true, 0);
        characterModel_.PlayAnimation("bd");
    }

    /// <summary>Turns the figure as a finger does that goes so far to the right.</summary>
    public void Turn(float way)
    {
        if (characterModel_ != null) characterModel_.TransformObject.Angles += new Vector3(0, way * TurnOfStep, 0);
    }

    protected override void OnEnable()
    {
        // The picture is clear until somebody is in it.
        Object.GetOrAdd<FigurePicture>();
        Renew();
    }

    protected override void OnDisable() => Clear();

    void Renew()
    {
        Clear();
        if (CreatureIndex == 0 || !Object.ActiveInTree) return;
        int asked = request;
        string file = CharacterModel.FileOf(CharacterModel.LookOf(CreatureIndex));
        loading = ResourceCache.LoadAndRefCountEx<SceneObject>($"{file}/{file}", Object);
        loading.Done(() =>
        {
            if (asked == request) Show();
        });
    }

    void Show()
    {
        characterModel_ = CharacterModel.CreateFromCreatureIndexForRenderTexture(CreatureIndex);
        foreach (uint held in new[] { MyPartyStatus?.ItemEquipWeaponSymbol ?? 0, MyPartyStatus?.ItemEquipShieldSymbol ?? 0 })
            if (held != 0) characterModel_.SetEquip(held);
        SetAnimation(base_animation);
        Object.Get<FigurePicture>()!.Figure = characterModel_.TransformObject;
    }

    void Clear()
    {
        request++;
        lunet.Frame.Destroy(characterModel_);
        characterModel_ = null;
    }
}
