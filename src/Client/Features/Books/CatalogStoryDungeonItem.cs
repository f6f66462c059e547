using Quorlane.Client.Script;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>A dungeon in the story catalogue. A tap opens or closes the list of its scenes.</summary>
public sealed class CatalogStoryDungeonItem : Component
{
    const float ClosedHeight = 120, FoldTime = 0.2f;

    Action<CatalogStoryDungeonItem>? onTap;

    public Label DungeonNameText { get; set; } = null!;
    public Label DramaCountText { get; set; } = null!;
    /// <summary>An arrow that points down while the list of scenes is closed, and up while it is open.</summary>
    public SceneObject Arrow { get; set; } = null!;
    public SceneObject Content { get; set; } = null!;
    public SceneObject Scene { get; set; } = null!;

    public void Setup(List<ScenarioEvent> scenes, Action<CatalogStoryDungeonItem> tap, Action<string> play)
    {
        onTap = tap;
        DungeonNameText.Text = GameData.Instance.GetDungeonDataInfo(scenes[0].dungeon_).Name;
        DramaCountText.Text = Words.Of(CATALOG_STORY__TEXT_STORY_COUNT, ("n0", scenes.Count));
        // Add a row for each scene to the list, which is the object "Content". The object "Scene" is the template of a row.
        foreach (var scene in scenes)
        {
            var row = Scene.Copy(parent: Content);
            row.Active = true;
            row.Get<CatalogStorySubtitleItem>()!.Setup(scene, play);
        }
        // The list of scenes is closed at first.
        Content.Active = false;
    }

    public void Turn() => onTap?.Invoke(this);

    /// <summary>Opens or closes the list of scenes. The row changes its height step by step, so the rows below it move along.</summary>
    public async Routine SetOpen(bool isOpen)
    {
        // An inactive list has no size. So activate it, but keep it transparent while the row changes its height.
        Content.Active = true;
        Content.GetOrAdd<AlphaGroup>().Alpha = 0;
        float openHeight = ClosedHeight + Content.Get<Arranger>()!.ContentSize.Y;
        var (from, to) = isOpen ? (ClosedHeight, openHeight) : (openHeight, ClosedHeight);
        Arrow.Angles = new(0, 0, isOpen ? 180 : 0);
        await Object.Tween(from, to, FoldTime, height => Object.Rect!.Size = Object.Rect.Size with { Y = height });
        Content.Active = isOpen;
        Content.GetOrAdd<AlphaGroup>().Alpha = 1;
    }
}

/// <summary>A row with the title of a scene, and a button to play the scene again.</summary>
public sealed class CatalogStorySubtitleItem : Component
{
    Action? onPlay;

    public Label TitleText { get; set; } = null!;
    public Label SubtitleText { get; set; } = null!;

    public void Setup(ScenarioEvent scene, Action<string> play)
    {
        onPlay = () => play(scene.dramaLabel_);
        string subtitle = GameData.Instance.GetStoryText(scene.dramaLabel_, "SUBTITLE");
        string time = GameData.Instance.GetStoryText(scene.dramaLabel_, "TIME");
        TitleText.Text = GameData.Instance.GetStoryText(scene.dramaLabel_, "TITLE");
        SubtitleText.Text = time == GameData.NoStoryText ? subtitle : $"{subtitle} {time.Replace('：', ':')}";
    }

    public void OnClickSubtitlePlay() => onPlay?.Invoke();
}
