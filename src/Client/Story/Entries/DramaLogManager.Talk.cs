using System.Numerics;
using Quorlane.Client.Script.Api;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

// Who speaks.
public sealed partial class DramaLogManager
{
    internal SymActor? talkActor { get; set; }
    /// <summary>Which picture of them shows: standing, the eyes, or the face.</summary>
    internal int talkerSlot { get; set; }
    internal Dictionary<string, BaseCommon.TALK_FACE_TYPE> actor_position { get; } = [];
    internal string nextAppearChara { get; set; } = "";
    internal string nextAppearShake { get; set; } = "";
    internal string currentFaceExpression { get; set; } = "";
    internal bool captured { get; set; }
    internal BgSprite? talkBgSprite { get; private set; }
    internal float talkBgFadeTime { get; private set; }

    /// <summary>Somebody speaks who has not been seen yet.</summary>
    public bool IsBeginFirst { get; set; }

    /// <summary>Which picture shows of whoever speaks.</summary>
    public int GetTalkerSlot() => talkerSlot;
    public string GetTalkActorName() => talkActor?.GetName() ?? "";
    public string GetCurrentFaceExpression() => currentFaceExpression;
    public void SetCurrentFaceExpression(string face) => currentFaceExpression = face;

    /// <summary>The next window has a picture of its own.</summary>
    public void SetTalkBg(BgSprite? obj, float sec) => (talkBgSprite, talkBgFadeTime) = (obj, sec);

    [Pending] public void BeginTalk(SymActor actor, int slot) { }
    [Pending] public void EndTalk() { }
    [Pending] public void CaptureTalk() { }
    [Pending] public void ClearCaptureObject() { }
    [Pending] public Routine SetNextAppearInfo(string chara, string face, string shake) => ToCome.Nothing();
    [Pending] public void ResetNextAppearInfo() { }
    [Pending] public void SetTalkerPosition(string actorSymbol, int pos) { }
    [Pending] public BaseCommon.TALK_FACE_TYPE GetTalkerPositionType(string actorSymbol) => default;
    [Pending] public Vector2 GetTalkerPositionVector(string? actorSymbol, DramaCharacter chara, BaseCommon.TALK_FACE_TYPE pos, TalkBase? cs) => default;
    [Pending] public void AppearCharacter(DramaCharacter chara) { }
    [Pending] public TalkBase? CreateTalk() => default;
    [Pending] public void SetParentToDramaEffect(SceneObject eff) { }
}
