using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>Light that is added to the actor's colours, from one colour to another. How solid a colour is says how bright it shines.</summary>
[Word("AddColor")]
public sealed class TimelineCharacterAddColorChangePlayableAsset : TimelineColorPlayableAsset<TimelineCharacterAddColorChangePlayableBehaviour>;

/// <summary>What the actor's colours are multiplied by, from one colour to another.</summary>
[Word("MulColor")]
public sealed class TimelineCharacterMulColorChangePlayableAsset : TimelineColorPlayableAsset<TimelineCharacterMulColorChangePlayableBehaviour>;

/// <summary>The actor's hands are empty.</summary>
[Word("EmptyHands")]
public sealed class TimelineCharacterEquipVisibleOffPlayableAsset : TimelineQelBasePlayableAsset<TimelineCharacterEquipVisibleOffPlayableBehaviour>;

/// <summary>The middle of the actor's body is where else its feet are.</summary>
[Word("HalfOffset")]
public sealed class TimelineCharacterHalfOffsetPlayableAsset : TimelineQelBasePlayableAsset<TimelineCharacterHalfOffsetPlayableBehaviour>;

public abstract class TimelineColorPlayableAsset<T> : TimelineQelBasePlayableAsset<T>, IChangesColor where T : TimelineQelBasePlayableBehaviour, new()
{
    public Color StartColor { get; set; } = Color.White;
    public Color EndColor { get; set; } = Color.White;
}

interface IChangesColor
{
    Color StartColor { get; }
    /// <summary>Stays until the cut-scene has ended.</summary>
    Color EndColor { get; }
}

/// <summary>Whoever acts when the cut-scene begins is who counts until its end.</summary>
public abstract class TimelineCharacterPlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    CharacterModel[] models = [];

    protected override void OnGraphStart() => models = [.. Actors.Select(actor => actor.Model)];
    protected override void OnGraphStop() => models = [];

    protected void ForAll(Action<CharacterModel> change)
    {
        foreach (var model in models.Where(model => model.IsEnable)) change(model);
    }
}

public abstract class TimelineColorPlayableBehaviour(Action<CharacterModel, Color> apply) : TimelineCharacterPlayableBehaviour
{
    IChangesColor Asset => (IChangesColor)Clip.Asset;

    protected override void Prepare(float time)
    {
        if (Clip.Length > 0) ForAll(model => apply(model, Color.Lerp(Asset.StartColor, Asset.EndColor, Math.Clamp(time / Clip.Length, 0, 1))));
    }

    protected override void OnGraphStop()
    {
        ForAll(model => apply(model, Asset.EndColor));
        base.OnGraphStop();
    }
}

public sealed class TimelineCharacterAddColorChangePlayableBehaviour() : TimelineColorPlayableBehaviour((model, color) =>
    model.SetAddColor(new(color.R * color.A, color.G * color.A, color.B * color.A)));
public sealed class TimelineCharacterMulColorChangePlayableBehaviour() : TimelineColorPlayableBehaviour((model, color) => model.SetMaterialColorRate(color));

/// <summary>Something that is so as long as the clip lasts.</summary>
public abstract class TimelineSwitchPlayableBehaviour(Action<CharacterModel, bool> set) : TimelineCharacterPlayableBehaviour
{
    protected override void OnPlay() => ForAll(model => set(model, true));
    protected override void OnPause() => ForAll(model => set(model, false));
}

public sealed class TimelineCharacterEquipVisibleOffPlayableBehaviour() : TimelineSwitchPlayableBehaviour((model, isOn) => model.SetEquipCutVisibleOff(isOn));
public sealed class TimelineCharacterHalfOffsetPlayableBehaviour() : TimelineSwitchPlayableBehaviour((model, isOn) => model.SetCutProductionOffset(isOn));
