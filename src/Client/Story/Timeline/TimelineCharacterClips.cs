using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>Adds a gradually changing colour to the actor's colours. Its alpha value is the brightness.</summary>
[Word("AddColor")]
public sealed class TimelineCharacterAddColorChangePlayableAsset : TimelineColorPlayableAsset<TimelineCharacterAddColorChangePlayableBehaviour>;

/// <summary>Multiplies the actor's colours by a colour that changes gradually during the clip.</summary>
[Word("MulColor")]
public sealed class TimelineCharacterMulColorChangePlayableAsset : TimelineColorPlayableAsset<TimelineCharacterMulColorChangePlayableBehaviour>;

/// <summary>Hides the things that the actor holds.</summary>
[Word("EmptyHands")]
public sealed class TimelineCharacterEquipVisibleOffPlayableAsset : TimelineQelBasePlayableAsset<TimelineCharacterEquipVisibleOffPlayableBehaviour>;

/// <summary>Moves the actor so that the middle of the body is where the feet usually are.</summary>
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
    /// <summary>The colour at the end of the clip. The actor keeps it for the rest of the cut-scene.</summary>
    Color EndColor { get; }
}

/// <summary>The base class for clips that change the look of actors, such as their colour.</summary>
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
        if (Clip.Length <= 0) return;
        float share = Math.Clamp(time / Clip.Length, 0, 1);
        ForAll(model => apply(model, Color.Lerp(Asset.StartColor, Asset.EndColor, share)));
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

/// <summary>Calls <c>set</c> for each actor: with true when the clip begins, and with false when it ends.</summary>
public abstract class TimelineSwitchPlayableBehaviour(Action<CharacterModel, bool> set) : TimelineCharacterPlayableBehaviour
{
    protected override void OnPlay() => ForAll(model => set(model, true));
    protected override void OnPause() => ForAll(model => set(model, false));
}

public sealed class TimelineCharacterEquipVisibleOffPlayableBehaviour() : TimelineSwitchPlayableBehaviour((model, isOn) => model.SetEquipCutVisibleOff(isOn));
public sealed class TimelineCharacterHalfOffsetPlayableBehaviour() : TimelineSwitchPlayableBehaviour((model, isOn) => model.SetCutProductionOffset(isOn));
