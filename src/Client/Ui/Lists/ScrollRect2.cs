using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>The scroll view of the story log. The player can only scroll freely while he reads old entries.</summary>
public sealed class ScrollRect2 : ScrollView
{
    public enum ScrollMode { ForwardDramaScrollMode, BackLogDramaScrollMode }

    bool downSwipe, upSwipe;

    [NotAuthored] public ScrollMode scrollMode { get; private set; }
    /// <summary>Whether the story is running. Otherwise, the player reads old entries of the log.</summary>
    bool IsStoryRunning => scrollMode == ScrollMode.ForwardDramaScrollMode;
    [NotAuthored] public bool isDrag { get; set; }
    /// <summary>How far the player has pulled the log up since <c>DramaLogManager</c> last set this property to 0.</summary>
    [NotAuthored] public Vector2 upSwipeDelta { get; set; }

    /// <summary>Whether the player has pulled the content below its start. Reading this property resets it to false.</summary>
    [NotAuthored]
    public bool isDownSwipe
    {
        get => Take(ref downSwipe);
        set => downSwipe = value;
    }

    /// <summary>Should tell whether the player has swiped up at the end of the log. No code sets this flag yet, so it is always false.</summary>
    [NotAuthored]
    public bool isUpSwipeFromLast
    {
        get => Take(ref upSwipe);
        set => upSwipe = value;
    }

    public void SetScrollMode(ScrollMode mode)
    {
        scrollMode = mode;
        Deceleration = IsStoryRunning ? 0.0001f : 0.135f;
        Limit = IsStoryRunning ? ScrollLimit.Free : ScrollLimit.Elastic;
        StopMovement();
    }

    public void Initialize()
    {
        isDrag = false;
        downSwipe = false;
        upSwipe = false;
        scrollMode = ScrollMode.ForwardDramaScrollMode;
        ResetContentScroll();
    }

    /// <summary>Moves the content back to its start, and makes it as large as the screen.</summary>
    public void ResetContentScroll()
    {
        upSwipeDelta = Vector2.Zero;
        if (!Content.IsAlive()) return;
        Content.Position = Vector3.Zero;
        Content.Rect!.Size = Screen.CanvasSize;
    }

    public void StopScroll()
    {
        StopMovement();
        ResetContentScroll();
    }

    public void AddLocation(float x, float y) => Content.Position = new(Content.Position.X + x, Content.Position.Y + y, 0);

    public override void OnDragBegin(PointerEvent e)
    {
        base.OnDragBegin(e);
        isDrag = true;
    }

    /// <summary>Scrolls the story log if the player reads old entries. Otherwise only adds up how far he pulls up, and <c>DramaLogManager</c> moves the log.</summary>
    public override void OnDrag(PointerEvent e)
    {
        if (scrollMode == ScrollMode.BackLogDramaScrollMode) base.OnDrag(e);
        else if (e.Delta.Y > 0) upSwipeDelta += e.Delta;
    }

    public override void OnDragEnd(PointerEvent e)
    {
        base.OnDragEnd(e);
        isDrag = false;
    }

    public override void Update()
    {
        // While the story is running, DramaLogManager moves the log, so this view must not go on scrolling by itself.
        bool isMovedByStory = IsStoryRunning;
        if (isMovedByStory && !isDrag) StopMovement();
        base.Update();
        if (!isMovedByStory || !Content.IsAlive()) return;
        bool isBelowStart = Content.Position.Y < 0;
        if (!isBelowStart) return;
        // The content lies below its start. Move it back, and report this in isDownSwipe.
        StopMovement();
        Content.Position = Vector3.Zero;
        isDownSwipe = true;
    }

    protected override void OnStart() => Initialize();

    static bool Take(ref bool flag)
    {
        bool was = flag;
        flag = false;
        return was;
    }
}
