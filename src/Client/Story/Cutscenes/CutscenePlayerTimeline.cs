using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Api;
using Quorlane.Client.Sound;
using Quorlane.Client.lunet;
using static Quorlane.Client.Graphics.FadeConst;
using static Quorlane.Client.Story.CutsceneSystem;

namespace Quorlane.Client.Story;

/// <summary>Plays a cut-scene from a timeline. The names of its top-level tracks say what they move.</summary>
sealed class CutscenePlayerTimeline(string controlSymbol, string dataPath, bool isAtPlayer, CutsceneType type)
    : CutscenePlayer(controlSymbol, dataPath, isAtPlayer, type)
{
    const string CameraTrack = "MAIN_CAMERA", Leader = "PLAYER_01";

    /// <summary>The cut-scene waits for its sound for at most this number of seconds. Then it starts without the sound.</summary>
    const float MaxSoundDelay = 1;

    readonly List<LentActor> actors = [];
    readonly CutsceneCamera camera = new();
    TimelinePlayer? director;
    /// <summary>The parent of everything that the cut-scene shows.</summary>
    SceneObject? cutsceneRoot;
    /// <summary>The position in the dungeon where the cut-scene takes place.</summary>
    Vector3 origin;
    string[] sounds = [];

    public override float CurrentTime => director?.Time ?? 0;
    public override float Duration => director?.Timeline?.Length ?? 0;

    public override async Routine SetupCutscenePlayer()
    {
        var timeline = Bundles.Find<Timeline>(Path);
        if (timeline == null || timeline.Length <= 0)
        {
            Log.Error($"There is no cut-scene \"{Path}\".");
            return;
        }
        cutsceneRoot = new(Path);
        director = cutsceneRoot.Add<TimelinePlayer>();
        director.Timeline = timeline;
        var clips = timeline.AllTracks.SelectMany(track => track.Clips).Select(clip => clip.Asset);
        sounds = [.. clips.OfType<TimelineQelSoundPlayableAsset>().Select(clip => clip.PlaySE)];
        // Wait until all models and effects are loaded.
        await SceneObjectManager.Instance.AllWait();
    }

    protected override void SettingBeforePlay()
    {
        if (director?.Timeline is not { } timeline) return;
        // Light all figures fully, and hide the rings and shadows below them.
        SceneObjectManager.Instance.SetAllCutProduction(true);
        RemoveDamageNumbers();
        origin = FindOrigin();
        foreach (var track in timeline.Tracks) Bind(track, PrepareTarget(track));
        // Let the actors keep their colours when a script changes the colours of the dungeon.
        foreach (var actor in actors) ScenarioScriptManager.Current?.AddIgnoreColorList(actor.Model);
        HideOtherCharacters();
    }

    /// <summary>Returns the position of the leader or, without a leader, of the first enemy.</summary>
    static Vector3 FindOrigin()
    {
        var stage = CutsceneSystem.Instance;
        var center = stage.FindProductionCharacterModel(Leader) ?? stage.FindActors("ENEMY_").Select(actor => actor.Model).FirstOrDefault();
        return center?.TransformObject.Position ?? Vector3.Zero;
    }

    /// <summary>Hides all characters who are not actors, because they could stand between the camera and the actors.</summary>
    void HideOtherCharacters()
    {
        var others = SceneObjectManager.Instance.GetCharacterModelList().Except(actors.Select(actor => actor.Model));
        foreach (var other in others) other.SetProductionVisibleOff(true);
    }

    void Bind(TimelineTrack track, SceneObject? target)
    {
        director!.Bind(track, target);
        if (track is not GroupTrack group) return;
        foreach (var child in group.Tracks) Bind(child, target);
    }

    /// <summary>Prepares the object that a top-level track moves, and returns it. The name of the track says which object this is.</summary>
    SceneObject? PrepareTarget(TimelineTrack topTrack)
    {
        if (topTrack.Name == CameraTrack) return camera.Take();
        bool isForActors = topTrack.Name.StartsWith("PLAYER_") || topTrack.Name.StartsWith("ENEMY_");
        return isForActors ? BorrowActors(topTrack.Name) : CreateEffects(topTrack);
    }

    /// <summary>Creates the effects of a track. Returns the last one, because the timeline can only move one.</summary>
    SceneObject? CreateEffects(TimelineTrack topTrack)
    {
        // The timeline can only move one object for this track. If there are several effects, it moves the last one.
        SceneObject? movedObject = null;
        var placeOfCutscene = origin;
        foreach (var track in EffectTracksBelow(topTrack))
        {
            // BindCutscene creates the effect of the track.
            track.BindCutscene(placeOfCutscene);
            var newEffect = track.Effect!;
            newEffect.TransformObject.SetParent(cutsceneRoot);
            // Let the timeline move the inner object of the effect. The outer object stays at the place of the cut-scene.
            movedObject = newEffect.LocalTransformObject;
        }
        return movedObject;
    }

    IEnumerable<TimelineParticleEffectPlayableTrackAsset> EffectTracksBelow(TimelineTrack root) =>
        director!.Timeline!.AllTracks.OfType<TimelineParticleEffectPlayableTrackAsset>().Where(track => track.Root == root);

    /// <summary>Takes the actors of a track into the cut-scene, except those that another track already moves.</summary>
    /// <returns>The parent object of the actor, so that the timeline can move it; null if the track has several actors or none.</returns>
    SceneObject? BorrowActors(string trackName)
    {
        // The name of a track is the name of its actor, such as "ENEMY_01", or the beginning of several names.
        var newActors = CutsceneSystem.Instance.FindActors(trackName).Where(actor => !IsBorrowed(actor.Model));
        LentActor[] borrowedActors = [.. newActors.Select(actor => Borrow(actor.Symbol, actor.Model))];
        actors.AddRange(borrowedActors);
        // If there is exactly one actor, let the timeline move it. Several actors are handled by the clips, which find them by name.
        return borrowedActors is [var onlyActor] ? onlyActor.MovedParent : null;

        bool IsBorrowed(CharacterModel model) => actors.Exists(borrowed => borrowed.Model == model);

        LentActor Borrow(string symbol, CharacterModel model)
        {
            // In a cut-scene "at the player", all actors start where the leader of the party stands.
            var leaderPosition = origin;
            var startPosition = IsAtPlayer ? leaderPosition : model.TransformObject.Position;
            return new(symbol, model, cutsceneRoot!, startPosition);
        }
    }

    protected override void Play()
    {
        if (director == null)
        {
            End();
            return;
        }
        bool hasBegun = false;
        // If the cut-scene has exactly one sound, play the sound, and call Begin when the sound is heard.
        bool waitsForSound = sounds is [var sound] && SoundSystem.Current?.PlaySeStartCallback(sound, _ => Begin()) == true;
        if (waitsForSound)
        {
            // Show the first frame while the sound is still loading.
            if (!hasBegun) director.Evaluate(0);
            director.Run(BeginAfterDelay());
        }
        else Begin();

        async Routine BeginAfterDelay()
        {
            await Wait.Seconds(MaxSoundDelay);
            Begin();
        }

        void Begin()
        {
            if (hasBegun || IsFinished) return;
            hasBegun = true;
            director.Play().Finally(End);
        }
    }

    public override void Skip()
    {
        director?.Finish();
        End();
    }

    /// <summary>Ends the cut-scene, and restores everything that it has changed.</summary>
    void End()
    {
        if (IsFinished) return;
        IsFinished = true;
        var tracks = director?.Timeline?.Tracks ?? [];
        foreach (var effectTrack in tracks.SelectMany(EffectTracksBelow)) effectTrack.UnbindCutscene();
        camera.Return();
        RestoreDungeon();
        RestoreFigures();
        // The cut-scene of a boss ends with a white screen. From now on, this screen must also cover the buttons.
        if (Type == CutsceneType.BOSS) BringWhiteScreenToFront();
        if (IsSkippedByPlayer) RemoveDamageNumbers();
    }

    static void RemoveDamageNumbers() => PopupValueController.Current?.RequestAllClearOneShot();

    static void RestoreDungeon()
    {
        // Without arguments, this lowers no walls, but raises those again that were lowered for the camera.
        (CutsceneSystem.Instance.ProductionMap as NodeRenderMapModel)?.LowerWallsBetween();
        // Let scripts change the colours of the actors again. During the cut-scene, such changes left out the actors.
        ScenarioScriptManager.Current?.ClearIgnoreColorList();
        if (ScriptBind_MapObj.IsChangeColor) ScriptBind_MapObj.ReturnLightColorCore(time: new(0));
    }

    void RestoreFigures()
    {
        foreach (var actor in actors) actor.Return();
        // Show the characters again that the cut-scene has hidden.
        foreach (var other in SceneObjectManager.Instance.GetCharacterModelList()) other.SetProductionVisibleOff(false);
        // Light the figures as usual again, and show the rings and shadows below them.
        SceneObjectManager.Instance.SetAllCutProduction(false);
    }

    /// <summary>Shows the white screen after a boss scene in front of everything, instead of behind the interface.</summary>
    static void BringWhiteScreenToFront()
    {
        Fader.Instance.Fadein(Fader.ColorType.WHITE, 0, Pattern.UI_BACK);
        Fader.Instance.Fadeout(Fader.ColorType.WHITE, 0, Pattern.TOP);
    }

    public override void Terminate()
    {
        if (!IsFinished) Skip();
        MainCamera.Current?.GetMotionBlur()?.Reset();
        cutsceneRoot?.Destroy();
        cutsceneRoot = null;
        director = null;
    }
}
