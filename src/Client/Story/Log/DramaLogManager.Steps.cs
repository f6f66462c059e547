using System.Numerics;
using Quorlane.Client.Script;

namespace Quorlane.Client.Story;

// How a window that was read becomes part of the log. The last one stands just above the new one, and all before it scroll away behind them.
public sealed partial class DramaLogManager
{
    /// <summary>What is out of sight stands this far beside its place.</summary>
    internal const float OutOfSight = 1000;
    const float SlideTime = 0.132f;
    const float BetweenPapers = 20;

    /// <summary>What the player has read, the oldest first, without the last window.</summary>
    internal List<SceneObject> logbuffer { get; } = [];
    internal bool motionBacklog { get; set; }
    internal bool motionBacklog1 { get; set; }
    /// <summary>What a script asks of the next one: 1 to keep the log out of sight.</summary>
    internal int nextOption { get; private set; }

    /// <summary>The last window that was read.</summary>
    BaseCommon? Previous => Before.GetBelow<BaseCommon>(includeInactive: false).FirstOrDefault();

    public void SetNextOption(int option) => nextOption = option;

    /// <returns>The copy of the window that plays, in its place above the next one.</returns>
    public SceneObject? CreateTalkLog()
    {
        if (Entry is not { } entry) return null;
        Settle(entry);
        bool isHidden = (nextOption & 1) != 0;
        if (Previous is { } previous) PutAway(previous, isHidden);
        if (!isHidden) ShowLog();

        var copy = entry.Object.Copy(Before);
        copy.Position = entry.Object.Position;
        copy.Scale = entry.Object.Scale;
        copy.Active = true;
        var kept = copy.Get<BaseCommon>()!;
        kept.SetVisible(true);
        kept.illustSymbol = entry.illustSymbol;
        kept.voiceName = entry.voiceName;
        kept.CopyFrom(entry, isOld: false);
        entry.voiceName = "";
        MakeRoom(kept);
        nextOption &= ~1;
        return copy;
    }

    /// <summary>Whoever reads fast finds the same in the log: what still moves has arrived, and a voice that was not heard yet belongs to its line.</summary>
    void Settle(BaseCommon entry)
    {
        StopWindowShake();
        EndMood();
        talk.window.FinishTweens();
        entry.voiceName = Voices.TakeNext() ?? entry.voiceName;
    }

    internal void ClearLog()
    {
        foreach (var window in Before.Children.Concat(logbuffer).ToArray()) window.Destroy();
        logbuffer.Clear();
        backlogMode = false;
    }

    /// <summary>Brings back what a wipe or a script has moved out of sight.</summary>
    void ShowLog()
    {
        foreach (var window in logbuffer)
            if (window.Position.X >= OutOfSight) window.Position -= new Vector3(OutOfSight, 0, 0);
    }

    static void Hide(SceneObject window)
    {
        if (window.Position.X < OutOfSight) window.Position += new Vector3(OutOfSight, 0, 0);
    }

    /// <summary>What is told stands higher than what is said, and pushes up all that is older.</summary>
    void MakeRoom(BaseCommon read)
    {
        if (logbuffer is not [.., var newest]) return;
        float up = EdgeOf(read, 1) + BetweenPapers - EdgeOf(newest.Get<BaseCommon>()!, -1);
        if (up <= 0) return;
        foreach (var window in logbuffer) window.Position += new Vector3(0, up, 0);

        static float EdgeOf(BaseCommon entry, int side) => entry.Paper.WorldPosition.Y + side * BaseCommon.GetRealHeight(entry.Paper) / 2;
    }

    /// <summary>The last window joins those that scroll.</summary>
    void PutAway(BaseCommon previous, bool isHidden)
    {
        var window = Layouts.Create("drama/" + previous.GetType().Name, null);
        DramaBackLogCanvas.Instance.AtachCanvasChild(window);
        var copy = window.Get<BaseCommon>()!;
        copy.Layer = BaseCommon.LAYER.LAYER_BACKLOG;
        copy.SetVisible(true);
        copy.voiceName = previous.voiceName;
        copy.CopyFrom(previous, isOld: true);
        window.Position = previous.Object.Position;
        copy.illustSymbol = previous.illustSymbol;
        logbuffer.Add(window);
        if (isHidden) Hide(window);
        previous.Object.DestroyNow();
    }

    /// <summary>A picture that stays behind the log is not shown in it as well.</summary>
    internal void StandFor(IllustBase illust)
    {
        if (regidentIllustBase == null) return;
        regidentIllustBase = illust.Object;
        illust.VisibleCtrl.Active = false;
    }

    /// <summary>Whoever has spoken makes room for the next.</summary>
    internal void StepAside(TalkBase window)
    {
        if (ScenarioScriptManager.Instance.FindProductionDramaCharacter(window.GetActorSymbol()) is not { } speaker) return;
        var target = GetTalkerPositionVector(window.GetActorSymbol(), speaker, BaseCommon.TALK_FACE_TYPE.TALK_RIGHT, window);
        foreach (var figure in window.characters.Children.Where(figure => figure.ActiveInTree && figure.Position.X < OutOfSight))
        {
            window.SetVisibleNamePanel(false);
            if (ScenarioScriptManager.Instance.IsFastMode()) figure.Position = new(target, 0);
            else
            {
                motionBacklog1 = true;
                figure.MoveTo(target.X, target.Y, SlideTime, Ease.OutQuint).Ended.Finally(() => motionBacklog1 = false);
            }
        }
    }
}
