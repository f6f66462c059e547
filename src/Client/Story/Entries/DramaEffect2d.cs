using Quorlane.Client.Assets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

/// <summary>A short 2D effect in a story, such as a spark. It is destroyed when it has played.</summary>
public sealed class DramaEffect2d : SpriteObject
{
    readonly string templateName_;
    readonly Animator? anime_;
    readonly bool bBindDramaScript_;
    bool bManualDestroy_, bStop_ = true, bSelfDestroy_;

    DramaEffect2d(string file, bool bBindDramaScript) : base(file, file.ToLowerInvariant(), "Effect2d")
    {
        templateName_ = file;
        bBindDramaScript_ = bBindDramaScript;
        anime_ = GetSceneObject().Get<Animator>();
        SetVisible(false);
    }

    /// <returns>Null if the effect does not exist.</returns>
    public static DramaEffect2d? Create(string symbol, bool bBindDramaScript) => Create(FileOf(symbol), bBindDramaScript, symbol);
    public static DramaEffect2d? CreateFromFile(string file) => Create(file, false, file);

    /// <summary>Loads an effect before the scene begins.</summary>
    public static void LoadRequest(string symbol) => SpriteResourceManager.Instance.LoadBundle(FileOf(symbol), new BundleLoader());

    public bool IsStop => bStop_;
    public bool IsPlay => !bStop_ && !IsPlayEnd;
    public bool IsPlayEnd => anime_ is not { IsRunning: true } || anime_.State != templateName_ || anime_.NormalizedTime >= 1;

    /// <summary>Sets whether the effect stays after its animation has ended, until other code destroys it.</summary>
    public void SetManualDestroy(bool bEnable) => bManualDestroy_ = bEnable;

    public void Play()
    {
        bStop_ = false;
        SetVisible(true);
        anime_?.Play(templateName_);
    }

    /// <summary>Waits until the animation of the effect has ended, or the player skips the story.</summary>
    public async Routine WaitPlay()
    {
        while (IsPlay)
        {
            await Wait.NextFrame;
            if (ScenarioScriptManager.Instance.DebugCancel) return;
        }
    }

    public async Routine WaitPlayForNoSkip(float fLimitS)
    {
        double end = Clock.Now + fLimitS;
        while (IsPlay && Clock.Now <= end) await Wait.NextFrame;
    }

    public override void Update()
    {
        if (bStop_) return;
        base.Update();
        bool isStorySkipped = ScenarioScriptManager.Instance.DebugCancel;
        bool mustStay = bManualDestroy_ && !isStorySkipped;
        if (bSelfDestroy_ || !IsPlayEnd || mustStay) return;
        bSelfDestroy_ = true;
        SelfDestroy();
    }

    /// <summary>Tells the script that the effect no longer exists. Not needed if the script itself has destroyed the effect.</summary>
    protected override void OnTerminate()
    {
        if (bBindDramaScript_ && bSelfDestroy_) ScriptFunc_Effect.Current?.RemoveSlot(this);
    }

    static string FileOf(string symbol) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(symbol, GraphicsSystem.DatabaseGetFileType.EFFECT_2D);

    static DramaEffect2d? Create(string file, bool bBindDramaScript, string name)
    {
        try { return new(file, bBindDramaScript); }
        catch (InvalidDataException error)
        {
            Log.Error($"The effect \"{name}\" cannot be played", error);
            return null;
        }
    }

    sealed class BundleLoader : ISpriteResourceBundle
    {
        public void OnLoadedAfter(ResourceCache.Resource resource, string bundleName) { }
        public SpriteResourceManager.GroupId GetGroupId() => SpriteResourceManager.GroupId.DRAMA;
    }
}
