using System.Numerics;
using Quorlane.Client.Assets;

namespace Quorlane.Client.Graphics;

/// <summary>Shows an animated 3D creature, with the items that it holds, as part of a 2D screen.</summary>
public sealed class TempRenderImage : Component
{
    /// <summary>How many degrees the figure turns for each unit that a finger moves.</summary>
    const float DegreesPerUnit = 0.6f;

    CharacterModel? figure;
    string animation = "wait00";

    /// <summary>Counts the requested figures. After loading, a figure is only shown if no other was requested since.</summary>
    int requestCount;
    Promise? loading;

    /// <summary>Whether the requested figure is still being loaded.</summary>
    public bool IsLoading => loading is { IsSettled: false };

    /// <summary>The kind of creature to show; 0 for none.</summary>
    [NotAuthored]
    public dg.creature.Index CreatureIndex
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Reload();
        }
    }

    /// <summary>The player's character to show, with weapon and shield; null for none.</summary>
    [NotAuthored]
    public PartyStatus? MyPartyStatus
    {
        get;
        set
        {
            field = value;
            CreatureIndex = value?.GetCreatureIndex() ?? 0;
            Reload();
        }
    }

    public void SetAnimation(string anim)
    {
        animation = anim;
        if (figure == null) return;
        figure.SetCurrentAnimation("bd", anim, bLoop: true, 0);
        figure.PlayAnimation("bd");
    }

    /// <summary>Turns the figure as if a finger had dragged it this far to the right.</summary>
    public void Turn(float distance)
    {
        if (figure != null) figure.TransformObject.Angles += new Vector3(0, distance * DegreesPerUnit, 0);
    }

    protected override void OnEnable()
    {
        // Add the image before the figure is loaded. It stays transparent until then.
        Object.GetOrAdd<FigurePicture>();
        Reload();
    }

    protected override void OnDisable() => Clear();

    void Reload()
    {
        // Remove the old figure. This also increases requestCount, so each request has its own number.
        Clear();
        if (CreatureIndex == 0 || !Object.ActiveInTree) return;
        int thisRequest = requestCount;
        string file = CharacterModel.FileOf(CharacterModel.LookOf(CreatureIndex));
        loading = ResourceCache.LoadAndRefCountEx<SceneObject>($"{file}/{file}", Object);
        loading.Done(() =>
        {
            // Do not show this figure if another one was requested while it was loading.
            if (thisRequest == requestCount) Show();
        });
    }

    void Show()
    {
        figure = CharacterModel.CreateFromCreatureIndexForRenderTexture(CreatureIndex);
        foreach (uint item in new[] { MyPartyStatus?.ItemEquipWeaponSymbol ?? 0, MyPartyStatus?.ItemEquipShieldSymbol ?? 0 })
            if (item != 0) figure.SetEquip(item);
        SetAnimation(animation);
        Object.Get<FigurePicture>()!.Figure = figure.TransformObject;
    }

    void Clear()
    {
        requestCount++;
        lunet.Frame.Destroy(figure);
        figure = null;
    }
}
