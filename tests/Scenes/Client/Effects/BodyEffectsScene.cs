/*
 * Sets up figures in an empty place, starts one named effect on each and looks at them twice.
 * Family does this for one group, clearing the figures of the group before, and Begin makes a
 * single figure with its effect. The figures of the last group stay, and the step with the ghosts
 * uses them.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows many effects, each on a figure of its own and sorted by kind: at its beginning and some time later.</summary>
sealed class BodyEffectsScene : GameScene
{
    const int Columns = 4;

    /// <summary>
    /// The figures of the group on show, in the order of its effects. Family empties it, Begin
    /// fills it.
    /// </summary>
    readonly List<CharacterModel> models = [];

    public BodyEffectsScene()
    {
        Do("read all news", News.Read);
        Do("look at an empty place", () =>
        {
            EmptyPlace.Open();
            MainCamera.Instance.SetMainCameraDungeonNormalModeParameter();
        });
        Family("wounds", "Hit", "Critical", "Magic", "Fire", "Ice", "Thunder", "Blast", "Block", "Dust", "Gone");
        Family("skills and help", "Cast", "Prayer", "Power", "Heal", "Spirit", "Cure", "Revival", "LevelUp");
        Family("statuses", "Up", "Down", "Drowsy", "Dizzy", "Bound", "Poison", "Shield", "Wind");
        Family("what lasts", "Steam", "Fuse", "PoisonAura", "PowerAura", "LightAura");
        Family("items", "Potion", "Scroll", "Wand", "Meal", "Glitter", "Warp");
        Family("traps", "Trap", "Spikes", "Soot", "Mud", "Bell", "Roar", "Quake", "BG_DUST_LP");
        // Picks the second and the seventh figure of the last family, so that one must have at
        // least seven effects.
        Do("two of them are ghosts", () => models.ForEach(model => model.SetGhostBlend(models.IndexOf(model) is 1 or 6)));
        // Looks only once the camera for ghosts is there, as blending has just been asked for.
        Until("they have a camera of their own", () => MainCamera.Instance.ghostBlendCamera!.IsValid);
        Look("ghosts");
    }

    void Family(string name, params string[] effects)
    {
        Do(name, () =>
        {
            // The old figures go before new ones take the same places.
            foreach (var model in models) Client.lunet.Frame.Destroy(model);
            models.Clear();
            // Four in a row: x runs from 2.55 down to -2.55 in steps of 1.7. The row is a whole
            // division, so effects 0 to 3 stand at z -2.2, 4 to 7 at 0 and 8 to 11 at 2.2.
            for (int i = 0; i < effects.Length; i++) Begin(effects[i], (i % Columns - 1.5f) * -1.7f, i / Columns * 2.2f - 2.2f);
        });
        Wait(0.1f);
        Look(name);
        // The second look comes about a third of a second after the start, while effects that loop
        // are still running.
        Wait(0.25f);
        Look(name + " later");
        Wait(1);
    }

    void Begin(string name, float x, float z)
    {
        var model = CharacterModel.CreateFromNative(0, 0, Crc32.Of("akari"), NormalModel.MarkerType.NONE, CharacterModel.BuildMode.DUNGEON);
        model.SetPosition(x, 0, z);
        models.Add(model);
        var effect = BMEffect.Create(name, new(x, 0, z), default);
        // The effect gets its figure before it starts.
        effect.SetMasterAttachOrAppearCharacterModelForDefaultParameter(model);
        effect.StartEffect();
        // An effect that loops is retired after a second. Nobody awaits this, so Begin goes on to
        // the next figure at once.
        if (effect.BaseParameter.bLoop) Later(effect);

        static async Routine Later(BMEffect effect)
        {
            // The full name is needed because Wait alone means the scene's own step here.
            await Engine.Wait.Seconds(1);
            effect.Retire();
        }
    }
}
